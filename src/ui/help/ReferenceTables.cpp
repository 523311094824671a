/*
 * Builds the reference tables of the help pages as HTML. The functions take values from the
 * program's data and calculations, let a Quantity convert and format them for the wanted units,
 * and pass the finished texts to HtmlTable row by row. Tables of fluids and pipes also get
 * headings with an id, so that links can jump to them. The conversions and the fuel emissions take
 * no units, because they show both systems side by side.
 */
#include "ReferenceTables.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Words.h"
#include "core/calc/Antifreeze.h"
#include "core/calc/GroundResponse.h"
#include "core/calc/PipeSizes.h"
#include "core/conductivity/TestQuantities.h"
#include "core/design/DesignQuantities.h"
#include "core/design/SoilTypes.h"
#include "core/design/TimeStepFile.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "core/finance/FinanceQuantities.h"
#include "core/finance/Fuels.h"
#include "core/loads/LoadsQuantities.h"
#include "core/piping/PipingQuantities.h"

#include <QLocale>
#include <numbers>

using modResource::GetResString;
using namespace modPipeDiameterList;

namespace {

// Aligns the first column at the right as well, for tables that begin with a number.
constexpr int noTextColumns = 0;

// An HTML table. The first `textColumns` columns contain words and are aligned at the left. The others contain numbers
// and are aligned at the right.
class HtmlTable
{
public:
    explicit HtmlTable(const QStringList &heads, int textColumns = 1) : m_textColumns(textColumns)
    {
        // The heads become the first row, so they must be known before any other row. They follow
        // the same alignment as the cells below them.
        addRow("th", heads);
    }
    void row(const QStringList &cells) { addRow("td", cells); }
    QString html() const { return "<table>" + m_rows + "</table>"; }

private:
    void addRow(const QString &cellTag, const QStringList &cells)
    {
        m_rows += "<tr>";
        // The text is escaped before line breaks become <br>, because the other order would show
        // the tag as text. All three markers are filled in by one call of arg(), so a "%1" within
        // a cell stays as it is.
        for (int column = 0; column < cells.size(); ++column)
            m_rows += QString("<%1 align=\"%2\">%3</%1>")
                          .arg(cellTag, column < m_textColumns ? "left" : "right",
                               cells[column].toHtmlEscaped().replace('\n', "<br>"));
        m_rows += "</tr>\n";
    }

