#include "Tour.h"

#include "core/design/borehole/BoreholeDocument.h"
#include "ui/graphs/frmCompareResults.h"
#include "ui/graphs/GraphOptions.h"
#include "ui/graphs/frmEcGraph3DForm.h"
#include "ui/graphs/frmEcGraph2D.h"

#include <cmath>
#include <numbers>

static std::vector<TimeStep> swing(int steps, int year)
{
    std::vector<TimeStep> made;
    for (int i = 1; i <= steps; ++i) {
        const double season = std::sin((i - year / 6.0) * 2 * std::numbers::pi / year), day = i % 24 < 12 && year > 12 ? 3 : 0;
        const double wall = 62 + 0.4 * i / year + 7 * season, power = 900 + 700 * std::abs(season);
        made.push_back({i, -9 * season, {season > 0 ? power : 0, season < 0 ? power : 0}, wall, wall + 3 * season, wall + 9 * season + day,
                        wall + 5 * season + day, wall - 5 + 6 * season, wall + 6 + 14 * season + day});
    }
    return made;
}

TEST_F(Tour, Graphs)
{
    for (const Units units : {Units::English, Units::Metric}) {
        const QString metric = units == Units::Metric ? " metric" : "";
        auto *months = new frmEcGraph2D(korvane, {swing(120, 12), false, units, "MonthlyData_05-14-2025_10_42_07.txt", "Borehole Design Project - Library Annex"});
        korvane.show(months);
        for (const int series : {2, 6, 7})
            click(*months, QString("GRGraphCheck(%1)").arg(series));
        see(*months, "frmEcGraph2D monthly" + metric);
        auto *hours = new frmEcGraph2D(korvane, {swing(87600, 8760), true, units, "HourlyData_05-14-2025_10_43_55.txt", "Borehole Design Project - Library Annex"});
        korvane.show(hours);
        for (const int series : {0, 1, 2, 3, 4, 6, 7})
            click(*hours, QString("GRGraphCheck(%1)").arg(series));
        see(*hours, "frmEcGraph2D hourly" + metric);

        BoreholeDocument document;
        document.patternRows = {6, 5};
        document.numberOfBoreholes = 30;
        korvane.show(new frmEcGraph3DForm(korvane, document, units));
        see(*korvane.active(), "frmEcGraph3DForm" + metric);

        SavedResults sized;
        sized.savedInletTemp = {90, 41.5};
        sized.savedOutletTemp = {99.7, 35.9};
        sized.savedSoilTempChange = {-2.3, 0.6};
        sized.savedTotalCapacity = {508.4, 411.7};
        sized.savedPeakLoad = {476.2, 388};
        sized.savedPeakDemand = {36.4, 29.8};
        sized.savedPumpCOP = {4.6, 4.1};
        sized.savedSystemCOP = {4.1, 3.8};
        sized.savedFlowRate = {119.1, 97};
        sized.savedTotalLength = {8940.3, 7215.8};
        sized.savedBoreLength = {298, 240.5};
        sized.savedNumOfBoreholes = 30;
        SavedResults simulated = sized;
        simulated.savedEnergyUsed = {41230, 28760};
        frmCompareResults::compare(korvane, "Borehole Design Project - Library Annex", {sized, {}, simulated}, units);
        EXPECT_EQ(korvane.active()->objectName(), "frmCompareResults"); // the second time it comes forward
        see(*korvane.active(), "frmCompareResults" + metric);
    }
    dialog("frmGraph2DSelectOptions", [] { Graph2DOptions(); });
    dialog("frmGraph2DPrintOptions", [] { Graph2DPrintOptions(); });
}
