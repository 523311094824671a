/*
 * Builds the printed reports on a horizontal ground-loop design: a concise, a detailed and a
 * residential one. projectReport() creates a HorizontalReports object for a single call and hands
 * it to reportInCommonForm() with the requested form. The three report methods add blocks in the
 * order of printing, with the results before the inputs. Their tables come from the private
 * methods, which only read the design and keep nothing between calls. Many of them branch on
 * energySlabMode, because a slab has layers and dimensions where other fields have trenches and
 * pipe layouts.
 */
#include "DesignBlocks.h"
#include "ProjectReports.h"

#include "core/base/Numbers.h"
#include "core/design/DesignQuantities.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/HorizontalRows.h"

using namespace report;
using modResource::GetResString;

namespace {

class HorizontalReports : DesignBlocks
{
public:
    HorizontalReports(const HorizontalDocument &design, const PrintContext &context)
        : DesignBlocks(design, context, Text::HorizontalDesignProject), m_design(design)
    {
    }

    Report concise() const;
    Report detailed() const;
    Report residential() const;

private:
    Table resultsTable() const;
    std::vector<Row> climateRows() const;
    Row climateInOneRow() const;
    Tables trenchTables() const;
    Table trenchLayout() const;
    Table pipesInTrench() const;
    // In a horizontal design, fixedLengthMode means that the user has fixed the area of the field.
    Row fixedArea() const { return onOrOff("FixedAreaMode", Text::FixedArea, m_design.fixedLengthMode); }
    Tables slabTables() const;
    Table timeAndLongTermTemps() const;
    Table towerAndBoiler() const { return towerAndBoilerTable(m_design, m_design.results.boilerCapacity); }

    // This is a reference and not a copy, so the design must outlive this object.
    const HorizontalDocument &m_design;
};

}

Table HorizontalReports::resultsTable() const
{
    // The results to print, in this order. There is a gap between the groups.
    const std::vector<QStringList> groups{
        {"TotalLength", "TrenchNumber", "TrenchLength"},
        {"TotalPipeLength", "PipeLengthPerTrench"},
        {"UnitInlet", "UnitOutlet"},
        {"TotalCapacity", "PeakLoad", "PeakDemand", "PumpCOP", "SystemCOP", "FlowRate"}};
    Table table = results(resultRows(m_design, units), groups);
    // For energy slabs and fixed areas, the first result is already the area.
    if (m_design.energySlabMode || m_design.fixedLengthMode)
        return table;
    // The results shown in the window don't include the area of trenches, so a row is added for it. The side that needs
    // the longer loop determines the area.
    const int governingSide = m_design.results.heatCoolIndex;
    // Only the governing side gets a text. The other stays an empty string, so that its cell is
    // blank: if heating governs, the row's values are an empty cell and then the area.
    Sides<QString> area;
    area[governingSide] = withUnit(m_design.area(), quantity::fieldArea);
    // The area goes directly above the inlet temperature, and so below the pipe lengths. If there
    // is no row with this name, the search returns the end and the area becomes the last row.
    const auto belowPipes = std::ranges::find(table.rows, "UnitInlet", &Row::name);
    table.rows.insert(belowPipes, resultRow("FieldArea", Text::TotalArea, {area[cooling], area[heating]}));
    return table;
}

// Returns the table with the prediction time and the long-term temperatures of the ground. For energy slabs the table
// has only the prediction time, because their ground resistance already includes how the pipes warm or cool each other.
Table HorizontalReports::timeAndLongTermTemps() const
{
    Table table = timeAndSoilTemperatures(m_design.groundTemperature, m_design.results.temperaturePenalty,
                                          MissingResults(m_design.results, m_design.fixedLengthMode).groundChange);
    // This keeps whatever row comes first, so the prediction time has to stay the first row of
    // timeAndSoilTemperatures(). The residential form finds the same row by its name, "Time".
    if (m_design.energySlabMode)
        table.rows.resize(1);
    return table;
}

std::vector<Row> HorizontalReports::climateRows() const
{
    // The detailed and residential forms print these rows. The concise form puts the same wave
    // into a single row with climateInOneRow().
    const SurfaceWave wave = surfaceWave(m_design);
    return seasonRows(wave.airTemperatureSwing, wave.extremeTemperatureDay);
}

Row HorizontalReports::climateInOneRow() const
{
    const SurfaceWave wave = surfaceWave(m_design);
    const auto day = [&](int side) { return quantity::count.text(wave.extremeTemperatureDay[side], units); };
    const QString swing = withUnit(wave.airTemperatureSwing, quantity::temperatureSwing);
    // One call to arg() with three texts fills %1, %2 and %3 together, so the resource text needs
    // all three markers. The heating day comes before the cooling day here, unlike the order of
    // cooling and heating in the table of results.
    return valueRow("RegionalSwing", Text::RegionalAirTemperatureSwing,
                    GetResString(Text::SwingAndDays).arg(swing, day(heating), day(cooling)));
}

