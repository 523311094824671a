#pragma once

#include "core/base/Clock.h"
#include "core/base/Units.h"

#include <QString>
#include <optional>
#include <vector>

enum PumpType { waterToAir, waterToWater };
enum RatingLevel { coldestRating, middleRating, warmestRating }; // a side's three entering water temperatures
enum RatedFlow { firstFlow, secondFlow };
enum RatedValue { ratedCapacity, ratedPower };

// One heat pump of the catalogue, as its series file holds it. English units.

struct PumpManufacturerInfo {
    QString mfgName, addressLine1, addressLine2, country, phone;
    bool operator==(const PumpManufacturerInfo &) const = default;
};

struct PumpSeriesInfo {
    QString seriesName, FileName; // FileName: the series file without its extension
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
    double temperature = 0; // entering source water, °F
    std::array<RatingFlow, 3> flowRate;
    bool operator==(const RatingRow &) const = default;
};

struct CorrectionRow {
    Sides<double> point{};                                    // °F or percent of the nominal flow; 0 is an empty row
    Sides<double> capacityCorrection{1, 1}, wattsCorrection{1, 1};
    bool operator==(const CorrectionRow &) const = default;
};

using CorrectionRows = std::array<CorrectionRow, 5>;

struct coefficients { // constant term first
    std::array<Sides<double>, 3> capacity{}, watts{}; // of the entering water temperature
    // of the entering load temperature
    std::array<Sides<double>, 4> capacityCorrection{{{1, 1}}}, wattsCorrection{{{1, 1}}};
    // of the load flow in percent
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
    double nominalFlow = 0;                                      // load side: cfm (air) or gpm (water)
    std::array<Sides<double>, 2> flowCf{{{1, 1}, {1, 1}}};       // by RatedValue: second flow over first
    std::array<double, 2> recommendedFlow{}, recommendedPressureDrop{}; // gpm, ft of head; 0 recommended, 1 minimum
    std::array<RatingRow, 6> ewt;                                // 0 to 2 heating, 3 to 5 cooling, each ascending
    CorrectionRows eat, elf;                                     // load temperature, load flow
    ::coefficients coefficients;
    PumpManufacturerInfo mfgInfo;
    PumpSeriesInfo seriesInfo;

    RatingRow &rating(int side, int level) { return ewt[side == cooling ? 3 + level : level]; }
    const RatingRow &rating(int side, int level) const { return ewt[side == cooling ? 3 + level : level]; }
    // The coldest and the warmest with a capacity, in whatever order they were typed; nothing without any.
    std::optional<std::pair<double, double>> ratedTemperatures(int side) const;
    double &ratingFlow(int flow) { return rating(cooling, coldestRating).flowRate[flow].flowRate; } // of both sides
    double ratingFlow(int flow) const { return rating(cooling, coldestRating).flowRate[flow].flowRate; }
    bool operator==(const pump &) const = default;
};

// An empty pump with the usual rating and correction points.
pump NewPump(int pumpType);

// The pump has become one of another type: load temperatures that are still a new pump's are those of the new type.
void renewLoadTemperatures(pump &, int formerType);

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