    int m_textColumns;
    QString m_rows;
};

// Returns the head of a column: a caption without its colon, and the unit on a second line.
QString columnHead(Text caption, const Quantity &quantity, Units units)
{
    return withoutColon(caption) + '\n' + quantity.unit(units);
}

QString titleWithAnchor(const QString &anchor, const QString &title)
{
    // Only the title is escaped. The anchor must be plain letters and digits, such as "pipe3".
    return "<h3 id=\"" + anchor + "\">" + title.toHtmlEscaped() + "</h3>";
}

// Returns the table of a fluid with one row for each freezing point.
QString fluidPropertiesHtml(int type, Units units)
{
    constexpr bool byWeight = true, byVolume = false;
    HtmlTable table({columnHead(Text::FreezingPoint, quantity::temperature, units), withoutColon(Text::PercentByWeight),
                     withoutColon(Text::PercentByVolume), columnHead(Text::Density, quantity::density, units),
                     columnHead(Text::SpecificHeat, quantity::specificHeat, units),
                     columnHead(Text::DynamicViscosity, quantity::viscosity, units)},
                    noTextColumns);
    for (const double freezePoint : listedFreezePoints) {
        const AntifreezeSolution solution = antifreezeSolution(type, freezePoint, byWeight).value();
        // Water has only one row. An antifreeze has none for a freezing point at which its solution is plain water.
        const bool hasRow = type == waterFluid ? freezePoint == solution.freezePoint : solution.percentAntifreeze > 0;
        if (!hasRow)
            continue;
        // The same freezing point is solved again to get the share by volume. Density, specific
        // heat and viscosity in the row come from the solution by weight.
        const double percentByVolume = antifreezeSolution(type, freezePoint, byVolume)->percentAntifreeze;
        table.row({quantity::temperature.text(freezePoint, units),
                   quantity::plain.text(solution.percentAntifreeze, units),
                   alwaysByWeight(type) ? "-" : quantity::plain.text(percentByVolume, units),
                   quantity::density.text(solution.fluidDensity, units),
                   quantity::specificHeat.text(solution.specificHeat, units),
                   quantity::viscosity.text(solution.fluidViscosity, units)});
    }
    return table.html();
}

QString pipeConductivityHtml(int type, Units units)
{
    // This is a copy, so the changed number format stays within this function.
    Quantity conductivity = quantity::conductivity;
    conductivity.english = conductivity.metric = "###0.000"; // because of values such as 0.225
    return "<p>" + withoutColon(Text::PipeThermalConductivity) + ": "
           + conductivity.text(GetPipeConductivity(type), units) + ' ' + conductivity.unit(units) + "</p>";
}

// Returns a table with the diameters and the volume of all sizes in which this type of pipe is made.
QString pipeSizesHtml(int type, Units units)
{
    // The volume of 100 ft of pipe in gallons, or of 100 m in litres.
    static constexpr Quantity volume{
        .factor = quantity::fluidVolume.factor / quantity::length.factor, .english = "0.00", .metric = "0.0"};
    HtmlTable table({withoutColon(Text::PresetPipeSize), columnHead(Text::OuterDiameter, quantity::diameter, units),
                     columnHead(Text::InnerDiameter, quantity::diameter, units),
                     columnHead(Text::Volume, quantity::fluidVolume, units) + " / 100 "
                         + quantity::length.unit(units)});
    for (int size = 0; size < sizeCount; ++size) {
        // Because sizes are skipped, the position of a row in the table isn't the index of its
        // size.
        if (!isMade(size, type))
            continue;
        const double outer = GetPipeDimension(pipeOutside, size, type); // in inches, as the inner diameter
        const double inner = GetPipeDimension(pipeInside, size, type);
        constexpr double cubicInchesPerGallon = 231;
        // The inner cross-section in square inches times 1200 inches of length gives cubic inches.
        // An inner diameter of 2 inches gives 3.1416 * 1200 / 231 = 16.3 gallons. On a metric
        // page, the factor 3.785 / 0.3048 makes this about 203 litres for each 100 m.
        const double gallonsPer100Feet = std::numbers::pi / 4 * inner * inner * 100 * 12 / cubicInchesPerGallon;
        table.row({GetResString(textList::pipeSizes[size]), quantity::diameter.text(outer, units),
                   quantity::diameter.text(inner, units), volume.text(gallonsPer100Feet, units)});
    }
    return table.html();
}

// Returns the yearly temperature swing at this depth, as a fraction of the swing at the surface.
double temperatureSwingLeft(double depth, double diffusivity)
{
    // At the surface, the temperature goes from -1 to 1 and back in a year. So the highest temperature at a depth is
    // the swing that is left there. The function calculates the temperature on the day that is given for cooling.
    double highest = 0;
    // The wave arrives later at greater depth, so the day of the peak differs with depth and soil.
    // Trying each day of the year finds it without a formula for the delay.
    for (double day = 1; day <= 365; ++day) {
        // With a mean of 0 and a swing of 1, the calculated temperature is already the fraction
        // that is returned. Only the first of the two days changes, and only the temperature for
        // cooling is read.
        const modCalculations::GroundWave wave{.meanTemperature = 0, .surfaceSwing = 1, .surfaceOffset = 0,
                                               .diffusivity = diffusivity, .days = {day, 1}};
        Sides<double> temperatures{};
        modCalculations::CalculateGroundTemperatureAtDepth(temperatures, depth, wave);
        highest = std::max(highest, temperatures[cooling]);
    }
    return highest;
}

// One row of the table of unit conversions. It refers to its quantity and doesn't copy it, so the
// quantity must live as long as the row.
struct Conversion {
    const char *of;
    const Quantity &quantity;
    // The names of the units. If they are null, quantity.unit() returns the names.
    const char *englishUnit = nullptr, *metricUnit = nullptr;
};

// The rows appear on the page in this order. Only quantities that convert by a plain factor belong
// here, because unitConversionsHtml() converts the value 1 and uses the reciprocal for the way
// back. A temperature in °F has an offset as well, so the table contains the temperature
// difference instead.
const Conversion conversions[]{
    {"Length, depth", quantity::length},
    {"Diameter", quantity::diameter},
    {"Spacing in a trench", quantity::inches},
    {"Area", quantity::fieldArea},
    {"Temperature difference", quantity::temperatureDifference, "°F", "K"},
    {"Load, capacity", quantity::capacity, "kBtu/hr", "kW"},
    {"Heat", quantity::monthTotal},
    {"Heat for each length of bore", quantity::heatPerLength, "Btu/(hr*ft)", "W/m"},
    {"Heater of a test", testQuantity::heatFlux},
    {"Power of a pump or fan", quantity::shaftPower},
    {"Flow of the loop", quantity::flow},
    {"Flow in piping", quantity::pipingFlow},
    {"Flow for each ton of load", quantity::flowPerTon},
    {"Air flow", quantity::airFlow},
    {"Velocity", quantity::velocity},
    {"Head", quantity::head},
    {"Pressure", testQuantity::fitPressure},
    {"Volume", quantity::fluidVolume},
    {"Density", quantity::density},
    {"Viscosity", quantity::viscosity},
    {"Specific heat", quantity::specificHeat},
    {"Thermal conductivity", quantity::conductivity},
    {"Thermal diffusivity", quantity::diffusivity},
    {"Thermal resistance", quantity::resistance},
    {"Cooling efficiency", quantity::COP[cooling], "EER", "COP"},
    {"Natural gas", quantity::therms},
    {"Solid fuel, CO2", quantity::shortTons, "ton", "tonne"},
    {"Emission rate", quantity::emissionRate},
    {"Water usage", quantity::waterUsage},
};

}

