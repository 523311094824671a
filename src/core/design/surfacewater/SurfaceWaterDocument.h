#pragma once

#include "core/base/Typed.h"
#include "core/design/DesignDocument.h"
#include "core/design/SizingResults.h"

enum HeaderLevel { primaryHeader, branchHeader };
enum HeaderPart { inWater, inSoil };
enum HeaderSoilType { drySoil, averageSoil, wetSoil };
enum LoopStyle { coilCircuits, slinkyCircuits };
enum class WaterType { Lake, Pond, Ocean, Reservoir, River };

// What Calculate makes of a surface-water design. A run replaces it whole.
struct SurfaceWaterResults : SizingResults {
    Sides<int> maxParallelLoops{1, 1};        // that still get their minimum flow
    Sides<double> approachTemp{};             // °F, fluid leaving the circuits less the water around them
    Sides<bool> approachConverged{true, true};
    Sides<double> totalLength{};              // ft, all circuits together
    Sides<double> loopLoss{}, headerLoss{};   // ft of head: one circuit; headers there and back
};

inline constexpr int smallestLoopPipe = threeQuarterInchPipe, largestLoopPipe = oneAndAHalfInchPipe;
inline constexpr int smallestHeaderPipe = threeQuarterInchPipe, largestHeaderPipe = fiveInchPipe;

// One level of the pipes that lead to the circuits.
struct HeaderInputs {
    double headerLines;                       // of the primary header; branches on each primary line, 0 for none
    int headerPipeSize;
    double headerWaterCoefficient, headerSoilCoefficient; // gpm per ft, heat that a line exchanges
    std::array<double, 2> headerLength;       // ft, one way: in water, in soil
    Sides<double> headerHeadLoss{};           // ft of head per 100 ft
    Sides<double> headerWaterTemperature{70, 35}; // °F, summer and winter
    Typed headerWaterTyped;                       // else it is that around the circuits
};

// Coils in a lake or pond: what the engineer entered, and in `results` what was computed.
// Pairs are cooling and heating, or summer and winter.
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

    // the water; kind, area and depth are for reference only
    Sides<double> loopWaterTemperature{46, 39.2};   // °F, around the circuits
    WaterType surfaceWaterType = WaterType::Pond;
    double surfaceArea = 4000;                      // ft²
    double loopPipeDepth = 12;                      // ft

    bool branched() const { return headers[branchHeader].headerLines > 0; }

    double reservedFileValue = 0;                   // without a use; design files carry it along
};
