#pragma once

#include "FixedLength.h"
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
template <class Results>
bool startSizing(SizingRun<Results> &run, const DesignDocument &document, const HybridShare &share, double coolingRange,
                 bool residential)
{
    run.inletTemp = document.inletTemp;
    run.share = share;
    if (!sumDesignDay(run.results, document, residential, run.notices))
        return false;
    run.outletTemp = balanceDesignDay(run.results, document, share, coolingRange);
    run.results.minCondenserCapacity = run.results.condenserCapacity;
    run.results.seasonalCOP = run.results.pumpCOP;
    return true;
}

// Puts a completed run into the document; any other run changes nothing.
template <class Document, class Results> bool takeSizing(Document &document, SizingRun<Results> &run)
{
    if (!run.completed)
        return false;
    document.results = std::move(run.results);
    document.inletTemp = run.inletTemp;
    document.outletTemp = run.outletTemp;
    if constexpr (std::derived_from<Document, HybridShare>)
        document.hybridPercent = run.share.hybridPercent;
    return true;
}

// How the entering temperatures of a fixed field develop over the prediction time; without steps when that is shorter
// than a year or the user cancelled.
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
            return sizing.run.inletTemp;
        });
    }
    for (const Notice &notice : sizing.run.notices)
        if (std::ranges::find(curve.notices, notice) == curve.notices.end())
            curve.notices.push_back(notice);
    return curve;
}
