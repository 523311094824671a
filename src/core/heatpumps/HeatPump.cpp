#include "HeatPump.h"

#include <algorithm>

std::optional<std::pair<double, double>> pump::ratedTemperatureRange(int side) const
{
    std::optional<std::pair<double, double>> range;
    for (const RatingLevel level : ratingLevels) {
        const RatingRow &row = rating(side, level);
        if (row.flowRate[firstFlow].mode[side].capacity == 0)
            continue;
        const auto [coldest, warmest] = range.value_or(std::pair(row.temperature, row.temperature));
        range = {std::min(coldest, row.temperature), std::max(warmest, row.temperature)};
    }
    return range;
}

pump NewPump(int pumpType)
{
    // The water from the ground, in °F: three temperatures for heating, then three for cooling.
    static constexpr double sourceTemperature[6] = {35, 50, 70, 75, 85, 95};
    // The air or water in the building, in °F: each pair has a temperature for cooling and one for heating.
    static constexpr double airTemperature[5][2] = {{61, 60}, {64, 65}, {67, 70}, {70, 75}, {73, 80}};
    static constexpr double waterTemperature[5][2] = {{50, 90}, {53, 100}, {55, 110}, {57, 115}, {60, 120}};
    const auto &loadTemperature = pumpType == waterToAir ? airTemperature : waterTemperature;

    pump made;
    made.pumpType = pumpType;
    for (int row = 0; row < 6; ++row)
        made.ewt[row].temperature = sourceTemperature[row];
    for (int row = 0; row < 5; ++row) {
        const double percentOfNominalFlow = 80 + 10 * row;
        for (int side : {cooling, heating}) {
            made.eat[row].point[side] = loadTemperature[row][side]; // corrections for the temperature in the building
            made.elf[row].point[side] = percentOfNominalFlow;       // corrections for the flow there
        }
    }
    return made;
}

void replaceDefaultLoadTemperatures(pump &unit, int formerType)
{
    const pump former = NewPump(formerType), made = NewPump(unit.pumpType);
    for (size_t row = 0; row < unit.eat.size(); ++row) {
        for (const int side : {cooling, heating}) {
            if (unit.eat[row].point[side] == former.eat[row].point[side])
                unit.eat[row].point[side] = made.eat[row].point[side];
        }
    }
}
