#pragma once

#include "core/base/Typed.h"
#include "core/design/DesignDocument.h"
#include "core/design/SizingResults.h"

enum HeaderLevel { primaryHeader, branchHeader };
enum HeaderPart { inWater, inSoil };
enum HeaderSoilType { drySoil, averageSoil, wetSoil };
enum LoopStyle { coilCircuits, slinkyCircuits };
enum class WaterType { Lake, Pond, Ocean, Reservoir, River };

// The results of a surface-water design. Each calculation replaces them as a whole.
struct SurfaceWaterResults : SizingResults {
    Sides<int> maxParallelLoops{1, 1};        // the most circuits that get their minimum flow
    Sides<double> approachTemp{};             // °F, fluid leaving the circuits minus water around them
    Sides<bool> approachConverged{true, true};
    Sides<double> totalLength{};              // ft, all circuits together
    Sides<double> loopLoss{}, headerLoss{};   // ft of head: in one circuit; in the headers, both ways
};

inline constexpr int smallestLoopPipe = threeQuarterInchPipe, largestLoopPipe = oneAndAHalfInchPipe;
inline constexpr int smallestHeaderPipe = threeQuarterInchPipe, largestHeaderPipe = fiveInchPipe;

// The pipes between the building and the circuits: the primary header, or the branches behind it.
struct HeaderInputs {
    double headerLines;                       // number of primary lines, or of branches on each of them
    int headerPipeSize;
    double headerWaterCoefficient, headerSoilCoefficient; // gpm per ft, for the heat that a line exchanges
    std::array<double, 2> headerLength;       // ft, one way: in water, in soil
    Sides<double> headerHeadLoss{};           // ft of head per 100 ft
    Sides<double> headerWaterTemperature{70, 35}; // °F, summer and winter
    Typed headerWaterTyped;                       // if not typed, it follows the water around the circuits
};

// Coils of pipe in a lake or pond. The document has the inputs of the engineer, and `results` has what was calculated.
// Pairs of values are for cooling and heating, or for summer and winter.
struct SurfaceWaterDocument : DesignDocument, YearlyWave, Calculated<SurfaceWaterResults> {
    static constexpr const char *fileKind = "Surface Water Design"; // second line of its files

    SurfaceWaterDocument();

    Sides<double> minflowRate{2.8, 4.2};            // gpm, of one circuit

    // the soil between building and water
    double groundTemperature = 62;                  // undisturbed, °F
    HeaderSoilType soilType = averageSoil;
    double headerDepth = 4;                         // ft

    // circuits
    LoopStyle loopStyle = coilCircuits;
    int loopPipeSize = oneInchPipe;
    double loopPipeOuterDiameter = 1.315;           // in
    Sides<int> parallelLoops{1, 1};
    Sides<double> loopHeadLoss{};                   // ft of head per 100 ft
    double extraEqvLength = 0;                      // ft, of each circuit

    std::array<HeaderInputs, 2> headers{{{1, oneAndAHalfInchPipe, 0.011, 0.0017, {50, 50}}, // by HeaderLevel
                                         {0, oneAndAQuarterInchPipe, 0.01, 0.0016, {0, 0}}}};

    // the water; its kind, area and depth are only for reference
    Sides<double> loopWaterTemperature{46, 39.2};   // °F, around the circuits
    WaterType surfaceWaterType = WaterType::Pond;
    double surfaceArea = 4000;                      // ft²
    double loopPipeDepth = 12;                      // ft

    bool hasBranches() const { return headers[branchHeader].headerLines > 0; }

    double reservedFileValue = 0;                   // unused, but part of the design file
};
