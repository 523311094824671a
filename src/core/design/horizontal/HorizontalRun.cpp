#include "HorizontalRun.h"

#include "GroundModel.h"
#include "SlinkyCurves.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/calc/RequiredLength.h"

#include <algorithm>
#include <numbers>

using namespace modCalculations;

namespace {

// The three pulses of the design day, as for boreholes. The pipes of a trench lie so close that their line sources
// enter the ground's resistance; the temperature penalty is that of trenches side by side.
class Sizing
{
public:
    Sizing(const HorizontalDocument &document, const HybridShare &share, bool residential) : m_document(document)
    {
        if (!startSizing(run, document, share, document.tower.coolingRange, residential))
            return;
        results.trenches = document.trenches();
        results.pipesPerTrench = document.pipesPerTrench;
        results.fieldLength = document.fieldArea[acrossTrenches];
        m_groundTemperature = designGroundTemp(document, meanPipeDepth(document));
        setYears(document.numberOfYears);
        ready = true;
    }

    void setYears(double years)
    {
        m_years = years;
        results.groundResistance = groundResistance(m_document, results.peakBlock, years);
    }

    void iterateLength();
    void solveTemperatures(const Sides<double> &startTemp, PumpRating &);

    HorizontalRun run;
    HorizontalResults &results = run.results;
    bool ready = false;

private:
    void calculateRequiredLength()
    {
        try {
            results.requiredLength = CalculateRequiredLength({fluidResistance(m_document), 1, results.peakLoad,
                                                              results.peakDemand, results.loadFactor,
                                                              results.annualGroundLoad, results.groundResistance,
                                                              m_groundTemperature, run.inletTemp, run.outletTemp},
                                                             results.temperaturePenalty);
        } catch (const RuntimeError &) {
            results.requiredLength = {1, 1}; // too short to pass for a result
        }
    }

    void calculateTemperaturePenalty()
    {
        constexpr double radiationLimit = 25; // ft
        const bool slab = m_document.energySlabMode;
        const double separation = slab ? 2 * m_document.slabPipeSpacing : m_document.trenchDimension[trenchSeparation];
        const int trenches = slab ? nearest16(quotient(m_document.fieldArea[acrossTrenches], separation))
                                  : m_document.numberOfTrenches;
        results.temperaturePenalty = CalculateTemperaturePenalty(
            {separation, radiationLimit, trenches, 1,
             slab ? slabGround(m_document).slabSoilDiffusivity : m_document.soilDiffusivity,
             m_document.soilConductivity, m_years, results.annualGroundLoad},
            results.requiredLength);
        for (double &penalty : results.temperaturePenalty)
            penalty /= 2; // the surface takes half of it
    }

