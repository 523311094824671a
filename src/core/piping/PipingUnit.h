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

// Both pipes of an element can have fittings. Some elements can also have end fittings, where the two pipes meet.
enum FittingCategory : int { supplyFittings, returnFittings, endFittings };
inline constexpr int categoriesWithoutEndFittings = 2, categoriesWithEndFittings = 3;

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

    bool exists() const; // returns whether the pipe type is made in this size
    bool operator==(const CataloguePipe &) const = default;
};

struct Pipe {
    QString name;
    double length = 0, extraEqvLength = 0; // ft
    int pipeSize = 0, pipeType = 0;
    std::array<double, 2> pipeDiameter{};  // outer and inner diameter in inches; index: PipeFace
    ByFlowCase<FlowInfo> pipeFlowInfo{};

    // Sets size, type and both diameters. Throws if the type isn't made in this size.
    void choose(CataloguePipe);
    double CalculateVolume() const; // returns the volume in gallons, including that of the extra length
    bool operator==(const Pipe &) const = default;
};

struct PipeFitting {
    // The types that aren't in the catalogue. For `other`, the user types the equivalent length and the volume.
    static constexpr int none = -2, other = -1;

    QString name;
    int fittingTypeID = none;
    int pipeSize = 0, pipeType = 0; // the pipe for which eqvLength is looked up in the catalogue
    double eqvLength = 0;           // the length in ft of a pipe that has the same pressure drop
    double volume = 0;              // gal
    ByFlowCase<FlowInfo> fittingFlowInfo{}; // only pressureDrop and resistanceCoefficient are used; the rest stays 0
    bool operator==(const PipeFitting &) const = default;
};

// The types Fittings and Places make calculations of large networks fast. Each separate piece of memory costs time
// there, because the network doesn't fit into the processor's cache. So copies of an element share the memory of their
// fittings until one copy changes them, and up to two children are stored in the element itself.
using Fittings = QList<PipeFitting>;

// Indexes of elements in a network. Assignments always copy, because in Qt 6.4 moving a QVarLengthArray into another
// one leaks memory.
struct Places : QVarLengthArray<int, 2> {
    using QVarLengthArray::QVarLengthArray;
    Places(const Places &) = default;
    Places(Places &&) = default;
    Places &operator=(const Places &) = default;
};

// The flow through an element, and the pressure drops that it causes, in one flow case. "Local" means the element's own
// pipes and fittings, "child" means everything below the element.
//
// A reverse-return pair has only local values, and its other values are 0. Those of the whole header are stored in the
// element above its first reverse-return pair.
struct FlowResults {
    // Resistance coefficients in lbf/ft² per (ft³/s)². The total is the sum of the other two.
    double localEquivalentResistanceCoefficient = 0, childEquivalentResistanceCoefficient = 0,
           totalEquivalentResistanceCoefficient = 0;
    double localEquivalentFlowRate = 0; // the flow in the supply pipe in gpm
    double childEquivalentFlowRate = 0; // the flow in gpm that enters the elements below; 0 if there are none

    // Pressure drops in ft of water.
    double localPressureDrop = 0;
    double childPressureDrop = 0;       // follows from the flow and the resistance of everything below the element
    double childPressureDropMax = 0;    // the highest pressure drop of the branches below the element
    double branchTotalPressureDrop = 0; // the sum of localPressureDrop and childPressureDropMax

    bool operator==(const FlowResults &) const = default;
};

struct PipingUnit {
    UnitType unitType = UnitType::PipePair;
    int parent = -1; // the index of the element above this one in the network; -1 for a root
    Places children;
    QString key, name, groupName;
    std::array<Pipe, 2> pipeSection;     // supply and return pipe; index: PipeSide
    int fittingCategoryCount = categoriesWithoutEndFittings; // or categoriesWithEndFittings
    std::array<Fittings, 3> fittingList; // index: FittingCategory

    ByFlowCase<FlowResults> flowResults{};
    // Volumes in gal: of the element's own pipes and fittings, of everything below the element, and of both together.
    double localFluidVolume = 0, childFluidVolume = 0, branchTotalFluidVolume = 0;

    bool isCircuit() const { return unitType == UnitType::Circuit; }
    bool isReverseReturn() const { return unitType == UnitType::ReverseReturn; }
    void clearFlowResults(); // also clears the results of the pipes and fittings
    void clearFittingResults();
    bool operator==(const PipingUnit &) const = default;
};

QString unitTypeName(UnitType);

// Returns an element with two equal pipes, and one fitting of the type "None" in each list of fittings. The element
// gets its key when it is added to a network.
PipingUnit newPipingUnit(UnitType, const QString &name, double length, double extraEqvLength = 0, CataloguePipe = {});
