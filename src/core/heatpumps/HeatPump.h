#pragma once

#include "core/base/Clock.h"
#include "core/base/Units.h"

#include <QString>
#include <optional>
#include <vector>

enum PumpType { waterToAir, waterToWater };
enum RatingLevel { coldestRating, middleRating, warmestRating }; // the water temperatures at which a side is rated
enum RatedFlow { firstFlow, secondFlow };
enum RatedValue { ratedCapacity, ratedPower };

// The structures below describe the heat pumps of the catalogue. They have the same values as the files of the series,
// in English units.

struct PumpManufacturerInfo {
    QString mfgName, addressLine1, addressLine2, country, phone;
    bool operator==(const PumpManufacturerInfo &) const = default;
};

struct PumpSeriesInfo {
    QString seriesName, FileName; // the file's name has neither a folder nor an ending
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
    double temperature = 0; // of the water from the ground, °F
    std::array<RatingFlow, 3> flowRate;
    bool operator==(const RatingRow &) const = default;
};

// A row of the corrections for the building's side: at this temperature or flow, capacity and power are multiplied by
// these factors.
struct CorrectionRow {
    Sides<double> point{}; // °F, or percent of the nominal flow; 0 in an empty row
    Sides<double> capacityCorrection{1, 1}, wattsCorrection{1, 1};
    bool operator==(const CorrectionRow &) const = default;
};

using CorrectionRows = std::array<CorrectionRow, 5>;

// The coefficients of the polynomials that describe a heat pump. The constant term comes first.
struct coefficients {
    // Capacity and power of one unit, as functions of the entering water temperature.
    std::array<Sides<double>, 3> capacity{}, watts{};
    // Factors for the temperature on the building's side.
    std::array<Sides<double>, 4> capacityCorrection{{{1, 1}}}, wattsCorrection{{{1, 1}}};
    // Factors for the flow on the building's side, in percent of the nominal flow.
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
    double nominalFlow = 0; // on the building's side: air in cfm, or water in gpm
    // The factor by which capacity and power change from the first rating flow to the second. Index: RatedValue.
    std::array<Sides<double>, 2> flowCf{{{1, 1}, {1, 1}}};
    // Two flows in gpm with their pressure drops in feet of head: the recommended flow, then the minimum flow.
    std::array<double, 2> recommendedFlow{}, recommendedPressureDrop{};
    std::array<RatingRow, 6> ewt; // the first three rows are for heating, the others for cooling, see rating()
    CorrectionRows eat, elf;      // corrections for the temperature and for the flow on the building's side
    ::coefficients coefficients;
    PumpManufacturerInfo mfgInfo;
    PumpSeriesInfo seriesInfo;

    RatingRow &rating(int side, int level) { return ewt[side == cooling ? 3 + level : level]; }
    const RatingRow &rating(int side, int level) const { return ewt[side == cooling ? 3 + level : level]; }
    // Returns the coldest and the warmest water temperature at which the side has a capacity. Returns nothing if the
    // side has no capacity at all.
    std::optional<std::pair<double, double>> ratedTemperatureRange(int side) const;
    // Return one of the rating flows in gpm, which are the same for both sides and all temperatures.
    double &ratingFlow(int flow) { return rating(cooling, coldestRating).flowRate[flow].flowRate; }
    double ratingFlow(int flow) const { return rating(cooling, coldestRating).flowRate[flow].flowRate; }
    bool operator==(const pump &) const = default;
};

// Returns a pump without ratings. It has the usual temperatures and flows at which a pump is rated and corrected.
pump NewPump(int pumpType);

// Call this after a change of the pump's type. The two types are corrected at different temperatures on the building's
// side. Temperatures that the user didn't change become the usual ones of the new type.
void updateLoadTemperatures(pump &, int formerType);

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
