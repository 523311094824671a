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
    Sides<int> maxParallelLoops{1, 1};        // how many circuits can get at least their minimum flow
    // The temperature of the fluid that leaves the circuits, minus that of the water around them, in °F.
    Sides<double> approachTemp{};
    Sides<bool> approachConverged{true, true};
    Sides<double> totalLength{};              // length of all circuits together, ft
    // The head loss in one circuit, and the head loss in the headers on the way there and back, in ft of head.
    Sides<double> loopLoss{}, headerLoss{};
};

inline constexpr int smallestLoopPipe = threeQuarterInchPipe, largestLoopPipe = oneAndAHalfInchPipe;
inline constexpr int smallestHeaderPipe = threeQuarterInchPipe, largestHeaderPipe = fiveInchPipe;

// The header pipes, which connect the building with the circuits in the water. There is a primary header, and it can
// divide into branches.
struct HeaderInputs {
    double headerLines;                       // number of primary lines, or of branches on each primary line
    int headerPipeSize;
    // Describe how well the header exchanges heat with water and soil. On each foot of pipe, the temperature of the
    // fluid changes by coefficient · (temperature of water or soil − temperature of the fluid) / flow in gpm.
    double headerWaterCoefficient, headerSoilCoefficient;
    std::array<double, 2> headerLength;       // length in the water and in the soil, one way, ft
    Sides<double> headerHeadLoss{};           // ft of head per 100 ft of pipe
    Sides<double> headerWaterTemperature{70, 35}; // temperature of the water around the header, °F
    Typed headerWaterTyped; // whether headerWaterTemperature was typed; otherwise it is the same as around the circuits
};

// Circuits of pipe in a lake or pond. The document has the inputs of the user, and `results` has what was calculated.
// The two values of `Sides` are for cooling and heating, or for summer and winter.
struct SurfaceWaterDocument : DesignDocument, YearlyWave, Calculated<SurfaceWaterResults> {
    static constexpr const char *fileKind = "Surface Water Design"; // also the second line of design files

    SurfaceWaterDocument();

    Sides<double> minflowRate{2.8, 4.2};            // smallest flow in one circuit, gpm

    // the soil around the headers, between building and water
    double groundTemperature = 62;                  // undisturbed, °F
    HeaderSoilType soilType = averageSoil;
    double headerDepth = 4;                         // ft

    // circuits
    LoopStyle loopStyle = coilCircuits;
    int loopPipeSize = oneInchPipe;
    double loopPipeOuterDiameter = 1.315;           // in
    Sides<int> parallelLoops{1, 1};
    Sides<double> loopHeadLoss{};                   // ft of head per 100 ft
    double extraEqvLength = 0; // equivalent length, such as of fittings, that adds to the head loss of each circuit, ft

    std::array<HeaderInputs, 2> headers{{{1, oneAndAHalfInchPipe, 0.011, 0.0017, {50, 50}}, // indexed by HeaderLevel
                                         {0, oneAndAQuarterInchPipe, 0.01, 0.0016, {0, 0}}}};

    // the water; results depend on its temperature, but not on its kind, area and depth
    Sides<double> loopWaterTemperature{46, 39.2};   // temperature of the water around the circuits, °F
    WaterType surfaceWaterType = WaterType::Pond;
    double surfaceArea = 4000;                      // ft²
    double loopPipeDepth = 12;                      // ft

    bool hasBranches() const { return headers[branchHeader].headerLines > 0; }

    double reservedFileValue = 0;                   // never used, but design files have a line for it
};
