/*
 * Iterates on the inlet temperature of one side after the other until the heat pumps' power and
 * the temperature fit a field of given length. Each pass solves for a temperature from the current
 * loads, then rates the design day again at it, which feeds the next pass. The first pass uses the
 * day as it comes in, so it must already be rated at the starting temperatures.
 */
#include "FixedLength.h"

#include "core/base/Arithmetic.h"
#include "core/base/Texts.h"

using modResource::GetResString;

// The sizing equation, solved for the temperature instead of the length.
static double reachedInletTemp(int side, const DesignDay &day, const FixedField &field, const FluidInputs &fluid)
{
    const double sign = side == cooling ? -1 : 1;
    // Positive when heat leaves the ground. In cooling, 120 kBtu/h and 10 kW give -120 - 34.1 =
    // -154.1; in heating, 85.9.
    const double load = sign * day.peakLoad[side] - BtuPerWh * day.peakDemand[side];
    const double loadOfPumps = sign * day.unreducedPeakLoad[side] - BtuPerWh * day.unreducedPeakDemand[side];
    const double perDegree
        = day.systemFlowRate[side] * modCalculations::flowCapacity(fluid.fluidDensity, fluid.specificHeat);
    const double acrossPumps = quotient(1000 * loadOfPumps, perDegree);
    const auto [annual, monthly, peak] = field.groundResistance;
    const double resistance = field.resistance + monthly * day.loadFactor[side] + field.shortCircuitFactor * peak;
    const double ground = 1000 * (annual * day.annualGroundLoad + resistance * load) / field.totalLength;
    return finiteValue(field.groundTemperature[side] - field.temperaturePenalty[side] - ground + acrossPumps / 2);
}

Sides<bool> solveFixedLength(LoopTemperatures &loop, DesignDay &day, const FixedField &field,
                             const DesignDocument &document, const HybridShare &share, PumpRating &pumps,
                             std::vector<Notice> &notices)
{
    const auto rate = [&] {
        loop.outletTemp = rateDesignDay(day, document, share, pumps.zonesAt(loop.inletTemp), loop.inletTemp);
    };
    std::vector<Notice> impossible;
    Sides<bool> failed{};
    for (int side : {cooling, heating}) {
        double &inletTemp = loop.inletTemp[side];
        // Flow and length are divisors in the sizing equation. Such a side gets 0 for both
        // temperatures but doesn't count as failed.
        if (day.systemFlowRate[side] <= 0 || field.totalLength == 0) {
            inletTemp = loop.outletTemp[side] = 0;
            continue;
        }
        const double start = inletTemp;
        // One degree off, so that the first pass runs.
        double previous = start + 1;
        int pass = 0;
        for (; pass < field.passes && std::abs(inletTemp - previous) > 0.1; ++pass) {
            previous = inletTemp;
            inletTemp = reachedInletTemp(side, day, field, document.fluid);
            if (inletTemp < 0 || inletTemp > 212) { // no fluid of a ground loop
                impossible.push_back({Text::FixedLengthFailed, "  " + GetResString(Text::InletTemperatures)});
                // Equal values end the loop, after rate() has brought the day back to the start.
                previous = inletTemp = start;
                failed[side] = true;
            }
            rate();
        }
        if (pass == field.passes) {
            inletTemp = start;
            rate();
            notices.push_back(
                {Text::FixedLengthFailed, "  " + GetResString(Text::Iterations) + " =" + QString::number(pass)});
            // If cooling runs out of passes, heating counts as failed without being tried.
            return {failed[cooling] || side == cooling, true}; // heating is sought last
        }
    }
    notices.insert(notices.end(), impossible.begin(), impossible.end());
    return failed;
}
