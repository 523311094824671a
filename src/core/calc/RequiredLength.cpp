#include "RequiredLength.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

using namespace modCalculations;

static constexpr double pi = 3.14159265359, BtuPerKBtu = 1000;

double modCalculations::degreeFeetNeeded(int side, const SizingInputs &in, double fieldPenalty)
{
    if (in.peakLoad[side] == 0)
        return 0;
    // This is the equation for the required bore length from the chapter "Geothermal Energy" of the ASHRAE Handbook,
    // HVAC Applications.
    // The power of the heat pumps becomes heat, too. In heating, the ground gives less for this reason. In cooling, the
    // ground takes this heat together with that of the building, and the result is negative.
    const double heatOfPumps = BtuPerWh * in.peakDemand[side];
    const double heatFromGround = side == cooling ? -in.peakLoad[side] - heatOfPumps : in.peakLoad[side] - heatOfPumps;
    // During the design month, the ground has the mean load, which is the peak load multiplied by the load factor.
    const double resistanceToMonth = in.loadFactor[side] * in.groundResistance[monthlyPulse];
    const double resistanceToPeak = in.shortCircuitFactor * in.groundResistance[peakPulse];
    const double resistance = in.resistance[side] + resistanceToMonth + resistanceToPeak;
    const double ofPeakLoad = BtuPerKBtu * heatFromGround * resistance;
    // Over the years, the ground gets colder or warmer. Only one of the sides then needs a longer loop.
    const bool needsMore = side == cooling ? in.annualGroundLoad < 0 : in.annualGroundLoad > 0;
    const double ofYears =
        needsMore ? BtuPerKBtu * in.annualGroundLoad * in.groundResistance[annualPulse] + fieldPenalty : 0;
    return ofPeakLoad + ofYears;
}

BoresByNeighbours modCalculations::ClassifyPatternBoreholes(int rowsAcross, int rowsDown)
{
    BoresByNeighbours counts{};
    const auto [few, many] = std::minmax(rowsAcross, rowsDown);
    if (many == 1) {
        counts[0] = 1;
    } else if (few == 1) {
        counts[1] = 2;
        counts[2] = many - 2;
    } else {
        counts[2] = 4;
        counts[3] = 2 * (few - 2 + many - 2);
        counts[4] = (few - 2) * (many - 2);
    }
    return counts;
}

// Returns a measure of the heat that a single bore, as a line source, has stored between these two distances from it by
// the end of the prediction time. The ground is divided into three rings. Each adds its area multiplied by an
// exponential integral, which is proportional to the change of temperature there.
static double heatStoredBetween(double nearest, double farthest, const FieldInputs &in)
{
    constexpr int rings = 3;
    const double width = (farthest - nearest) / rings;
    double stored = 0;
    for (int ring = 0; ring < rings; ++ring) {
        const double inner = nearest + ring * width, outer = inner + width;
        const double x = quotientOrThrow((inner + outer) / 2, 2 * squareRoot(365 * in.years * in.diffusivity));
        stored += ExponentialIntegral(x) * pi * (outer * outer - inner * inner);
    }
    return stored;
}

// Returns by how many °F the bores of a field make the ground colder over the years because they are so close together.
// A single bore would store a part of its heat farther away than halfway to the next bore. In a field, this part stays
// in the square of ground that belongs to the bore, and changes its temperature.
double modCalculations::CalculateTemperaturePenalty(const FieldInputs &in, double totalLength)
{
    const double halfway = in.separation / 2;
    const double bores = double(in.rowsAcross) * in.rowsDown;
    const bool areTooFarApart = halfway > in.radiationLimit; // the user's limit, up to which bores affect each other
    if (areTooFarApart || in.diffusivity == 0 || in.conductivity == 0 || in.separation == 0 || bores == 0)
        return 0;
    constexpr double farthest = 25; // ft; heat beyond this distance is ignored
    const double stored = heatStoredBetween(halfway, std::max(halfway, farthest), in);
    // Only bores with four neighbours get the whole effect. The shares of the others are estimates.
    const auto [alone, withOne, withTwo, withThree, withFour]
        = ClassifyPatternBoreholes(in.rowsAcross, in.rowsDown);
    const double share = (withFour + 0.5 * withThree + 0.25 * withTwo + 0.1 * withOne) / bores;
    const double perFoot = quotientOrZero(BtuPerKBtu * in.annualGroundLoad, totalLength);
    return share * perFoot * stored / (2 * pi * in.conductivity * in.separation * in.separation);
}
