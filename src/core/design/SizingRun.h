#pragma once

#include "CoolingTower.h"
#include "FieldSizing.h"
#include "PipeCheck.h"
#include "YearlyCurve.h"

#include "core/base/Notice.h"
#include "core/base/Numbers.h"
#include "core/base/RunControl.h"

#include <algorithm>
#include <concepts>

// The results of a calculation, until the design stores them with applySizing.
template <class Results> struct SizingRun : SizingOutcome {
    Results results;
};

// Calculates the loads, heat pumps and flow of the design day, with which each calculation begins. Returns false if the
// calculation can't continue. A notice then gives the reason: there are no loads, the diameters of the pipe are
// impossible, or the loads are too large for Residential mode, which is made for houses. In the last case, cooling and
// heating are marked as failed, and the design stores this result.
template <class Results, class Document>
bool startSizing(SizingRun<Results> &run, const Document &document, const HybridShare &share)
{
    Results &results = run.results;
    run.temperatures.inletTemp = document.ratingTemps();
    run.share = share;
    if (!sumLoadsAndPumpsOrNotify(results, document.ZoneList, run.notices))
        return false;
    const bool tooLargeForResidential = document.residential && exceedsResidentialLimit(results.unreducedPeakLoad);
    if (document.residential) {
        if (const std::optional<Notice> notice = noticeOfLargeResidentialLoad(results.unreducedPeakLoad))
            run.notices.push_back(*notice);
    }
    if (tooLargeForResidential) // the design then shows neither a load nor a flow
        results.unreducedPeakLoad = results.unreducedPeakDemand = {};
    if constexpr (std::derived_from<Document, PipeInputs>) {
        if (!checkDiametersAndNotify(document, run.notices))
            return false;
    }
    run.temperatures.outletTemp = applyShareAndCalculateDayAndOutletTemps(results, document, share);
    results.seasonalCOP = results.pumpCOP;
    results.failed[heating] = results.peakLoad[heating] > 0 && !canPumpsHeatOrNotify(document.ZoneList, run.notices);
    if (tooLargeForResidential) {
        results.failed = {true, true};
        run.mayBeStored = true;
    }
    return !tooLargeForResidential;
}

// Adds the notices that the list doesn't contain yet.
inline void addNewNotices(std::vector<Notice> &notices, const std::vector<Notice> &more)
{
    for (const Notice &notice : more) {
        if (std::ranges::find(notices, notice) == notices.end())
            notices.push_back(notice);
    }
}

// Moves the results of a calculation to the document, together with the temperatures and the share of cooling tower and
// boiler. Returns false and changes nothing if the results may not be stored.
template <class Document, class Results> bool applySizing(Document &document, SizingRun<Results> &run)
{
    if (!run.mayBeStored)
        return false;
    const Results &former = document.results;
    document.applyShareKeepingChosenCapacity(run.share, former, run.results, document.fluid);
    document.replaceResults(std::move(run.results));
    if (document.fixedLengthMode)
        document.givenFieldTemps = run.temperatures;
    else
        document.setWarming(run.temperatures);
    return true;
}

// How the inlet temperatures of a given field change over the prediction time. `timeSteps` is empty if the prediction
// time rounds to 0 years, if the user cancelled, or if the temperatures can't be calculated for one of the years.
struct InletTempsOverYears {
    QList<TimeStep> timeSteps;
    std::vector<Notice> notices;
};

// Calculates the inlet temperatures of a given field after each year of the prediction time. Borehole and horizontal
// designs each have a class `Sizing` for their calculation. It needs the members run, field, ready, setYears(years) and
// solveTemperatures(startTemp, pumps).
template <class Sizing>
InletTempsOverYears solveTemperaturesOfEachYear(Sizing &sizing, double numberOfYears, PumpRating &pumps,
                                                RunControl &control)
{
    InletTempsOverYears curve;
    const int years = toInt16(numberOfYears);
    if (sizing.ready && years > 0) {
        const DesignDay dayAsRatedFirst = sizing.run.results;
        curve.timeSteps = monthlyInletTemps(years, [&](int year) -> std::optional<Sides<double>> {
            if (!control.proceed(double(year - 1) / years))
                return {};
            // solveTemperatures rates the heat pumps again. Without this line, a year would begin with the power that
            // they had in the year before.
            static_cast<DesignDay &>(sizing.run.results) = dayAsRatedFirst;
            sizing.setYears(year);
            sizing.solveTemperatures(mildFixedLengthStart, pumps);
            if (!sizing.run.results.noSideFailed())
                return {};
            Sides<double> reached = sizing.run.temperatures.inletTemp;
            for (const int side : {cooling, heating}) {
                // On a side without load there is no flow, and the fluid is as warm as the ground.
                if (sizing.run.results.systemFlowRate[side] <= 0)
                    reached[side] = sizing.field.groundTemperature[side] - sizing.run.results.temperaturePenalty[side];
            }
            return reached;
        });
    }
    addNewNotices(curve.notices, sizing.run.notices);
    return curve;
}
