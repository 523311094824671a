#pragma once

#include "CoolingTower.h"
#include "FixedLength.h"
#include "PipeCheck.h"
#include "SizingResults.h"
#include "YearlyCurve.h"

#include "core/base/Notice.h"
#include "core/base/Numbers.h"
#include "core/base/RunControl.h"

#include <algorithm>
#include <concepts>

// The outcome of a calculation, to be taken over whole or not at all.
template <class Results> struct SizingRun : LoopTemperatures {
    bool completed = false;      // else refused or cancelled: the notices say why
    std::vector<Notice> notices; // in the order to be shown
    Results results;
    HybridShare share;
};

// The loads, heat pumps and flow of the design day, with which every sizing begins. False without anything to size for.
template <class Results, class Document>
bool startSizing(SizingRun<Results> &run, const Document &document, const HybridShare &share, double coolingRange,
                 bool residential)
{
    run.inletTemp = document.inletTemp;
    run.share = share;
    if (!sumDesignDay(run.results, document, residential, run.notices))
        return false;
    if constexpr (std::derived_from<Document, PipeInputs>) {
        if (!checkPipe(document, run.notices))
            return false;
    }
    run.outletTemp = balanceDesignDay(run.results, document, share, coolingRange);
    run.results.seasonalCOP = run.results.pumpCOP;
    return true;
}

// Of several runs, each notice once.
inline void addOnce(std::vector<Notice> &notices, const std::vector<Notice> &more)
{
    for (const Notice &notice : more) {
        if (std::ranges::find(notices, notice) == notices.end())
            notices.push_back(notice);
    }
}

// Ends an iteration of lengths: a side that found none has 0. When that means more than that the other side governs,
// the user hears why, and the side has failed.
template <class Results>
void judgeLengths(SizingRun<Results> &run, Sides<double> &lengths, const Sides<double> &groundTemperature,
                  const Sides<bool> &invalid, const Sides<bool> &converged, const Notice &notConverged)
{
    Results &results = run.results;
    for (const int side : {cooling, heating}) {
        if (!invalid[side] && converged[side])
            continue;
        lengths[side] = results.temperaturePenalty[side] = 0;
        const double fluid = (run.inletTemp[side] + run.outletTemp[side]) / 2, ground = groundTemperature[side];
        if (results.peakLoad[side] == 0 || (side == cooling ? fluid > ground : fluid < ground))
            continue;
        results.failed[side] = true;
        const Text reason = side == cooling ? Text::CoolingFluidNotWarmer : Text::HeatingFluidNotColder;
        run.notices.push_back({reason, {}, Notice::Warning, {}, {fluid, ground}});
    }
    const bool noneFound = invalid[cooling] && invalid[heating], settled = converged[cooling] && converged[heating];
    if (noneFound ? results.complete() : !settled) {
        results.failed = {lengths[cooling] == 0, lengths[heating] == 0};
        run.notices.push_back(notConverged);
    }
    results.heatCoolIndex = longerSide(lengths);
}

// Puts a completed run into the document; any other run changes nothing.
template <class Document, class Results> bool takeSizing(Document &document, SizingRun<Results> &run)
{
    if (!run.completed)
        return false;
    document.replaceResults(std::move(run.results));
    document.inletTemp = run.inletTemp;
    document.outletTemp = run.outletTemp;
    if constexpr (std::derived_from<Document, TowerAndBoiler>) {
        document.hybridPercent = run.share.hybridPercent;
        document.tower.propose(document.results);
    }
    return true;
}

// How the entering temperatures of a fixed field develop over the prediction time; without steps when that is shorter
// than a year, the user cancelled or a year's temperatures can't be found.
struct DesignDayCurve {
    std::vector<TimeStep> timeSteps;
    std::vector<Notice> notices;
};

// Sizing is a kind's own: its run, setYears(years) and solveTemperatures(start, pumps).
template <class Sizing>
DesignDayCurve designDayCurve(Sizing &sizing, double numberOfYears, PumpRating &pumps, RunControl &control)
{
    DesignDayCurve curve;
    const int years = toInt16(numberOfYears);
    if (sizing.ready && years > 0) {
        const DesignDay start = sizing.run.results;
        curve.timeSteps = yearlyCurve(years, [&](int year) -> std::optional<Sides<double>> {
            if (!control.proceed(double(year - 1) / years))
                return {};
            static_cast<DesignDay &>(sizing.run.results) = start;
            sizing.setYears(year);
            sizing.solveTemperatures(mildFixedLengthStart, pumps);
            if (!sizing.run.results.complete())
                return {};
            return sizing.run.inletTemp;
        });
    }
    addOnce(curve.notices, sizing.run.notices);
    return curve;
}
