/*
 * Keeps dependent inputs in step: a new pipe size brings its diameter or heat coefficients, and
 * changed headers or water temperatures carry over to the values that follow from them.
 */
#include "PipingRules.h"

#include "core/calc/PipeSizes.h"

void chooseLoopPipe(SurfaceWaterDocument &document, int size)
{
    document.loopPipeSize = size;
    document.loopPipeOuterDiameter = modPipeDiameterList::GetPipeDimension(pipeOutside, size, pipeSDR11);
}

void setPipeAndCoefficients(HeaderInputs &header, int size)
{
    // One entry per size, starting at smallestHeaderPipe, so `size` must lie between
    // smallestHeaderPipe and largestHeaderPipe.
    constexpr struct {
        double water, soil; // how well the pipe exchanges heat, see HeaderInputs
    } coefficients[]{{0.008, 0.0014}, {0.009, 0.0015}, {0.01, 0.0016}, {0.011, 0.0017}, {0.013, 0.0018},
                     {0.014, 0.0019}, {0.015, 0.002}, {0.017, 0.0021}, {0.019, 0.0022}, {0.022, 0.0024}};
    header.headerPipeSize = size;
    header.headerWaterCoefficient = coefficients[size - smallestHeaderPipe].water;
    header.headerSoilCoefficient = coefficients[size - smallestHeaderPipe].soil;
}

void clearImpossibleBranchValues(SurfaceWaterDocument &document)
{
    auto &[primary, branch] = document.headers;
    // The number of lines is a double, so 0.5 also counts as no branches and becomes 0, which
    // makes hasBranches() false.
    if (branch.headerLines < 1) {
        branch.headerLines = 0;
        branch.headerHeadLoss = {};
        branch.headerLength = {};
    }
    if (primary.headerLength[inWater] > 0)
        branch.headerLength[inSoil] = 0;
}

void copyWaterTempToUntypedHeaders(SurfaceWaterDocument &document, int side)
{
    for (HeaderInputs &header : document.headers) {
        // Cooling and heating have separate flags, so typing one temperature leaves the other
        // following the circuits.
        if (!header.headerWaterTyped[side])
            header.headerWaterTemperature[side] = document.loopWaterTemperature[side];
    }
}

std::optional<Notice> approachWarning(double approachTemp, int side)
{
    // A difference of exactly 0 also gives the notice, since no heat would flow.
    if (side == cooling ? approachTemp > 0 : approachTemp < 0)
        return {};
    return Notice{side == cooling ? Text::CoolingInletBelowWater : Text::HeatingInletAboveWater, {}, Notice::Warning};
}
