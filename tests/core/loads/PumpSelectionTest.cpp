#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/loads/PumpSelection.h"
#include "core/loads/ZoneTotals.h"

#include <gtest/gtest.h>

class PumpSelection : public testing::Test
{
protected:
    PumpSelection()
    {
        setProgramFolder(DATA);
        modResource::setTextSource([](Text id) {
            return id == Text::Zone ? "Zone" : id == Text::PumpNotInList ? "pump not found" : "?";
        });
        Catalogue catalogue;
        readPumpList(catalogue);
        shelf.emplace(catalogue);
        host.ZoneList.resize(1);
        host.ZoneList[0].gains[1][0] = 30;
        host.ZoneList[0].gains[0][1] = 20;
    }
    ~PumpSelection() override
    {
        setProgramFolder({});
        modResource::setTextSource({});
    }

    const std::vector<pump> &series(const char *maker, const char *name) { return *shelf->pumps(maker, name); }
    Zone &zone() { return host.ZoneList[0]; }

    std::optional<SeriesShelf> shelf;
    LoadsHost host;
};

static std::string values(const MiniPump &pump)
{
    const auto row = [&](auto &sides, int decimals) {
        return QString::number(sides[0], 'f', decimals) + "/" + QString::number(sides[1], 'f', decimals) + " ";
    };
    return (QString("%1 %2x ").arg(pump.name).arg(pump.number) + row(pump.capacity, 1) + row(pump.watts, 2)
            + row(pump.efficiency, 2) + row(pump.flowRate, 1) + row(pump.plf, 2) + row(pump.elf, 0))
        .trimmed()
        .toStdString();
}

TEST_F(PumpSelection, ratesASampleZone)
{
    const pump &unit = series("Aldermoor", "Air 2-6")[2];
    SetPumpValues(zone(), unit, 1, host, {designLoadTemp(host, 0), {}}, Ending::GoverningSide);
    EXPECT_EQ(values(zone().pump), "AS036 1x 35.4/28.2 2.52/2.33 4.11/3.54 7.5/5.0 0.85/0.71 1200/1200");
    ASSERT_TRUE(autoSelectPump(zone(), series("Aldermoor", "Air 2-6"), host));
    EXPECT_EQ(values(zone().pump), "AS036 1x 35.4/28.2 2.52/2.33 4.11/3.54 7.5/5.0 0.85/0.71 1200/1200");
    EXPECT_EQ(zone().pump.mfgName, "Aldermoor");
    EXPECT_EQ(zone().pump.customPump, 0);
}

// Cooling and heating capacity, whatever the temperature.
static pump unitOf(double cooling, double heating = 1)
{
    pump unit = NewPump(0);
    unit.coefficients.capacity[0] = {cooling, heating};
    return unit;
}

TEST_F(PumpSelection, takesTheFewestUnitsWithTheLeastSurplus)
{
    pump flowSensitive = unitOf(12);
    flowSensitive.flowCf[0][0] = 1.1;
    flowSensitive.ewt[3].flowRate[0].flowRate = 3;
    flowSensitive.ewt[3].flowRate[1].flowRate = 4;
    const struct {
        const char *what;
        std::vector<pump> pumps;
        Sides<double> peaks;
        std::optional<Choice> choice;
    } cases[] = {
        {"one side", {unitOf(10), unitOf(14)}, {25, 0}, Choice{1, 2}},
        {"too little at the load's flow", {flowSensitive}, {11.8, 0}, Choice{0, 1}},
        {"larger on one side", {unitOf(15, 20), unitOf(13, 22)}, {10, 10}, Choice{0, 1}},
        {"the later of equals", {unitOf(15, 20), unitOf(15, 20)}, {10, 10}, Choice{1, 1}},
        {"a side without load plays no part", {unitOf(15, 0), unitOf(14, -5)}, {10, 0}, Choice{1, 1}},
        {"no load", {unitOf(10)}, {0, 0}, {}},
        {"more than a hundred units", {unitOf(10)}, {1001, 0}, {}},
        {"no pumps", {}, {10, 10}, {}},
    };
    for (const auto &example : cases) {
        SCOPED_TRACE(example.what);
        zone().gains = {};
        zone().gains[2] = example.peaks;
        EXPECT_EQ(AutoFindBestPump(example.pumps, zone(), host, {67, 70}), example.choice);
    }
    EXPECT_NEAR(capacitySurplus(flowSensitive, 1, 0, 11, 90, 3, 67), 0.7, 1e-12);
}

TEST_F(PumpSelection, updatesPumpsAfterAChangeOfTheDesignConditions)
{
    const pump &unit = series("Aldermoor", "Air 2-6")[2];
    SetPumpValues(zone(), unit, 1, host, {{66, 71}, {1100, 1000}}, Ending::EachSide);
    host.ZoneList.resize(4, zone());
    host.ZoneList[1].pump.customPump = 1;
    host.ZoneList[2].pump.seriesName = "Gone";
    host.ZoneList[3].pump.name = "Gone";
    host.ZoneList[2].name = "Zone 3";
    host.ZoneList[3].name = "Zone 5";
    const std::vector<Zone> before = host.ZoneList;
    host.inletTemp = {125, 25};

    std::vector<Zone> zones = before;
    EXPECT_EQ(updatePumps(zones, *shelf, host, Ending::GoverningSide),
              (QStringList{"Zone 3 pump not found", "Zone 5 pump not found"}));
    EXPECT_EQ(zones[0].pump.name, "AS036");
    EXPECT_LT(zones[0].pump.capacity[0], before[0].pump.capacity[0]);
    EXPECT_EQ(zones[0].pump.elt, (Sides<double>{66, 71}));
    EXPECT_EQ(zones[0].pump.elf, (Sides<double>{1100, 1000}));
    for (int untouched : {1, 2, 3})
        EXPECT_EQ(zones[untouched], before[untouched]);

    zones = before;
    EXPECT_EQ(updatePumps(zones, *shelf, host, Ending::EachSide), QStringList{"Zone 3 pump not found"});
    EXPECT_EQ(zones[0].pump.name, "AS042"); // the former model has become too small
    EXPECT_EQ(zones[0].pump.elt, (Sides<double>{66, 71}));
    EXPECT_EQ(zones[0].pump.elf, (Sides<double>{1400, 1400}));
    EXPECT_EQ(zones[3].pump.name, "AS042");
    EXPECT_EQ(zones[1], before[1]);
}

TEST_F(PumpSelection, sumsUpTheZones)
{
    EXPECT_EQ(zoneTotals({}, 0).heatPumpCOP, 0);
    Zone first, second, withoutPump;
    first.gains = {{{10, 0}, {30, 0}, {30, 0}, {5, 0}}};
    first.pump.capacity[0] = 40;
    first.pump.watts[0] = 4;
    second.gains = {{{0, 0}, {10, 0}, {10, 0}, {0, 0}}};
    second.pump.capacity[0] = 5;
    second.pump.watts[0] = 1;
    withoutPump.gains[3][0] = 3;
    const ZoneTotals totals = zoneTotals({first, second, withoutPump}, 0);
    EXPECT_EQ(totals.peakLoadPeriod, 1);
    EXPECT_EQ(totals.peakLoad, 40);
    EXPECT_EQ(totals.totalCapacity, 45);
    EXPECT_EQ(totals.peakDemand, 4 * 0.75 + 1 * 2);
    EXPECT_NEAR(totals.heatPumpCOP, 45 / 3.412 / 5, 1e-12);
}