    const HorizontalDocument &m_document;
    Sides<double> m_groundTemperature{};
    double m_years = 0;
};

// Ends when no side changes by more than 0.1 % from one pass to the next.
void Sizing::iterateLength()
{
    constexpr int passLimit = 100;
    results.temperaturePenalty = {-1.5, 1.5};
    calculateRequiredLength();
    calculateTemperaturePenalty();
    calculateRequiredLength();

    Sides<bool> invalid{}, converged{};
    int pass = 0;
    do {
        ++pass;
        const Sides<double> previous = results.requiredLength;
        calculateTemperaturePenalty();
        calculateRequiredLength();
        for (int side : {cooling, heating}) {
            if (results.requiredLength[side] <= 1) {
                results.requiredLength[side] = 0.000001;
                invalid[side] = true;
            }
            converged[side] = std::abs(1 - previous[side] / results.requiredLength[side]) <= 0.001;
        }
    } while (pass < passLimit && !(invalid[cooling] && invalid[heating]) &&
             !(converged[cooling] && converged[heating]));

    judgeLengths(run, results.requiredLength, m_groundTemperature, invalid, converged,
                 {Text::DoesNotConverge, "  iterations=" + QString::number(pass)});

    if (m_document.slinky()) {
        for (int side : {cooling, heating}) {
            const double partLoad = 100 * results.loadFactor[side]; // percent
            results.requiredLength[side]
                *= partLoad > 0 ? slinkyFactor(m_document.slinkyDimension[loopPitch], partLoad) / 250 : 0;
        }
    }
}

int numberOfPipes(const HorizontalDocument &document)
{
    return document.trenches() * document.pipesPerTrench;
}

double fixedPipeLength(const HorizontalDocument &document)
{
    return numberOfPipes(document) * document.fieldArea[alongTrench];
}

// The field is given and the fluid temperatures follow.
void Sizing::solveTemperatures(const Sides<double> &startTemp, PumpRating &pumps)
{
    const double length = fixedPipeLength(m_document);
    run.inletTemp = startTemp;
    results.requiredLength = {length, length};
    calculateTemperaturePenalty();
    results.failed = solveFixedLength(run, results,
                                      {length, fluidResistance(m_document), 1, m_groundTemperature,
                                       results.temperaturePenalty, results.groundResistance, 50},
                                      m_document, run.share, pumps, run.notices);
    results.seasonalCOP = results.pumpCOP;
    results.heatCoolIndex = cooling;
}

// Pipe of a trench that is filled with loops from end to end.
double coilLength(const HorizontalDocument &document, double trenchLength)
{
    if (trenchLength <= 0)
        return 0;
    const double pitch = document.slinkyDimension[loopPitch] / 12,
                 diameter = document.slinkyDimension[loopDiameter] / 12; // ft
    const double loops = std::max(quotient(trenchLength - diameter, pitch), 0.0);
    return loops * (std::numbers::pi * diameter + 2 * pitch) + std::numbers::pi * diameter / 2 + diameter;
}

// The pipe of the fixed field, or of the sized length with its coils.
void calculateFinalPipeLength(HorizontalResults &results, const HorizontalDocument &document)
{
    for (int side : {cooling, heating}) {
        const double length = document.fixedLengthMode ? fixedPipeLength(document) : results.requiredLength[side];
        results.totalPipeLength[side] = document.slinky() ? coilLength(document, length) : length;
    }
}

HorizontalRun calculateOnce(const HorizontalDocument &document, const HybridShare &share, PumpRating &pumps,
                            bool residential)
{
    Sizing sizing(document, share, residential);
    if (!sizing.ready)
        return std::move(sizing.run);
    if (document.fixedLengthMode)
        sizing.solveTemperatures(fixedLengthStart, pumps);
    else
        sizing.iterateLength();
    calculateFinalPipeLength(sizing.results, document);
    sizing.run.completed = true;
    return std::move(sizing.run);
}

}

HorizontalRun calculateHorizontal(const HorizontalDocument &document, const HybridShare &share, PumpRating &pumps,
                                  bool residential)
{
    const auto calculate = [&](const HorizontalDocument &design) {
        return calculateOnce(design, share, pumps, residential);
    };
    return document.fixedLengthMode ? settlePumps(document, pumps, calculate) : calculate(document);
}

void takeRun(HorizontalDocument &document, HorizontalRun &&run)
{
    if (!takeSizing(document, run) || document.fixedLengthMode)
        return;
    const Sides<double> &lengths = document.results.requiredLength;
    const double trenchLength = quotientOrZero(lengths[longerSide(lengths)], numberOfPipes(document));
    if (trenchLength > 0)
        document.fieldArea[alongTrench] = trenchLength;
}

DesignDayCurve designDayCurve(const HorizontalDocument &document, PumpRating &pumps, RunControl &control,
                              bool residential)
{
    if (document.slinky())
        return {};
    HorizontalDocument fixed = document;
    fixed.fixedLengthMode = true;
    Sizing sizing(fixed, document, residential);
    return designDayCurve(sizing, document.numberOfYears, pumps, control);
}

double totalAreaFinance(const HorizontalDocument &document)
{
    if (document.fixedLengthMode)
        return document.area();
    const Sides<double> &lengths = document.results.requiredLength;
    const double trenchLength = quotientOrZero(lengths[longerSide(lengths)], document.results.pipesPerTrench);
    if (document.energySlabMode) // it has no trenches; the whole slab is dug out
        return document.results.fieldLength * quotientOrZero(trenchLength, document.results.trenches);
    return trenchLength * document.trenchDimension[trenchWidth] / 12;
}

double totalLengthFinance(const HorizontalDocument &document)
{
    const Sides<double> &lengths = document.results.totalPipeLength;
    return lengths[longerSide(lengths)];
}
