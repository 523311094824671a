#pragma once

#include "core/calc/PipeSizes.h"

#include <QList>
#include <QString>
#include <QVarLengthArray>
#include <array>

// The elements of a loop's piping. Each one has two pipes with fittings, and the results of the last calculation.

enum class UnitType { PipePair, Circuit, ReverseReturn }; // stored in files as 0, 1, 2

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

// A pipe of the catalogue in PipeSizes.h.
struct CataloguePipe {
    int pipeSize = oneInchPipe, pipeType = pipeSDR11;

    bool exists() const; // whether the type is made in this size
    bool operator==(const CataloguePipe &) const = default;
};

struct Pipe {
    QString name;
    double length = 0, extraEqvLength = 0; // ft
    int pipeSize = 0, pipeType = 0;
    std::array<double, 2> pipeDiameter{};  // in, by PipeFace
    ByFlowCase<FlowInfo> pipeFlowInfo{};

    // Sets size, type and both diameters. Throws if the type isn't made in this size.
    void choose(CataloguePipe);
    double CalculateVolume() const; // gal, including the extra length
    bool operator==(const Pipe &) const = default;
};

struct PipeFitting {
    // The types besides those of the catalogue. The user types the values of `other`.
    static constexpr int none = -2, other = -1;

    QString name;
    int fittingTypeID = none;
    int pipeSize = 0, pipeType = 0; // only to look up eqvLength in the catalogue
    double eqvLength = 0;           // ft of pipe with the same pressure drop
    double volume = 0;              // gal
    ByFlowCase<FlowInfo> fittingFlowInfo{}; // only pressure drop and coefficient are used
    bool operator==(const PipeFitting &) const = default;
};

// Fittings and Places keep large fields fast. Such a field doesn't fit into the processor's cache, so every separate
// piece of memory costs time. Copies of an element therefore share their fittings until one copy changes them. And up
// to two children are stored in the element itself.
using Fittings = QList<PipeFitting>;
// Indices into the units of a network. Assignments always copy, because in Qt 6.4 moving a QVarLengthArray
// into another one leaks memory.
struct Places : QVarLengthArray<int, 2> {
    using QVarLengthArray::QVarLengthArray;
    Places(const Places &) = default;
    Places(Places &&) = default;
    Places &operator=(const Places &) = default;
};

struct PipingUnit {
    UnitType unitType = UnitType::PipePair;
    int parent = -1; // an index into the network's units, like the children
    Places children;
    QString key, name, groupName;
    std::array<Pipe, 2> pipeSection;     // by PipeSide
    int fittingCategoryCount = 2;        // 2, or 3 if there are end fittings
    std::array<Fittings, 3> fittingList; // by FittingCategory

    // Results. "Local" is the element's own pipes and fittings, "child" is everything below the element, and
    // "total" is both. A reverse-return pair has only local values. The values of a whole reverse-return
    // header are in the element above it.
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

// Returns an element with two equal pipes and an empty fitting in each list. It gets its key when a network adds it.
PipingUnit newPipingUnit(UnitType, const QString &name, double length, double extraEqvLength = 0, CataloguePipe = {});
