#include "HorizontalRun.h"

#include "GroundModel.h"
#include "SlinkyCurves.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"

#include <algorithm>
#include <numbers>

using namespace modCalculations;

namespace {

double fixedPipeLength(const HorizontalDocument &document)
{
    return document.numberOfPipes() * document.fieldArea[alongTrench];
}

// The trenches that slinkyFactor gives for coils are too short. Returns the factor by which they must be longer. It was
// found by comparison with a model that divides the coiled pipe into point sources. The pitch is in inches.
double coilCorrection(double pitch)
{
    if (pitch < 18)
        return std::lerp(1.33, 1.17, std::max(pitch - 10, 0.0) / 8);
    return std::lerp(1.17, 1.10, std::min(pitch - 18, 18.0) / 18);
}

// Returns how many feet of straight pipe one foot of a slinky coil's trench replaces.
double straightPipePerTrenchFoot(double pitch /* in */, double partLoad)
{
    const double trench = coilCorrection(pitch) * slinkyFactor(pitch, 100 * partLoad);
    return straightPipeOfSlinkyFactor / trench;
}

// Calculates the length or the temperatures of a field for the design day. The heat that flows through the ground is
// treated as three pulses: one lasts for years, one for a month and one for the hours of the peak load. The pipes of a
// trench lie close together, so `groundResistance` includes their effect on each other.
class Sizing
{
public:
    Sizing(const HorizontalDocument &document, const HybridShare &share) : m_document(document)
    {
        if (!startSizing(run, document, share))
            return;
        results.trenches = document.trenches();
        results.pipesPerTrench = document.pipesPerTrench;
        results.fieldLength = document.fieldArea[acrossTrenches];
        field.groundTemperature = designGroundTemp(document);
        // The effect that the other trenches have over the years. Their effect within a month is included in
        // field.resistance.
        field.neighbours = [this](double length) {
            return Neighbours{1000 * results.annualGroundLoad * m_otherTrenches[annualPulse] / length};
        };
        field.failureText = Text::FixedAreaFailed;
        setYears(document.numberOfYears);
        ready = true;
    }
    Sizing(const Sizing &) = delete;

    void setYears(double years)
    {
        results.groundResistance = groundResistance(m_document, results.peakBlock, years);
        m_otherTrenches = resistanceOfOtherTrenches(m_document, results.peakBlock, years);
        const auto [annual, monthly, peak] = m_otherTrenches;
        for (const int side : {cooling, heating}) {
            const double partLoad = results.loadFactor[side];
            if (m_document.slinky())
                field.pipePerFoot[side] = straightPipePerTrenchFoot(m_document.slinkyDimension[loopPitch], partLoad);
            field.resistance[side]
                = fluidResistance(m_document) + field.pipePerFoot[side] * (partLoad * monthly + peak);
        }
    }

    void findLength(PumpRating &pumps)
    {
        results.requiredLength = findLengths(results, run, field, m_document, pumps);
    }

    void solveTemperatures(const Sides<double> &startTemp, PumpRating &pumps)
    {
        const double length = fixedPipeLength(m_document);
        results.requiredLength = {length, length};
        findTemperatures(results, run, field, length, startTemp, m_document, pumps);
    }

    HorizontalRun run;
    HorizontalResults &results = run.results;
    LoopField field;
    bool ready = false; // false if the calculation can't continue; a notice then gives the reason

private:
    const HorizontalDocument &m_document;
    Pulses m_otherTrenches{}; // h·ft·°F/Btu
};

// Returns the length of pipe in ft for a trench that is filled with loops from end to end.
double coilPipeLength(const HorizontalDocument &document, double trenchLength)
{
    if (trenchLength <= 0)
        return 0;
    const double pitch = document.slinkyDimension[loopPitch] / 12,
                 diameter = document.slinkyDimension[loopDiameter] / 12; // ft
    const double circumference = std::numbers::pi * diameter;
    const double loops = std::max(quotientOrThrow(trenchLength - diameter, pitch), 0.0);
    // Besides the circumference of its loops, the pipe runs along the trench and back. It turns round in half a loop.
    return loops * (circumference + 2 * pitch) + circumference / 2 + diameter;
}

// Calculates the length of all pipes in a given field or for the sized length. In a coil, the pipe is longer than its
// trench.
void calculateFinalPipeLength(HorizontalResults &results, const HorizontalDocument &document)
{
    for (int side : {cooling, heating}) {
        const double length = document.fixedLengthMode ? fixedPipeLength(document) : results.requiredLength[side];
        results.totalPipeLength[side] = document.slinky() ? coilPipeLength(document, length) : length;
    }
}

HorizontalRun calculateOnce(const HorizontalDocument &document, const HybridShare &share, PumpRating &pumps)
{
    Sizing sizing(document, share);
    if (!sizing.ready)
        return std::move(sizing.run);
    if (document.fixedLengthMode)
        sizing.solveTemperatures(fixedLengthStart, pumps);
    else
        sizing.findLength(pumps);
    calculateFinalPipeLength(sizing.results, document);
    sizing.run.mayBeStored = true;
    return std::move(sizing.run);
}

}

HorizontalRun calculateHorizontal(const HorizontalDocument &document, const HybridShare &share, PumpRating &pumps)
{
    const auto calculate = [&](const HorizontalDocument &design) {
        return calculateOnce(design, share, pumps);
    };
    return document.fixedLengthMode ? calculateGivenFieldTwice(document, pumps, calculate) : calculate(document);
}

void storeRunAndUpdateInputs(HorizontalDocument &document, HorizontalRun &&run)
{
    if (!applySizing(document, run) || document.fixedLengthMode)
        return;
    const double trenchLength = document.trenchLengthFor(document.results.requiredLength);
    if (trenchLength > 0)
        document.fieldArea[alongTrench] = trenchLength;
}

InletTempsOverYears inletTempsOverYears(const HorizontalDocument &document, PumpRating &pumps, RunControl &control)
{
    if (document.slinky())
        return {};
    HorizontalDocument fixed = document;
    switchFixedLength(fixed, true);
    // The heat pumps are rated at the temperatures that the field reaches.
    const HorizontalRun reached = calculateHorizontal(fixed, document.hybridShare(), pumps);
    fixed.ZoneList = pumps.zonesRatedAt(reached.temperatures.inletTemp);
    Sizing sizing(fixed, document.hybridShare());
    return solveTemperaturesOfEachYear(sizing, document.numberOfYears, pumps, control);
}

double totalAreaFinance(const HorizontalDocument &document)
{
    const HorizontalResults &results = document.results;
    const Sides<double> &lengths = results.requiredLength;
    // The sized length of all trenches together, or of all pipe lines under a slab.
    const double sizedLength = quotientOrZero(lengths[governingSide(lengths)], results.pipesPerTrench);
    const bool slab = document.energySlabMode, fixed = document.fixedLengthMode;
    if (slab) // the whole area is dug out
        return fixed ? document.area() : results.fieldLength * quotientOrZero(sizedLength, results.trenches);
    const double lengthOfTrenches = fixed ? document.trenches() * document.fieldArea[alongTrench] : sizedLength;
    return lengthOfTrenches * document.trenchDimension[trenchWidth] / 12;
}

double totalLengthFinance(const HorizontalDocument &document)
{
    const Sides<double> &lengths = document.results.totalPipeLength;
    return lengths[governingSide(lengths)];
}