QString fluidTablesHtml(Units units)
{
    QString html;
    // The type is at once the number in the anchor, the index into fluidNames() and the fluid to
    // calculate, so these must keep the same order. The loop ends before fluidNamedByUser.
    for (int type = waterFluid; type < fluidNamedByUser; ++type)
        html += titleWithAnchor("fluid" + QString::number(type), fluidNames()[type]) + fluidPropertiesHtml(type, units);
    return html;
}

QString pipeTableLinksHtml()
{
    QStringList links;
    // The targets must equal the ids that pipeTablesHtml() writes, "pipe0" for type 0 and so on.
    // The name is filled in after the number, so a percent sign in it isn't taken for a marker.
    for (int type = 0; type < typeCount; ++type)
        links.append(QString("<a href=\"#pipe%1\">%2</a>").arg(type).arg(GetPipeTypeName(type).toHtmlEscaped()));
    return links.join(" &nbsp; ");
}

QString pipeTablesHtml(Units units)
{
    QString html;
    for (int type = 0; type < typeCount; ++type)
        html += titleWithAnchor("pipe" + QString::number(type), GetPipeTypeName(type))
                + pipeConductivityHtml(type, units) + pipeSizesHtml(type, units);
    return html;
}

QString boreholeResistancesHtml(Units units)
{
    QStringList heads{columnHead(Text::BoreholeDiameter, quantity::diameter, units),
                      columnHead(Text::GroutConductivity, quantity::conductivity, units)};
    // The columns follow the order of pipePlacements, and the loop that fills the cells below must
    // use the same order.
    for (const Text placement : textList::pipePlacements)
        heads.append(columnHead(placement, quantity::resistance, units));
    HtmlTable table(heads, noTextColumns);
    // One document serves all rows. What the loops don't set keeps the value of a new design, such
    // as the size and type of the pipe.
    BoreholeDocument bore;
    // These are stored values and not the numbers of the page. A metric page shows the same 15
    // boreholes, with diameters and conductivities converted.
    for (const double diameter : {4.0, 5.0, 6.0}) {
        for (const double grout : {0.4, 0.7, 1.0, 1.3, 1.6}) {
            bore.typedBoreholeDiameter = diameter;
            bore.groutConductivity = grout;
            QStringList cells{quantity::diameter.text(diameter, units), quantity::conductivity.text(grout, units)};
            for (size_t placement = 0; placement < textList::pipePlacements.size(); ++placement) {
                // The index is cast to the enumeration, so PipePlacement must count from 0 in the
                // order of the texts in pipePlacements.
                bore.pipePlacement = PipePlacement(placement);
                // Calculates boreholeResistance from the fields set above, so it has to run again
                // after each change and before the value is read.
                updatePipeAndBoreholeResistance(bore);
                cells.append(quantity::resistance.text(bore.boreholeResistance, units));
            }
            table.row(cells);
        }
    }
    // Names the pipe and the flow for which the table holds. The loops set only diameter, grout
    // and placement, so one line above the table is enough.
    const QStringList pipe{withoutColon(Text::SingleUTube) + ' ' + withoutColon(Text::UTube),
                           withoutColon(textList::pipeSizes[bore.pipeSizeIndex]), GetPipeTypeName(bore.pipeTypeIndex),
                           withoutColon(textList::flowTypes[bore.flowRegime])};
    return "<p>" + pipe.join(", ").toHtmlEscaped() + "</p>" + table.html();
}

QString soilPropertiesHtml(Units units)
{
    // Heat capacity by volume is density times specific heat, so its factor is the product of both
    // factors: 1 Btu/(ft^3*°F) is about 16.02 * 4.187 = 67.1 kJ/(m^3*K).
    static constexpr Quantity heatCapacity{
        .factor = quantity::density.factor * quantity::specificHeat.factor, .english = "0.0", .metric = "#,##0"};
    HtmlTable table({withoutColon(Text::SoilType), columnHead(Text::ThermalConductivity, quantity::conductivity, units),
                     columnHead(Text::ThermalDiffusivity, quantity::diffusivity, units),
                     units == Units::Metric ? "Heat Capacity\nkJ/(m^3*K)" : "Heat Capacity\nBtu/(ft^3*°F)"});
    constexpr double hoursPerDay = 24; // the conductivity is per hour, the diffusivity per day
    // Diffusivity is conductivity divided by heat capacity, so the capacity follows from the other
    // two columns. A conductivity of 1.0 and a diffusivity of 0.8 give 24 * 1.0 / 0.8 = 30
    // Btu/(ft^3*°F), or about 2,012 in metric units.
    for (const SoilType &soil : soilTypes)
        table.row({withoutColon(soil.name), quantity::conductivity.text(soil.soilConductivity, units),
                   quantity::diffusivity.text(soil.soilDiffusivity, units),
                   heatCapacity.text(hoursPerDay * soil.soilConductivity / soil.soilDiffusivity, units)});
    return table.html();
}

