#pragma once

#include "core/base/Notice.h"
#include "core/design/DesignDocument.h"
#include "core/design/SizingResults.h"

#include <optional>

// How the pipes lie in a trench: in one to three columns of straight pipes, or as a slinky coil that stands or lies.
enum TrenchConfiguration { singleColumn, twoColumns, threeColumns, standingCoil, lyingCoil };

// Indexes for the arrays with the document's measures.
enum TrenchMeasure { trenchSeparation, trenchDepth, trenchWidth };
enum PipeSeparation { betweenLayers, sideBySide };
enum SlinkyMeasure { loopPitch, loopDiameter };
enum FieldMeasure { acrossTrenches, alongTrench };
enum SlabLayer { slabItself, slabInsulation };

// The results of a horizontal design. Each calculation replaces them as a whole.
struct HorizontalResults : SizingResults {
    Sides<double> requiredLength{};  // ft of straight pipe, or ft of trench for slinky coils
    Sides<double> totalPipeLength{}; // ft
    // The field that was sized. For a slab, `trenches` is the number of pipe lines. `pipesPerTrench` is 0 if an older
    // file doesn't hold the field.
    int trenches = 1, pipesPerTrench = 1;
    double fieldLength = 0;          // ft, across the trenches
};

// The pipe and its trenches, or the depth of a slab. There are two such arrangements: the one that the engineer asks
// for, and the one that can be built.
struct Arrangement : PipeInputs {
    TrenchConfiguration trenchConfiguration = singleColumn;
    int pipesPerTrench = 1, numberOfTrenches = 1;
    std::array<double, 3> trenchDimension{20, 6, 8}; // separation ft, depth ft, width in
    bool offsetPipes = false;                        // every second layer is moved sideways
    double slabDepth = 6;                            // ft

    bool slinky() const { return trenchConfiguration >= standingCoil; }
    int pipesPerLayer() const { return slinky() ? 1 : trenchConfiguration + 1; }
    double layers() const { return double(pipesPerTrench) / pipesPerLayer(); }
    bool hasLayers() const { return !slinky() && layers() > 1; } // pipes lie above each other
    bool hasColumns() const { return !slinky() && (pipesPerLayer() > 1 || offsetPipes); } // pipes lie side by side
};

// Values that design files contain, but that nothing uses.
struct HorizontalFileValues {
    Sides<double> minflowRate{2.8, 4.2}, reservedFlowPairA{}, reservedFlowPairB{};
    double reservedPipeValueA = 1.9, reservedPipeValueB = 100, reservedPipeValueC = 0;
    Sides<int> reservedSideCount{1, 1};
    Sides<double> reservedSideValue{}, reservedSideResult{};
};

using OptionalArea = std::array<std::optional<double>, 2>; // ft, indexed by FieldMeasure

// Pipes in trenches or under the slab of a building. The document has the inputs of the engineer, and `results` has
// what was calculated. Pairs of values are for cooling and heating, unless another meaning is given.
struct HorizontalDocument : DesignDocument,
                            SoilInputs,
                            YearlyWave,
                            Arrangement,
                            Calculated<HorizontalResults> {
    static constexpr const char *fileKind = "Horizontal Design"; // second line of its files

    explicit HorizontalDocument(bool energySlabMode = false);

    bool energySlabMode; // never changes while the window is open

    std::array<double, 12> airSpaceTemperature;       // °F, above a slab, from January to December

    // trenches
    std::array<double, 2> pipeSeparation{12, 12};     // in inches: between layers, and side by side
    std::array<double, 2> slinkyDimension{10, 36};    // in inches: loop pitch, loop diameter
    std::array<double, 2> fieldArea{120, 400};        // ft: across the trenches, along the trenches
    // Design files have no lines for the following values. They only hold what is built, and a coil that a given field
    // has replaced by a straight pipe.
    std::optional<Arrangement> asked;                 // see TrenchRules.h
    OptionalArea typedArea;                           // typed measures, restored when Fixed Area is switched on
    OptionalArea sizedArea;                           // sized measures, restored when Fixed Area is switched off
    bool wasSized = false;                            // whether there were results when Fixed Area was switched on
    // Notices that would appear when the coil returns after a given field, even if the user changes
    // nothing. These are left out.
    std::vector<Notice> expectedCoilNotices;

    // energy slab; arrays of layers are indexed by SlabLayer
    int slabPipeLines = 6;
    double slabPipeSpacing = 20;                      // ft
    std::array<double, 2> slabLayerThickness{2, 1};   // ft
    std::array<double, 2> slabLayerConductivity{1.3, 0.8};
    std::array<double, 2> slabLayerDiffusivity{0.6, 0.1};
    double slabThermalResistance;                     // h·ft·°F/Btu, between fluid and slab

    HorizontalFileValues fileValues;

    // Returns the arrangement that the engineer asks for, to be changed. At first it is equal to what is built.
    Arrangement &askedArrangement() { return asked ? *asked : asked.emplace(*this); }
    // Makes the field as wide as all its trenches together. The field of a slab stays the same.
    void fitFieldToTrenches();
    // Sets the air space above a slab to the ground's temperature, but 2 °F colder in February and
    // 2 °F warmer in August.
    void setAirSpaceTemperature();
    int trenches() const { return energySlabMode ? slabPipeLines : numberOfTrenches; }
    double area() const { return fieldArea[acrossTrenches] * fieldArea[alongTrench]; } // ft²
};
