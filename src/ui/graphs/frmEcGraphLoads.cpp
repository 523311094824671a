#include "frmEcGraphLoads.h"

#include "core/base/Texts.h"
#include "core/loads/Zone.h"
#include "ui/base/CommandRow.h"
#include "ui/base/Style.h"

#include <QToolButton>

using modResource::GetResString;

namespace {

enum Axis { Totals, Peaks };

struct LoadSeries {
    Text name;
    Axis axis;
    int side;
    QColor colour;
};

// The curves, in the order of their check boxes.
const LoadSeries loadSeries[]{
    {Text::TotalCoolingLoads, Totals, cooling, colours::side[cooling]},
    {Text::TotalHeatingLoads, Totals, heating, "#FF0000"},
    {Text::PeakCoolingLoads, Peaks, cooling, "#008000"},
    {Text::PeakHeatingLoads, Peaks, heating, "#800080"},
};

// Returns the curves with the total and the peak load of each month.
ChartData CreateGraph(const MonthlyLoads &loads, Units units)
{
    ChartData data;
    data.title = GetResString(Text::MonthlyLoads);
    data.x = {GetResString(Text::Time) + ' ' + GetResString(Text::InMonths), 0, 13};
    for (int month = 1; month <= 12; ++month)
        data.x.marks[month] = QString::number(month);
    data.y = {{textFor(units, Text::TotalLoadsAxisMetric, Text::TotalLoadsAxisEnglish)},
              {textFor(units, Text::PeakLoadsAxisMetric, Text::PeakLoadsAxisEnglish)}};
    // Totals are stored in kBtu and shown in thousands of kWh or kBtu. Peaks are stored in Btu/h and shown in kW or
    // kBtu/h. So both are divided by the same number.
    const double storedPerShown = units == Units::Metric ? 1000 * BtuPerWh : 1000;
    for (const auto &[name, axis, side, colour] : loadSeries) {
        ChartSeries series{.name = GetResString(name), .pen = QPen(colour, 2), .yAxis = axis};
        for (const Sides<double> &month : axis == Totals ? loads.totalLoads : loads.peakLoads) {
            series.x.push_back(double(series.x.size() + 1));
            series.y.push_back(month[side] / storedPerShown);
        }
        data.series.push_back(std::move(series));
    }
    return data;
}

}

frmEcGraphLoads::frmEcGraphLoads(Shell &shell, const MonthlyLoads &loads, Units units)
    : GraphWindow(shell, "frmEcGraphLoads", Text::MonthlyLoadsProfiles, "ecGraphLoads")
{
    commands().add({printCommand("TCPrintCommand"), saveCommand("TCSaveCommand", "Graph Images/LoadsGraph01.bmp")});
    for (const LoadSeries &series : loadSeries)
        addViewCheckBox(series.name, series.colour)->setChecked(true); // the chart shows all series at first
    addTitleAndLegendOptions();
    chart->setData(CreateGraph(loads, units));
}

void frmEcGraphLoads::showChosenViews()
{
    for (int series = 0; series < views.size(); ++series)
        chart->showSeries(series, shows(series));
}
