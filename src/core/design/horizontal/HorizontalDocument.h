#pragma once

#include "core/base/Notice.h"
#include "core/design/DesignDocument.h"
#include "core/design/SizingResults.h"

#include <optional>

// The ways to lay pipes in a trench: straight pipes in one to three columns, or a slinky coil that stands or lies.
enum TrenchConfiguration { singleColumn, twoColumns, threeColumns, standingCoil, lyingCoil };

// The indexes of the arrays in which Arrangement and HorizontalDocument store their measures.
enum TrenchMeasure { trenchSeparation, trenchDepth, trenchWidth };
enum PipeSeparation { betweenLayers, sideBySide };
enum SlinkyMeasure { loopPitch, loopDiameter };
enum FieldMeasure { acrossTrenches, alongTrench };
enum SlabLayer { slabItself, slabInsulation };

// The results of a horizontal design. Each calculation replaces them as a whole.
struct HorizontalResults : SizingResults {
    // The length of straight pipe that the loads need, in ft. For slinky coils, this is the length of the trenches.
    Sides<double> requiredLength{};
    Sides<double> totalPipeLength{}; // ft
    // The field for which these results were calculated. For a slab, `trenches` is the number of pipe lines. Files of
    // earlier versions lack these values, and `pipesPerTrench` is then 0.
    int trenches = 1, pipesPerTrench = 1;
    double fieldLength = 0; // extent of the field across its trenches in ft, as fieldArea[acrossTrenches]

    bool isFieldKnown() const { return pipesPerTrench > 0; }
};

// How the pipes are laid: the pipe and its trenches, or the depth in a slab. A design has two arrangements: the one
// that the user asks for, and the one that can be built.
struct Arrangement : PipeInputs {
    TrenchConfiguration trenchConfiguration = singleColumn;
    int pipesPerTrench = 1, numberOfTrenches = 1;
    std::array<double, 3> trenchDimension{20, 6, 8}; // separation and depth in ft, width in inches
    bool offsetPipes = false;                        // whether every second layer of pipes is moved sideways
    double slabDepth = 6;                            // depth of the pipes under a slab, ft

    bool slinky() const { return trenchConfiguration >= standingCoil; }
    int pipesPerLayer() const { return slinky() ? 1 : trenchConfiguration + 1; }
    double layers() const { return double(pipesPerTrench) / pipesPerLayer(); }
    bool hasLayers() const { return !slinky() && layers() > 1; } // whether pipes lie above each other
    // Returns whether pipes lie side by side.
    bool hasColumns() const { return !slinky() && (pipesPerLayer() > 1 || offsetPipes); }
    // Returns how far every second layer of offset pipes is moved sideways, as a share of the distance between two
    // pipes side by side. Several columns move by half this distance, and a single column moves by the whole distance.
    double sidewaysShift() const { return !offsetPipes ? 0 : pipesPerLayer() == 1 ? 1 : 0.5; }
};

// Values that design files contain, but that the program never uses. They are kept when the design is saved again.
struct HorizontalFileValues {
    Sides<double> minflowRate{2.8, 4.2}, reservedFlowPairA{}, reservedFlowPairB{};
    double reservedPipeValueA = 1.9, reservedPipeValueB = 100, reservedPipeValueC = 0;
    Sides<int> reservedSideCount{1, 1};
    Sides<double> reservedSideValue{}, reservedSideResult{};
};

using OptionalArea = std::array<std::optional<double>, 2>; // in ft; indexed by FieldMeasure

// What is remembered of the field while Fixed Area is on.
struct FieldBeforeFixedArea {
    OptionalArea size;       // returns when Fixed Area is switched off
    bool hadResults = false;
    // In a given field, a straight pipe replaces a slinky coil. When Fixed Area is switched off, the coil returns with
    // its pipe and its trench. These notices would then say that both were adapted. They aren't shown, because the user
    // saw this before.
    std::vector<Notice> knownCoilNotices;
};

// Pipes in trenches or under the slab of a building. The document has the inputs of the user, and `results` has what
// was calculated. The two values of `Sides` are for cooling and heating.
struct HorizontalDocument : DesignDocument,
                            SoilInputs,
                            YearlyWave,
                            Arrangement,
                            Calculated<HorizontalResults> {
    static constexpr const char *fileKind = "Horizontal Design"; // also the second line of design files

    explicit HorizontalDocument(bool energySlabMode = false);

    bool energySlabMode; // whether the pipes lie under a slab; never changes while the window is open

    std::array<double, 12> airSpaceTemperature;       // °F in the air above a slab, from January to December

    // trenches
    std::array<double, 2> pipeSeparation{12, 12};     // inches between layers, and between pipes side by side
    std::array<double, 2> slinkyDimension{10, 36};    // inches from loop to loop, and diameter of the loops in inches
    std::array<double, 2> fieldArea{120, 400};        // extent of the field across and along the trenches, ft
    // The pipes and trenches that the user asks for, see TrenchRules.h. Empty if exactly these are built. Design files
    // have only those that are built, and a slinky coil that a given field has replaced by a straight pipe.
    std::optional<Arrangement> requested;
    // The size that the user typed for a given field. It returns when Fixed Area is switched on again.
    OptionalArea typedArea;
    FieldBeforeFixedArea beforeFixedArea;

    // energy slab; the arrays are indexed by SlabLayer
    int slabPipeLines = 6;
    double slabPipeSpacing = 20;                      // ft
    std::array<double, 2> slabLayerThickness{2, 1};   // ft
    std::array<double, 2> slabLayerConductivity{1.3, 0.8};
    std::array<double, 2> slabLayerDiffusivity{0.6, 0.1};
    double slabThermalResistance;                     // of the pipe and the slab around it, h·ft·°F/Btu

    HorizontalFileValues fileValues;

    Arrangement &builtArrangement() { return *this; }
    // Returns the arrangement that the user asks for, so that it can be changed. At first it is a copy of what is
    // built.
    Arrangement &requestedArrangement() { return requested ? *requested : requested.emplace(*this); }
    // Makes the field as wide as all its trenches need together. Changes nothing for a slab.
    void fitFieldToTrenches();
    // Sets the usual temperatures above a slab: that of the ground in most months, 2 °F less in February and 2 °F more
    // in August.
    void setDefaultAirSpaceTemperature();
    int trenches() const { return energySlabMode ? slabPipeLines : numberOfTrenches; }
    int numberOfPipes() const { return trenches() * pipesPerTrench; }
    // Returns how long each trench is if the pipes in all trenches together have the longer one of these lengths.
    double trenchLengthFor(const Sides<double> &lengthsOfAllPipes) const;
    double area() const { return fieldArea[acrossTrenches] * fieldArea[alongTrench]; } // ft²
};

// Returns whether these seasons were saved by a slab of an earlier version. Its coldest day was the middle of a month,
// such as 45.615.
bool hasDaysOfSlab(const YearlyWave &);