Table HorizontalReports::trenchLayout() const
{
    // The names are bound by position: separation, depth, width. A change to the order of
    // trenchDimension would still compile, but would print the values under the wrong captions.
    // The width is shown as a quantity in inches, unlike the other two.
    const auto [separation, depth, width] = m_design.trenchDimension;
    return form(Text::TrenchLayout,
                {value("NumberOfTrenches", Text::TrenchNumber, m_design.numberOfTrenches, quantity::count),
                 value("TrenchSeparation", Text::Separation, separation, quantity::trenchLayout),
                 value("TrenchDepth", Text::Depth, depth, quantity::trenchLayout),
                 value("TrenchWidth", Text::Width, width, quantity::inches),
                 fixedArea()});
}

Table HorizontalReports::pipesInTrench() const
{
    // Slinky coils are described by pitch and diameter and return early, since the rows below
    // about layers and columns don't apply to them. Only standingCoil counts as vertical; every
    // other slinky configuration is printed as horizontal.
    if (m_design.slinky()) {
        const auto [pitch, diameter] = m_design.slinkyDimension;
        const Text layout = m_design.trenchConfiguration == standingCoil ? Text::Vertical : Text::Horizontal;
        return form(Text::PipeConfigurationInTrench,
                    {valueRow("PipeConfiguration", Text::PipingStyle, GetResString(Text::Slinky)),
                     valueRow("PipeLayout", Text::PipeLayout, GetResString(layout)),
                     value("LoopPitch", Text::LoopPitch, pitch, quantity::inches),
                     value("LoopDiameter", Text::LoopDiameter, diameter, quantity::inches)});
    }
    // The layout reads pipes per layer, then layers: two pipes in each of three layers give "2 x
    // 3". The "[X x Y]" in the caption below shows this order. For offset pipes a word is added
    // after it.
    QString layout = QString("%1 x %2").arg(m_design.pipesPerLayer()).arg(plainNumber(m_design.layers()));
    if (m_design.offsetPipes)
        layout += "  " + GetResString(Text::Offset);
    Table table = form(Text::PipeConfigurationInTrench,
                       {valueRow("PipeConfiguration", Text::PipingStyle, GetResString(Text::Standard)),
                        valueRow("PipeLayout", GetResString(Text::PipeLayout) + " [X x Y]", layout)});
    // A separation is printed only if the design has layers or columns to separate, so this table
    // has between two and four rows. As in trenchLayout(), the order of the two bound names
    // matters.
    const auto [vertical, horizontal] = m_design.pipeSeparation;
    if (m_design.hasLayers())
        append(table, {value("VerticalSeparation", Text::VerticalSeparation, vertical, quantity::inches)});
    if (m_design.hasColumns())
        append(table, {value("HorizontalSeparation", Text::HorizontalSeparation, horizontal, quantity::inches)});
    return table;
}

Tables HorizontalReports::trenchTables() const
{
    // Both branches return two tables, and for slabs the second is empty. The detailed form
    // depends on this branch for the row about the fixed area, because slabTables() leaves it out.
    if (m_design.energySlabMode) // energy slabs have no trench
        return {form(Text::FixedAreaMode, {fixedArea()}), {}};
    return {trenchLayout(), pipesInTrench()};
}

Tables HorizontalReports::slabTables() const
{
    const auto [length, width] = m_design.fieldArea;
    // Makes a row for a property of the two layers. The unit goes into the caption, since the
    // cells hold bare numbers. Index 0 is the slab and index 1 the insulation, and the column
    // heads below must keep this order.
    const auto layers = [this](const char *name, Text caption, const std::array<double, 2> &values,
                               const Quantity &quantity) {
        return valuesRow(name, withDetail(caption, quantity.unit(units)),
                         {quantity.text(values[0], units), quantity.text(values[1], units)});
    };
    const QString dimensions = withUnit(length, quantity::length) + " x " + withUnit(width, quantity::length);
    const Table sizes =
        form(Text::EnergySlabParameters,
             {valueRow("SlabDimensions", Text::Dimensions, dimensions),
              value("SlabTotalDepth", Text::TotalDepth, m_design.slabDepth, quantity::slabLength),
              value("SlabPipeSpacing", Text::PipeSpacing, m_design.slabPipeSpacing, quantity::slabLength),
              value("MeanAirTemperature", Text::MeanAirTemperatureAboveSlab, meanAirTemperature(m_design),
                    quantity::temperature)});
    const Table materials =
        form({},
             {layers("SlabThickness", Text::Thickness, m_design.slabLayerThickness, quantity::slabLength),
              layers("SlabThermalConductivity", Text::ThermalConductivity, m_design.slabLayerConductivity,
                     quantity::slabConductivity),
              layers("SlabThermalDiffusivity", Text::ThermalDiffusivity, m_design.slabLayerDiffusivity,
                     quantity::slabDiffusivity),
              wideLastCell(value("SlabThermalResistance", Text::EnergySlabThermalResistance,
                                 m_design.slabThermalResistance, quantity::resistance))});
    const Row heads = headRow({Text::EnergySlab, Text::Insulation});
    // With shares of 3 and 5, the materials get five eighths of the width, because they need a
    // caption and two columns of values.
    return {withShareOfWidth(sizes, 3), withShareOfWidth(withHeads(materials, {heads}), 5)};
}

