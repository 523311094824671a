#include "core/design/LoadsTransfer.h"

#include <functional>
#include <gtest/gtest.h>

TEST(LoadsTransfer, TellsWhetherResultsStillBelongToTheLoads)
{
    const struct {
        const char *name;
        std::function<void(LoadsHost &)> change;
        bool forSimulations, forTheDesignDay;
    } rows[] = {
        {"nothing", [](auto &) {}, false, false},
        {"a gain", [](auto &loads) { loads.ZoneList[0].gains[3][1] = 5; }, true, true},
        {"a rating", [](auto &loads) { loads.ZoneList[0].pump.watts[0] = 2; }, true, true},
        {"another zone", [](auto &loads) { loads.ZoneList.emplace_back(); }, true, true},
        {"the flow", [](auto &loads) { loads.flowRate = 2.5; }, true, true},
        {"a month", [](auto &loads) { loads.ZoneList[0].totalLoads[6][0] = 900; }, true, false},
        {"the model's name", [](auto &loads) { loads.ZoneList[0].pump.name = "Aldermoor 4"; }, true, false},
        {"the place in the list", [](auto &loads) { loads.ZoneList[0].name = "Zone 7"; }, false, false},
    };
    for (const auto &row : rows) {
        for (const bool everyValue : {true, false}) {
            LoadsHost loads;
            loads.ZoneList.emplace_back();
            DesignDocument design;
            takeLoads(design, loads, everyValue);
            row.change(loads);
            EXPECT_EQ(takeLoads(design, loads, everyValue), everyValue ? row.forSimulations : row.forTheDesignDay)
                << row.name;
            EXPECT_EQ(design.ZoneList[0].totalLoads, loads.ZoneList[0].totalLoads) << row.name;
        }
    }
}
