#pragma once

#include "core/base/Notice.h"
#include "core/design/DesignDocument.h"
#include "core/design/SizingResults.h"

#include <optional>

// How pipes lie in a trench: straight, one to three side by side in each layer, or as a slinky coil.
enum TrenchConfiguration { singleColumn, twoColumns, threeColumns, standingCoil, lyingCoil };

// The places in the document's arrays of measures.
enum TrenchMeasure { trenchSeparation, trenchDepth, trenchWidth };
enum PipeSeparation { betweenLayers, sideBySide };
enum SlinkyMeasure { loopPitch, loopDiameter };
enum FieldMeasure { acrossTrenches, alongTrench };
enum SlabLayer { slabItself, slabInsulation };

// What Calculate makes of a horizontal design. A run replaces it whole.
struct HorizontalResults : SizingResults {
    Sides<double> requiredLength{};  // ft: of straight pipe, of trench for slinky coils
    Sides<double> totalPipeLength{}; // ft
    int trenches = 1, pipesPerTrench = 1; // of the field that was sized; of a slab its pipe lines; 0 pipes: unknown
    double fieldLength = 0;          // ft, across them
};

// Pipe and trenches, or the depth of a slab: as the engineer asks for them, or as they are built.
struct Arrangement : PipeInputs {
    TrenchConfiguration trenchConfiguration = singleColumn;
    int pipesPerTrench = 1, numberOfTrenches = 1;
    std::array<double, 3> trenchDimension{20, 6, 8}; // separation ft, depth ft, width in
    bool offsetPipes = false;                        // every second layer is moved sideways
    double slabDepth = 6;                            // ft

    bool slinky() const { return trenchConfiguration >= standingCoil; }
    int pipesPerLayer() const { return slinky() ? 1 : trenchConfiguration + 1; }
    double layers() const { return double(pipesPerTrench) / pipesPerLayer(); }
    bool layered() const { return !slinky() && layers() > 1; } // the vertical separation counts
    bool spreads() const { return !slinky() && (pipesPerLayer() > 1 || offsetPipes); } // the horizontal one does
};

// Values without a use that design files carry along.
struct HorizontalFileValues {
    Sides<double> minflowRate{2.8, 4.2}, reservedFlowPairA{}, reservedFlowPairB{};
    double reservedPipeValueA = 1.9, reservedPipeValueB = 100, reservedPipeValueC = 0;
    Sides<int> reservedSideCount{1, 1};
    Sides<double> reservedSideValue{}, reservedSideResult{};
};

using OptionalArea = std::array<std::optional<double>, 2>; // ft, by FieldMeasure

// Pipes in trenches, or under the slab of a building: what the engineer entered, and in `results` what was computed.
// Pairs are cooling and heating unless said otherwise.
struct HorizontalDocument : DesignDocument,
                            SoilInputs,
                            YearlyWave,
                            Arrangement,
                            Calculated<HorizontalResults> {
    static constexpr const char *fileKind = "Horizontal Design"; // second line of its files

    explicit HorizontalDocument(bool energySlabMode = false);

    bool energySlabMode; // fixed for the window's life

    std::array<double, 12> airSpaceTemperature;       // °F, above a slab, January to December

    // trenches
    std::array<double, 2> pipeSeparation{12, 12};     // in: between layers, between pipes side by side
    std::array<double, 2> slinkyDimension{10, 36};    // in: loop pitch, loop diameter
    std::array<double, 2> fieldArea{120, 400};        // ft: across the trenches, along one
    // Of what was entered since the design was opened; files hold what is built, and a coil that was asked for.
    std::optional<Arrangement> asked;                 // see ask() and TrenchRules.h
    OptionalArea typedArea;                           // returns with Fixed Area
    OptionalArea sizedArea;                           // returns with Fixed Temperature
    std::vector<Notice> saidOfCoil;                   // untold when it returns after a given field

    // energy slab; pairs are by SlabLayer
    int slabPipeLines = 6;
    double slabPipeSpacing = 20;                      // ft
    std::array<double, 2> slabLayerThickness{2, 1};   // ft
    std::array<double, 2> slabLayerConductivity{1.3, 0.8};
    std::array<double, 2> slabLayerDiffusivity{0.6, 0.1};
    double slabThermalResistance;                     // h·ft·°F/Btu, between fluid and slab

    HorizontalFileValues fileValues;

    Arrangement &ask() { return asked ? *asked : asked.emplace(*this); } // at first what is built was asked for
    void spanTrenches(); // the field reaches over its trenches; that of a slab stays
    void setAirSpaceTemperature(); // follows the ground, 2 °F colder in February and warmer in August
    int trenches() const { return energySlabMode ? slabPipeLines : numberOfTrenches; }
    double area() const { return fieldArea[acrossTrenches] * fieldArea[alongTrench]; } // ft²
};
