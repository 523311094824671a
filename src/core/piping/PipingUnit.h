#pragma once

#include "core/calc/PipeSizes.h"

#include <QList>
#include <QString>
#include <QVarLengthArray>
#include <array>

// An element of a loop's piping: two pipes with their fittings, and what the last calculation found for them.

enum class UnitType { PipePair, Circuit, ReverseReturn }; // 0, 1, 2 in files

enum FlowCase : int { peakLoadFlow, equipmentFlow, purgeFlow };
inline constexpr std::array flowCases{peakLoadFlow, equipmentFlow, purgeFlow};
template <class T> using ByFlowCase = std::array<T, flowCases.size()>;

enum PipeSide : int { supplyPipe, returnPipe };
inline constexpr std::array pipeSides{supplyPipe, returnPipe};

enum FittingCategory : int { supplyFittings, returnFittings, endFittings };

constexpr PipeSide pipeOfFittings(int category)
{
    return category == returnFittings ? returnPipe : supplyPipe;
}

struct FlowInfo {
    double flowRate = 0;              // gpm
    double velocity = 0;              // ft/s
    double reynoldsNumber = 0;
    double pressureDrop = 0;          // ft of water
    double resistanceCoefficient = 0; // lbf/ft² per (ft³/s)²
    bool operator==(const FlowInfo &) const = default;
};

// A pipe of the catalogue (PipeSizes.h).
struct CataloguePipe {
    int pipeSize = oneInchPipe, pipeType = pipeSDR11;

    bool exists() const; // the type comes in that size
    bool operator==(const CataloguePipe &) const = default;
};

struct Pipe {
    QString name;
    double length = 0, extraEqvLength = 0; // ft
    int pipeSize = 0, pipeType = 0;
    std::array<double, 2> pipeDiameter{};  // in, by PipeFace
    ByFlowCase<FlowInfo> pipeFlowInfo{};

    void choose(CataloguePipe);     // size, type and both diameters; an error for a pipe that isn't made
    double CalculateVolume() const; // gal; the extra length holds fluid too
    bool operator==(const Pipe &) const = default;
};

struct PipeFitting {
    static constexpr int none = -2, other = -1; // the types before those of the catalogue; "other" has typed values

    QString name;
    int fittingTypeID = none;
    int pipeSize = 0, pipeType = 0; // choose its length from the catalogue, nothing else
    double eqvLength = 0;           // ft of its pipe that lose as much
    double volume = 0;              // gal
    ByFlowCase<FlowInfo> fittingFlowInfo{}; // only the pressure drop and the coefficient
    bool operator==(const PipeFitting &) const = default;
};

// A large field outgrows the processor's cache, and then each part of an element that lies elsewhere on the heap is a
// wait. So copies of an element share their fittings until one changes them, and a few children stand in the element.
using Fittings = QList<PipeFitting>;
// In a network's units. Always assigned by copy: Qt 6.4 loses the memory of an array that is moved over.
struct Places : QVarLengthArray<int, 2> {
    using QVarLengthArray::QVarLengthArray;
    Places(const Places &) = default;
    Places(Places &&) = default;
    Places &operator=(const Places &) = default;
};

struct PipingUnit {
    UnitType unitType = UnitType::PipePair;
    int parent = -1; // a place, as the children's
    Places children;
    QString key, name, groupName;
    std::array<Pipe, 2> pipeSection;     // by PipeSide
    int fittingCategoryCount = 2;        // 3: the end fittings count too
    std::array<Fittings, 3> fittingList; // by FittingCategory

    // Local: the element's own pipes and fittings. Child: all that hangs below it. A reverse-return pair has only
    // local values; the element above the first pair of its header has those of the whole header.
    ByFlowCase<double> localEquivalentResistanceCoefficient{}, childEquivalentResistanceCoefficient{},
        totalEquivalentResistanceCoefficient{};
    ByFlowCase<double> localEquivalentFlowRate{}, childEquivalentFlowRate{}; // gpm
    ByFlowCase<double> localPressureDrop{}, childPressureDrop{}, childPressureDropMax{},
        branchTotalPressureDrop{}; // ft of water
    double localFluidVolume = 0, childFluidVolume = 0, branchTotalFluidVolume = 0; // gal

    bool isCircuit() const { return unitType == UnitType::Circuit; }
    bool isReverseReturn() const { return unitType == UnitType::ReverseReturn; }
    void clearFlowResults();
    void clearFittingResults();
    bool operator==(const PipingUnit &) const = default;
};

QString unitTypeName(UnitType);

// Two equal pipes, and an empty fitting in each list. The network gives it its key.
PipingUnit newPipingUnit(UnitType, const QString &name, double length, double extraEqvLength = 0, CataloguePipe = {});