QString temperatureSwingByDepthHtml(Units units)
{
    // Each system has its own round depths, so the two pages don't show exactly the same places.
    // Both arrays need the same number of depths, because the two branches must have one type.
    const auto shownDepths = units == Units::Metric ? std::array{1, 2, 3, 5, 10} : std::array{3, 6, 10, 15, 30};
    QStringList heads{withoutColon(Text::SoilType)};
    for (const int depth : shownDepths)
        heads.append(QString::number(depth) + ' ' + quantity::length.unit(units));
    HtmlTable table(heads);
    for (const SoilType &soil : soilTypes) {
        QStringList cells{withoutColon(soil.name)};
        // The depth is in the page's unit and is converted to the stored unit before the
        // calculation, so 10 m is calculated as 32.8 ft. A remaining fraction of 0.35 is shown as
        // "35 %".
        for (const int depth : shownDepths)
            cells.append(
                formatNumber(100 * temperatureSwingLeft(quantity::length.stored(depth, units), soil.soilDiffusivity),
                             "0")
                + " %");
        table.row(cells);
    }
    return table.html();
}

QString unitConversionsHtml()
{
    constexpr int textColumns = 3; // all, because an equation isn't aligned as a number
    HtmlTable table({"", "English to metric", "Metric to English"}, textColumns);
    for (const auto &[of, quantity, englishUnit, metricUnit] : conversions) {
        const QString english = englishUnit ? englishUnit : quantity.unit(Units::English),
                      metric = metricUnit ? metricUnit : quantity.unit(Units::Metric);
        // Takes 1 English unit to the stored value and from there to metric. For feet this gives
        // 0.3048, and the way back is 1 / 0.3048 = 3.2808 with five significant digits.
        const double factor = quantity.shown(quantity.stored(1, Units::English), Units::Metric);
        const auto equation = [](const QString &from, double value, const QString &to) {
            return "1 " + from + " = " + QLocale().toString(value, 'g', 5) + ' ' + to;
        };
        table.row({of, equation(english, factor, metric), equation(metric, 1 / factor, english)});
    }
    return table.html();
}

QString fuelEmissionsHtml()
{
    HtmlTable table({withoutColon(Text::FuelType), withoutColon(Text::English), withoutColon(Text::Metric)});
    for (const Fuel fuel : utilities) {
        const FuelFacts &facts = factsOf(fuel);
        // Fuels without an emission value get no row. This also keeps lines of zeros out of the
        // table.
        if (facts.poundsOfCO2 == 0)
            continue;
        // The CO2 belongs to one stored unit of fuel, so it is divided by the amount that this
        // unit has in the shown system. If 11.7 pounds belong to a unit that is shown as 29.3, the
        // metric value is 11.7 * 0.4536 / 29.3 = 0.1811.
        const auto emissionPerUnit = [&facts](Units units, Text unitOfWeight) {
            // emissionRate converts pounds to kilograms.
            const double emitted
                = quantity::emissionRate.shown(facts.poundsOfCO2, units) / facts.amount.shown(1, units);
            // The unit of the price has the unit of the fuel, so "$ / therm" becomes "lb / therm".
            const QString unit = facts.price.unit(units).replace('$', withoutColon(unitOfWeight));
            // Significant digits are used instead of fixed decimals, so that small values keep
            // their precision.
            return QLocale().toString(emitted, 'g', 4) + ' ' + unit;
        };
        table.row({nameOf(fuel), emissionPerUnit(Units::English, Text::UnitPounds),
                   emissionPerUnit(Units::Metric, Text::UnitKilograms)});
    }
    return table.html();
}

QString fullLoadHoursByRunningTimeHtml(Units units)
{
    HtmlTable table({"Running time\n%", withoutColon(Text::FullLoadHours) + '\n' + withoutColon(Text::UnitHours)},
                    noTextColumns);
    // The loop runs over the shown percentages, and stored() turns them back into hours. With 8760
    // hours in a year, 5 % gives 438 hours and 100 % gives 8760.
    for (const int percent : {5, 10, 15, 20, 25, 30, 40, 50, 100}) {
        const double hours = quantity::runningTime.stored(percent, units); // it shows hours as a percentage of the year
        table.row({QString::number(percent), quantity::count.text(hours, units)});
    }
    return table.html();
}
