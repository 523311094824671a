/*
 * Keeps the entered, measured and estimated values of a test project consistent when a test is
 * loaded or a setting changes. For hours and dates, a copy of what the program last set shows who
 * set them: a value equal to its copy counts as untyped and may be replaced. Ground temperature
 * and diffusivity have flags instead. Their estimates read the test and the results, so these must
 * be in place first.
 */
#include "ConductivityDocument.h"

#include "core/base/Polynomial.h"
#include "core/calc/Calculators.h"
#include "core/calc/PipeSizes.h"

#include <algorithm>

static QString textIfKnown(double value, const Quantity &quantity, Units units)
{
    return value > 0 ? quantity.text(value, units) : modResource::GetResString(Text::NotAvailable);
}

QString TestResults::resistanceText(Units units) const
{
    return textIfKnown(boreholeResistance, quantity::resistance, units);
}

QString ConductivityDocument::diffusivityText(Units units) const
{
    return textIfKnown(thermalDiffusivity, quantity::diffusivity, units);
}

PipesInHole ConductivityDocument::pipesInHole() const
{
    const double outerDiameter = modPipeDiameterList::GetPipeDimension(pipeOutside, pipeSize, pipeSDR11);
    return {boreholeDiameter, outerDiameter, numberOfUTubes(uTubeConfiguration)};
}

void ConductivityDocument::setTestUnits(std::vector<TCUnit> units)
{
    tcUnits = std::move(units);
    // The old index belonged to the old list, and testUnit() throws if it lies beyond the end of
    // the new one.
    selectedModel = tcUnits.size() > 1 ? 1 : ownTestUnit;
}

std::array<double, 2> ConductivityDocument::hoursOf(RowInterval interval) const
{
    return {test.rows[interval.first].hours(), test.rows[interval.last].hours()};
}

// If the analysis set 1 and 48 and the user changed 48 to 30, the result is 12 and 30. If the user
// typed 10 instead, 12 and 10 would be in the wrong order, so both usual hours return.
std::array<double, 2> ConductivityDocument::intervalForNextTest() const
{
    std::array<double, 2> next = intervalTime;
    for (size_t end = 0; end < next.size(); ++end) {
        if (next[end] == intervalSetByAnalysis[end])
            next[end] = usualInterval[end];
    }
    return next[0] < next[1] ? next : usualInterval;
}

void ConductivityDocument::replaceTestAndResetAnalysis(LoggedTest logged)
{
    intervalTime = intervalForNextTest();
    test = std::move(logged);
    results = results.emptied();
    // This must come after the new test is stored, because it reads that test's estimate.
    estimateGroundTemp();
}

void ConductivityDocument::takeDatesFromTest(bool keepsTyped)
{
    const std::array<QDate *, 2> dates{&projectStartDate, &projectEndDate};
    for (size_t end = 0; end < dates.size(); ++end) {
        if (!keepsTyped || *dates[end] == datesSetByProgram[end])
            *dates[end] = test.days[end];
    }
    // Only now may the copies change, because the loop compares with the old ones. A typed date
    // that was kept still differs from its new copy, so it stays protected next time.
    datesSetByProgram = test.days;
}

void ConductivityDocument::guessWhetherDatesWereTyped()
{
    const bool mayBeUntyped = importFileName.isEmpty() && projectStartDate == projectEndDate;
    // A null QDate differs from every valid date, so both dates count as typed.
    datesSetByProgram = {};
    if (mayBeUntyped)
        datesSetByProgram = {projectStartDate, projectEndDate};
}

void ConductivityDocument::estimateGroundTemp()
{
    if (estimatesGroundTemp)
        groundTemp = test.estimatedGroundTemp;
}

void ConductivityDocument::estimateDiffusivity()
{
    if (estimatesDiffusivity)
        thermalDiffusivity = calculateDiffusivity(results.thermalConductivity, specificHeat, dryDensity, moisture);
}

void ConductivityDocument::resetGroundTemp()
{
    groundTemp = 0;
    estimateGroundTemp();
}

void ConductivityDocument::resetDiffusivity()
{
    thermalDiffusivity = 0;
    estimateDiffusivity();
}

void ConductivityDocument::fitOwnTestUnit()
{
    // Pressure drop is the variable and flow the result. Three points with different drops
    // determine a polynomial of degree 2 exactly. If the fit throws, the old coefficients remain.
    const std::vector<double> fitted = requirePolynomial({fitPressureDrop.begin(), fitPressureDrop.end()},
                                                         {fitFlowRate.begin(), fitFlowRate.end()}, 2);
    std::ranges::copy(fitted, tcUnits[ownTestUnit].flowCoefficients.begin());
}