Report HorizontalReports::concise() const
{
    Report report = beginShortReport("rptHZShort");
    report.pageNumbers = PageNumbers::IfSeveralPages; // long texts may need a second page
    beginResults(report);
    report.add(resultsTable());
    beginInputs(report);
    Table ground = soil(m_design);
    append(ground, {climateInOneRow()});
    report.add(Tables{fluid(), ground});
    if (m_design.energySlabMode) {
        Tables parameters = slabTables();
        // The row for the fixed area is added to the first table, the one with the slab's sizes.
        // The second has the layers as its columns, where this row wouldn't fit.
        append(parameters.front(), {fixedArea()});
        report.add(parameters);
    } else {
        report.add(trenchTables());
    }
    const Table piping = pipe(m_design, PipeTypePlace::BesideFlowType);
    // The shares add up to 32, so the pipe table gets 12/32 of the width, or 37.5 percent, and
    // each of its neighbours about 31 percent.
    report.add(Tables{withShareOfWidth(piping, 12), withShareOfWidth(timeAndLongTermTemps(), 10),
                      withShareOfWidth(extraPower(), 10)});
    report.add(Tables{heatPumps(), towerAndBoiler()});
    setLastChapterInSmallType(report); // so that this form normally fits on one page
    return report;
}

Report HorizontalReports::detailed() const
{
    Report report = beginReportWithProjectInfo("rptHZ");
    report.bottomMargin = narrowBottomMargin;
    beginResults(report);
    report.add(resultsTable());
    beginInputs(report);
    report.add(Tables{fluid(), withSeasonRows(soil(m_design), climateRows())});
    report.add(Tables{pipe(m_design, PipeTypePlace::BesideSize), timeAndLongTermTemps()});
    continueInputs(report);
    // This is added for slabs too. It then shows just whether the area is fixed, and the slab's
    // own tables follow at the end of the inputs.
    report.add(trenchTables());
    report.add(Tables{heatPumps(), towerAndBoiler()});
    report.add(Tables{extraPower(), loadsFile()});
    if (m_design.energySlabMode)
        report.add(slabTables());
    endWithComments(report);
    return report;
}

Report HorizontalReports::residential() const
{
    Report report = beginReportWithProjectInfo("rptHZResidential");
    beginResults(report);
    // For slabs and fixed areas resultsTable() has not added this row, and without() then changes
    // nothing.
    report.add(inSmallType(without(resultsTable(), {"FieldArea"})));
    beginInputs(report);
    report.add(Tables{without(fluid(), {"SpecificHeat", "Density"}), soilTypeInsteadOfProperties(m_design)});
    report.add(Tables{pipe(m_design, PipeTypePlace::BesideFlowType), form({}, climateRows())});
    report.add(Tables{extraPowerInUse(), only(timeAndLongTermTemps(), {"Time"})});
    // The row for the fixed area is absent in both cases: it is removed from the trench layout,
    // and slabTables() doesn't contain it.
    report.add(m_design.energySlabMode ? slabTables()
                                       : Tables{without(trenchLayout(), {"FixedAreaMode"}), pipesInTrench()});
    report.add(Tables{residentialHeatPumps(), loadsFileAndRunningTimes()});
    // The tower and boiler are left out only if the percentages of both sides are exactly zero.
    // The table stands alone in its line, so its columns are arranged for the full width.
    if (m_design.hybridPercent != Sides<double>{})
        report.add(arrangedForFullWidth(towerAndBoiler()));
    // This has to come before endWithComments(), because it acts on the chapter that is the last
    // one at this moment.
    setLastChapterInSmallType(report);
    endWithComments(report);
    return report;
}

Report projectReport(const HorizontalDocument &design, ProjectForm form, const PrintContext &context)
{
    return reportInCommonForm(HorizontalReports(design, context), form);
}
