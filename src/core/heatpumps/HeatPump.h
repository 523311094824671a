#pragma once

#include "core/base/Clock.h"
#include "core/base/Units.h"

#include <QString>
#include <optional>
#include <vector>

enum PumpType { waterToAir, waterToWater };
// The three water temperatures at which a heat pump is rated. Cooling and heating have their own three.
enum RatingLevel { coldestRating, middleRating, warmestRating };
enum RatedFlow { firstFlow, secondFlow };
enum RatedValue { ratedCapacity, ratedPower };

// The structures below describe the heat pumps of the catalogue. They have the same values as the files of the
// catalogue, in English units.

struct PumpManufacturerInfo {
    QString mfgName, addressLine1, addressLine2, country, phone;
    bool operator==(const PumpManufacturerInfo &) const = default;
};

struct PumpSeriesInfo {
    QString seriesName, FileName; // FileName: without folder and ending
    QDate currentDate = now().date();
    bool operator==(const PumpSeriesInfo &) const = default;
};

inline constexpr std::array ratingLevels{coldestRating, middleRating, warmestRating};

struct HeatMode {
    double capacity = 0, watts = 0; // kBtu/h, kW
    bool operator==(const HeatMode &) const = default;
};

struct RatingFlow {
    double flowRate = 0; // gpm
    Sides<HeatMode> mode;
    bool operator==(const RatingFlow &) const = default;
};

struct RatingRow {
    double temperature = 0; // temperature of the water from the ground, °F
    std::array<RatingFlow, 3> flowRate; // by RatedFlow; files have a third flow, but calculations don't use it
    bool operator==(const RatingRow &) const = default;
};

// A correction for the conditions on the building's side. At the temperature or flow `point`, capacity and power are
// multiplied by these factors.
struct CorrectionRow {
    Sides<double> point{}; // temperature in °F, or flow in percent of the nominal flow; 0 in an empty row
    Sides<double> capacityCorrection{1, 1}, wattsCorrection{1, 1};
    bool operator==(const CorrectionRow &) const = default;
};

using CorrectionRows = std::array<CorrectionRow, 5>;

// The coefficients of the polynomials that describe a heat pump. The constant term comes first.
struct coefficients {
    // Capacity and power of one unit, by the temperature of the entering water.
    std::array<Sides<double>, 3> capacity{}, watts{};
    // Factors that correct capacity and power for the temperature on the building's side.
    std::array<Sides<double>, 4> capacityCorrection{{{1, 1}}}, wattsCorrection{{{1, 1}}};
    // Factors that correct capacity and power for the flow on the building's side, in percent of the nominal flow.
    std::array<Sides<double>, 4> capacityFlowCorrection{{{1, 1}}}, wattsFlowCorrection{{{1, 1}}};
    bool operator==(const coefficients &) const = default;
};

template <size_t Terms> double curve(const std::array<Sides<double>, Terms> &coefficients, int side, double x)
{
    double value = 0;
    for (size_t i = Terms; i-- > 0;)
        value = value * x + coefficients[i][side];
    return value;
}

struct pump {
    QString name;
    int pumpType = waterToAir;
    double nominalFlow = 0; // nominal flow on the building's side: air in cfm, or water in gpm
    // The factors by which capacity and power change from the first rating flow to the second. The index is a
    // RatedValue.
    std::array<Sides<double>, 2> flowCf{{{1, 1}, {1, 1}}};
    // The flows that the maker recommends in gpm, with their pressure drops in feet of head. First the recommended
    // flow, then the minimum flow.
    std::array<double, 2> recommendedFlow{}, recommendedPressureDrop{};

    // The ratings: the first three rows are for heating, the others for cooling. Use rating() to find a row.
    std::array<RatingRow, 6> ewt;

    // The corrections on the building's side: `eat` for the temperature, `elf` for the flow.
    CorrectionRows eat, elf;

    ::coefficients coefficients;
    // The series from which the pump was read, as it was at that time. Empty for a new pump.
    PumpManufacturerInfo mfgInfo;
    PumpSeriesInfo seriesInfo;

    RatingRow &rating(int side, int level) { return ewt[side == cooling ? 3 + level : level]; }
    const RatingRow &rating(int side, int level) const { return ewt[side == cooling ? 3 + level : level]; }
    // Returns the coldest and the warmest water temperature for which the pump has a capacity on this side. Returns
    // nothing if it has no capacity there at all.
    std::optional<std::pair<double, double>> ratedTemperatureRange(int side) const;
    // Returns the first or second water flow at which the pump is rated, in gpm. All ratings share these two flows.
    double &ratingFlow(int flow) { return rating(cooling, coldestRating).flowRate[flow].flowRate; }
    double ratingFlow(int flow) const { return rating(cooling, coldestRating).flowRate[flow].flowRate; }
    bool operator==(const pump &) const = default;
};

// Returns a new pump without ratings. Its rows already have the usual temperatures and flows for ratings and
// corrections.
pump NewPump(int pumpType);

// Call this after a change of the pump's type, because the temperatures on the building's side have other usual values
// for each type. Temperatures that still have the usual values of `formerType` get those of the new type.
void replaceDefaultLoadTemperatures(pump &, int formerType);

struct CatalogueManufacturer {
    PumpManufacturerInfo mfgInfo;
    std::vector<PumpSeriesInfo> seriesInfo;
    bool operator==(const CatalogueManufacturer &) const = default;
};

using Catalogue = std::vector<CatalogueManufacturer>;

struct SeriesPlace {
    int maker = 0, series = 0;
    bool operator==(const SeriesPlace &) const = default;
};
