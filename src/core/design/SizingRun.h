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

// The outcome of a calculation. The document takes over the results only if the calculation was completed.
template <class Results> struct SizingRun : LoopTemperatures {
    bool completed = false;      // false if the user cancelled, or if a notice says why there are no results
    std::vector<Notice> notices; // messages for the user, in the order in which to show them
    Results results;
    HybridShare share;
};

// Calculates the loads, heat pumps and flow of the design day, with which each calculation begins. Returns false if the
// calculation can't continue. A notice then gives the reason: there are no loads, the diameters of the pipe are
// impossible, or the loads are too large for Residential mode. In the last case, the run is marked as completed, and
// both sides as failed.
template <class Results, class Document>
bool startSizing(SizingRun<Results> &run, const Document &document, const HybridShare &share)
{
    run.inletTemp = document.ratingTemps();
    run.share = share;
    if (!sumLoadsAndPumpsOrNotify(run.results, document, run.notices))
        return false;
    if constexpr (std::derived_from<Document, PipeInputs>) {
        if (!hasUsableDiametersOrNotify(document, run.notices))
            return false;
    }
    run.outletTemp = completeDayAndOutletTemps(run.results, document, share);
    run.results.seasonalCOP = run.results.pumpCOP;
    run.results.failed[heating] =
        run.results.peakLoad[heating] > 0 && warnOfImpossibleHeatPumps(document.ZoneList, run.notices);
    if (run.results.unreducedPeakLoad != Sides<double>{})
        return true;
    run.results.failed = {true, true};
    run.completed = true;
    return false;
}

// Adds the notices that the list doesn't contain yet.
inline void addNewNotices(std::vector<Notice> &notices, const std::vector<Notice> &more)
{
    for (const Notice &notice : more) {
        if (std::ranges::find(notices, notice) == notices.end())
            notices.push_back(notice);
    }
}

// Moves the results of a completed run to the document and returns true. If the run was not completed, changes nothing
// and returns false.
template <class Document, class Results> bool applySizing(Document &document, SizingRun<Results> &run)
{
    if (!run.completed)
        return false;
    document.applyShareToTower(run.share, document.results, run.results, document.fluid);
    document.replaceResults(std::move(run.results));
    if (document.fixedLengthMode)
        document.reached = run;
    else
        document.setWarming(run);
    return true;
}

// How the inlet temperatures of a given field change over the prediction time. `timeSteps` is empty if the prediction
// time rounds to 0 years, if the user cancelled, or if the temperatures can't be calculated for one of the years.
struct InletTempsOverYears {
    QList<TimeStep> timeSteps;
    std::vector<Notice> notices;
};

// Calculates the inlet temperatures of a given field for each year of the prediction time. Borehole and horizontal
// designs each have a class `Sizing` for their calculation. It needs the members run, field, ready, setYears(years) and
// solveTemperatures(startTemp, pumps).
template <class Sizing>
InletTempsOverYears inletTempsOverYears(Sizing &sizing, double numberOfYears, PumpRating &pumps, RunControl &control)
{
    InletTempsOverYears curve;
    const int years = toInt16(numberOfYears);
    if (sizing.ready && years > 0) {
        const DesignDay start = sizing.run.results;
        curve.timeSteps = monthlyInletTemps(years, [&](int year) -> std::optional<Sides<double>> {
            if (!control.proceed(double(year - 1) / years))
                return {};
            static_cast<DesignDay &>(sizing.run.results) = start;
            sizing.setYears(year);
            sizing.solveTemperatures(mildFixedLengthStart, pumps);
            if (!sizing.run.results.complete())
                return {};
            Sides<double> reached = sizing.run.inletTemp;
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
