/*
 * Turns the stored values of a design into titled tables and adds the common chapters to a report.
 * A report starts with one of the begin functions, which set its title and project information.
 * Chapters and tables are then added in printing order, because some functions act on what is
 * already in the report. The tables read the design directly, and numbers are formatted in the
 * chosen units. Whether a loads window is linked, and whether it holds an average block, decides
 * which heat pumps, temperatures and running times are printed.
 */
#include "DesignBlocks.h"

#include "LoadsBlocks.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/calc/PipeSizes.h"
#include "core/design/ChoiceNames.h"
#include "core/design/DesignQuantities.h"
#include "core/design/HybridFigures.h"
#include "core/design/PipeCheck.h"
#include "core/loads/LoadsQuantities.h"
#include "core/loads/ZoneFileOwner.h"

#include <map>
#include <utility>

using modResource::GetResString;

namespace report {

// The design, the logo and the linked loads are held by reference, so they must outlive this
// object, and later changes to them show in tables made afterwards. The title is fixed here.
DesignBlocks::DesignBlocks(const DesignDocument &design, const PrintContext &context, Text subject)
    : units(context.units), linkedLoads(context.loads), m_design(design), m_logo(context.logo),
      m_title(titleOf(subject)), m_resultsCurrent(context.resultsCurrent)
{
}

Report DesignBlocks::beginBareReport(const QString &name) const
{
    // The date is that of the moment when the report is made, not a date of the project.
    return emptyReport(name, m_title, m_title + " - " + shortDate(now().date()), m_logo);
}

Report DesignBlocks::beginReportWithProjectInfo(const QString &name) const
{
    Report report = beginBareReport(name);
    report.add(projectPanel(m_design));
    return report;
}

Report DesignBlocks::beginShortReport(const QString &name, LoadsFilePlace place) const
{
    const auto caption = [](Text text) { return Cell{withColon(text), Look::Muted}; };
    const Cell start = caption(Text::ProjectStartDate), date{shortDate(m_design.projectStartDate)};
    // The table has four columns: caption, value, caption and date. Only the second one stretches.
    // The project's name spans three columns, so that with its caption it fills all four.
    Table project{.columns = {{Column::fitted}, {1}, {Column::fitted}, {Column::fitted, Qt::AlignRight}},
                  .rows = {{"ProjectName", {caption(Text::ProjectName), {m_design.projectName, Look::Strong, 3}}}}};
    // With the loads file here, the start date moves to the right of the same row. Otherwise the
    // date gets a row of its own and the caller has to print the file's name.
    if (place == LoadsFilePlace::BelowProject)
        project.rows.push_back({"LoadsFile", {caption(Text::LoadsFile), {loadsFileName()}, start, date}});
    else
        project.rows.push_back({"ProjectStartDate", {start, date}});
    Report report = beginBareReport(name);
    report.product.clear();
    report.add(project);
    return report;
}

void DesignBlocks::beginResults(Report &report) const
{
    // The chapter comes before the note, so that the note stands below the heading.
    report.add(Chapter{GetResString(Text::CalculationResults)});
    addNoteIfResultsOutOfDate(report);
}

void DesignBlocks::addNoteIfResultsOutOfDate(Report &report) const
{
    // The margin also stays as it was if the results are current.
    if (m_resultsCurrent)
        return;
    report.add(Paragraph{.text = GetResString(Text::ResultsOutOfDate), .look = Look::Strong});
    // The note takes an additional line. The narrow margin makes room for this line, so that a report of one page
    // doesn't need a second page.
    report.bottomMargin = narrowBottomMargin;
}

void DesignBlocks::beginInputs(Report &report)
{
    report.add(Chapter{GetResString(Text::InputParameters)});
}

// The repeated heading is a new Chapter, so setLastChapterInSmallType() called after this changes
// only the continued part and not the inputs before the page break.
void DesignBlocks::continueInputs(Report &report)
{
    report.add(PageBreak{});
    report.add(Chapter{GetResString(Text::InputParameters) + ' ' + GetResString(Text::Continued)});
}

void DesignBlocks::setLastChapterInSmallType(Report &report)
{
    // Goes backwards from the last block and stops only at a Chapter, which is why the report must
    // have one. Blocks added later keep their normal size, so this has to be called once the
    // chapter is complete. Blocks other than tables are left alone.
    for (auto block = report.blocks.rbegin(); !std::holds_alternative<Chapter>(*block); ++block) {
        if (auto *table = std::get_if<Table>(&*block))
            table->small = true;
        else if (auto *tables = std::get_if<Tables>(&*block))
            *tables = inSmallType(*tables);
    }
}

void DesignBlocks::endWithComments(Report &report) const
{
    addComments(report, m_design.comments);
}

// The order of the printed rows comes from the lists of names and not from `rows`.
Table DesignBlocks::results(const std::vector<ResultRow> &rows, const std::vector<QStringList> &groupsOfNames)
{
    std::vector<Row> printed;
    for (const QStringList &group : groupsOfNames) {
        // Compares addresses, so the first group is known by its place even if another group has
        // the same names. This works only because the loop variable is a reference.
        const bool isFirstGroup = &group == &groupsOfNames.front();
        for (const QString &entry : group) {
            const bool isIndented = entry.startsWith(' ');
            const QString name = entry.trimmed();
            // The blank that asks for an indent has to be trimmed off before this, or the name of
            // the control wouldn't match.
            const auto result = std::ranges::find(rows, "CA" + name + "Label", &ResultRow::control);
            // A name without a result is skipped just like a hidden result, so a list may name
            // results that this design doesn't have.
            if (result == rows.end() || !result->shown)
                continue;
            Row row = resultRow(name, result->caption, {result->value[cooling], result->value[heating]});
            // The gap belongs to the first name of a group. The first printed row gets none,
            // because there is nothing above it to be separated from.
            row.gap = !printed.empty() && entry == group.first();
            row.indented = isIndented;
            printed.push_back(isFirstGroup ? emphasised(row) : row);
        }
    }
    return withHeads(form({}, printed), {ruled(sideHeads(Text::CoolingHead, Text::HeatingHead))});
}

QString DesignBlocks::withUnit(double stored, const Quantity &quantity) const
{
    // Trimming removes the blank that would be left at the end if the quantity has no unit.
    return (quantity.text(stored, units) + ' ' + quantity.unit(units)).trimmed();
}

Row DesignBlocks::value(const QString &name, const Words &caption, double stored, const Quantity &quantity) const
{
    return valueRow(name, caption, withUnit(stored, quantity));
}

QString DesignBlocks::pipeSizeName(int size)
{
    return GetResString(textList::pipeSizes.at(size));
}

QString DesignBlocks::pipeSizeOrDiameters(const PipeInputs &pipe) const
{
    // One typed diameter is enough to print both. They appear as outside / inside, with the unit
    // only once at the end.
    if (!hasTypedDiameter(pipe, pipeOutside) && !hasTypedDiameter(pipe, pipeInside))
        return pipeSizeName(pipe.pipeSizeIndex);
    return quantity::diameter.text(pipe.pipeDiameter[pipeOutside], units) + " / "
        + withUnit(pipe.pipeDiameter[pipeInside], quantity::diameter);
}

Row DesignBlocks::onOrOff(const QString &name, Text caption, bool on)
{
    return valueRow(name, caption, GetResString(on ? Text::On : Text::Off));
}

Row DesignBlocks::subRow(const QString &name, const Words &caption, const QStringList &values)
{
    Row row = indented(valuesRow(name, caption, values));
    row.cells.front().look = Look::Muted;
    return row;
}

Row DesignBlocks::wideLastCell(Row row)
{
    // The row must have at least one cell. The span is set and not increased, so a second call
    // changes nothing.
    row.cells.back().span = 2;
    return row;
}

Table DesignBlocks::fluid() const
{
    const FluidInputs &fluid = m_design.fluid;
    // The stored name is the fallback for a fluid type that has no name in the list.
    const QString name = fluidNames().value(fluid.fluidType, fluid.fluidName);
    QString mixture = quantity::plain.text(fluid.percentAntifreeze, units) + "% " + name;
    // Water isn't described as mixed by weight or by volume. For other fluids, the translated text
    // must contain a place marker for arg(), which the mixture replaces. The percent sign within
    // the mixture does no harm, as arg() looks for markers only in the translated text.
    if (fluid.fluidType != waterFluid)
        mixture = GetResString(isByWeight(fluid) ? Text::MixedByWeight : Text::MixedByVolume).arg(mixture);
    return form(Text::Fluid, {value("FlowRatePerTon", Text::FlowRate, m_design.flowRate, quantity::flowPerTon),
                              valueRow("FluidType", Text::Fluid, mixture),
                              value("SpecificHeat", Text::SpecificHeat, fluid.specificHeat, quantity::specificHeat),
                              value("Density", Text::Density, fluid.fluidDensity, quantity::density)});
}

Table DesignBlocks::soil(const SoilInputs &soil) const
{
    return form(Text::Soil,
                {value("GroundTemp", Text::GroundTemperature, soil.groundTemperature, quantity::temperature),
                 value("ThermalConductivity", Text::ThermalConductivity, soil.soilConductivity, quantity::conductivity),
                 value("ThermalDiffusivity", Text::ThermalDiffusivity, soil.soilDiffusivity, quantity::diffusivity)});
}

Table DesignBlocks::soilTypeInsteadOfProperties(const SoilInputs &inputs) const
{
    const int type = inputs.matchingSoilType();
    Table table = soil(inputs);
    // If the properties match a known type, the name of the type stands in for conductivity and
    // diffusivity. For other soil, both rows stay and the type is named as well. The names given
    // here must be the row names used in soil().
    if (type != otherSoil)
        table = without(table, {"ThermalConductivity", "ThermalDiffusivity"});
    table.rows.push_back(valueRow("SoilType", Text::SoilType, soilTypeNames().value(type)));
    return table;
}

std::vector<Row> DesignBlocks::seasonRows(double swing, const Sides<double> &extremeDay) const
{
    const auto day = [&](int side) { return quantity::count.text(extremeDay[side], units); };
    // Winter comes first here, so the heating day precedes the cooling day, unlike the tables that
    // put cooling first. The days must stay in the order of the two heads above them.
    return {wideLastCell(value("RegionalSwing", Text::RegionalAirTemperatureSwing, swing, quantity::temperatureSwing)),
            {.cells = {emptyCell,
                       {GetResString(Text::Winter), Look::Heating},
                       {GetResString(Text::Summer), Look::Cooling}}},
            valuesRow("ExtremeDay", Text::ExtremeDayInYear, {day(heating), day(cooling)})};
}

Table DesignBlocks::withSeasonRows(Table table, const std::vector<Row> &seasons)
{
    // This must happen before the season rows are added. Their rows with three cells would
    // otherwise grow to four columns.
    std::ranges::transform(table.rows, table.rows.begin(), wideLastCell);
    append(table, seasons);
    return table;
}

Table DesignBlocks::pipe(const PipeInputs &pipe, PipeTypePlace place) const
{
    // The type of the pipe is added to either the size or the flow type, so it is printed exactly
    // once.
    QString size = pipeSizeOrDiameters(pipe);
    QString flow = GetResString(textList::flowTypes.at(pipe.flowRegime));
    const QString pipeType = " - " + modPipeDiameterList::GetPipeTypeName(pipe.pipeTypeIndex);
    if (place == PipeTypePlace::BesideSize)
        size += pipeType;
    else
        flow += pipeType;
    return form(Text::Piping,
                {valueRow("PipeSize", Text::PipeTypeCaption, size),
                 valueRow("FlowType", Text::FlowType, flow),
                 value("PipeResistance", Text::PipeResistance, pipe.pipeResistance, quantity::resistance)});
}

Table DesignBlocks::timeAndSoilTemperatures(double groundTemperature, const Sides<double> &temperaturePenalty,
                                            const Sides<bool> &missing) const
{
    const auto degrees = [&](int side) -> QString {
        // This check comes first so that an unknown penalty is never used in the calculation.
        if (missing[side])
            return GetResString(Text::NotAvailable);
        // The penalty is subtracted, so a negative one means warmer ground: 62 with a penalty of
        // -3 gives 65, and with a penalty of 2 it gives 60. The result is rounded as text before
        // it is read back as a number, so that dropping the zeros can't bring back hidden
        // decimals.
        const QString rounded = quantity::temperature.text(groundTemperature - temperaturePenalty[side], units);
        const QString withoutZeros = plainNumber(localNumberOrThrow(rounded)); // "55" in place of "55.0"
        return withoutZeros + ' ' + quantity::temperature.unit(units);
    };
    return form(Text::ModelingTimePeriod, {value("Time", Text::PredictionTime, m_design.numberOfYears, quantity::years),
                                           headingAcross(2, withColon(Text::LongTermSoilTemperatures)),
                                           subRow("LongTermCooling", Text::Cooling, {degrees(cooling)}),
                                           subRow("LongTermHeating", Text::Heating, {degrees(heating)})});
}

// Returns a temperature on the load side of a heat pump, with its unit. The average-block window's temperatures are
// printed as they were typed if the units are English. All others have the usual number of decimals.
QString DesignBlocks::loadTemperature(double stored) const
{
    // Needs linked loads, as the optional is read without a check here. The callers see to this:
    // defaultLoadTemperatures() returns early without them, and heatPumpsOfZones() is used only
    // when loads are linked.
    if (linkedLoads->averageBlock && units == Units::English)
        return plainNumber(stored) + ' ' + quantity::temperature.unit(units);
    return withUnit(stored, quantity::temperature);
}

// Returns a table with the manufacturer and the series of heat pumps. Each row of `temperatures` has the design
// temperatures on the load side for one type of heat pump.
Table DesignBlocks::heatPumpTable(Text title, const QString &maker, const QString &series,
                                  const std::vector<Row> &temperatures)
{
    // The values take two columns, because the temperatures below need one column each for cooling
    // and heating.
    std::vector<Row> rows{wideLastCell(valueRow("Manufacturer", Text::Manufacturer, maker)),
                          wideLastCell(valueRow("Series", Text::Series, series))};
    // The kind of heads depends on the name of a row, as set in loadTemperatures(). One row for
    // water-to-air pumps is enough to get the wet-bulb and dry-bulb heads, even if there is a
    // water-to-water row too.
    const bool air = std::ranges::find(temperatures, "WaterToAir", &Row::name) != temperatures.end();
    // Without temperatures, for example if all pumps were entered by hand, the headings are left
    // out too.
    if (!temperatures.empty())
        rows.insert(rows.end(), {headingAcross(3, withColon(Text::DesignInletLoadTemperatures)),
                                 air ? sideHeads(Text::CoolingWetBulb, Text::HeatingDryBulb)
                                     : sideHeads(Text::Cooling, Text::Heating)});
    rows.insert(rows.end(), temperatures.begin(), temperatures.end());
    Table table = form(title, rows);
    table.columns.front().share = 5; // makes room for the headings of the values, which are long
    return table;
}

static Row loadTemperatures(int pumpType, const QStringList &texts)
{
    // Every type other than waterToAir is printed as water to water.
    return pumpType == waterToAir ? valuesRow("WaterToAir", Text::WaterToAir, texts)
                                  : valuesRow("WaterToWater", Text::WaterToWater, texts);
}

static void appendOnce(QStringList &list, const QString &text)
{
    // Entries keep the order in which they first appear. Empty texts are dropped, so the joined
    // list has no stray commas.
    if (!text.isEmpty() && !list.contains(text))
        list.append(text);
}

// Returns a table with the heat pumps of all zones. Each manufacturer, series and temperature is listed once.
Table DesignBlocks::heatPumpsOfZones() const
{
    QStringList makers, series;
    // The map sorts by type, so the order of the rows doesn't depend on the order of the zones.
    std::map<int, Sides<QStringList>> temperatures; // by type of heat pump
    for (const Zone &zone : m_design.ZoneList) {
        const MiniPump &pump = zone.pump;
        if (pump.customPump) { // it was entered by hand and has no load temperatures
            const bool hasCapacityAndPower = pump.serves(cooling) || pump.serves(heating);
            if (hasCapacityAndPower) { // otherwise the user hasn't entered them yet
                appendOnce(makers, GetResString(Text::CustomPump));
                appendOnce(series, pump.nameIfAny());
            }
            continue;
        }
        appendOnce(makers, pump.mfgName);
        appendOnce(series, pump.seriesName);
        // Temperatures are compared as printed texts. Two values that differ only beyond the
        // printed decimals therefore share one entry.
        for (const int side : {cooling, heating})
            appendOnce(temperatures[pump.pumpType][side], loadTemperature(pump.elt[side]));
    }
    std::vector<Row> rows;
    for (const auto &[type, sides] : temperatures)
        rows.push_back(loadTemperatures(type, {sides[cooling].join(", "), sides[heating].join(", ")}));
    return heatPumpTable(Text::HeatPumpsTab, makers.join(", "), series.join(", "), rows);
}

// Returns the load temperatures for cooling and heating as texts, which are empty if no loads window is linked.
QStringList DesignBlocks::defaultLoadTemperatures(const Sides<double> &stored) const
{
    if (!linkedLoads)
        return {QString(), QString()};
    return {loadTemperature(stored[cooling]), loadTemperature(stored[heating])};
}

// Returns a table with the heat pumps that the loads window proposes for new zones. Without a loads window, the words
// "Manufacturer" and "Series" are printed in place of the names.
Table DesignBlocks::defaultHeatPumps(Text title) const
{
    const DefaultPumps pumps = linkedLoads.value_or(DefaultPumps{.manufacturer = GetResString(Text::Manufacturer),
                                                                 .series = GetResString(Text::Series)});
    return heatPumpTable(title, pumps.manufacturer, pumps.series,
                         {loadTemperatures(waterToAir, defaultLoadTemperatures(pumps.airTemp)),
                          loadTemperatures(waterToWater, defaultLoadTemperatures(pumps.waterTemp))});
}

Table DesignBlocks::heatPumps() const
{
    // The link is tested first, since averageBlock can be read only if there are loads.
    const bool isAverageBlock = linkedLoads && linkedLoads->averageBlock;
    return isAverageBlock ? heatPumpsOfZones() : defaultHeatPumps(Text::DefaultHeatPumps);
}

Table DesignBlocks::residentialHeatPumps() const
{
    // Any linked loads lead to the pumps of the zones here, whereas heatPumps() lists these only
    // for an average block.
    return linkedLoads ? heatPumpsOfZones() : defaultHeatPumps(Text::HeatPumpsTab);
}

Table DesignBlocks::towerAndBoilerTable(const TowerAndBoiler &inputs, double boilerCapacity) const
{
    const CoolingTower &tower = inputs.tower;
    const auto percent = [&](int side) { // the part of the load that the tower or the boiler takes over
        const QString share = QString::number(inputs.hybridPercent[side]) + " %";
        // A share of 30 for the peak only is printed as "30 %" followed by the word for peak in
        // brackets. A share of 0 gets no such addition, because there is no load to take over.
        const bool atPeak = inputs.peakOnly[side] && inputs.hybridPercent[side] != 0;
        return atPeak ? share + " (" + GetResString(Text::Peak) + ')' : share;
    };
    // Unlike value(), this prints the number without its unit. The caption is chosen to suit the
    // units.
    const auto ofTower = [this](const char *name, const HybridFigure &figure, double stored) {
        return valueRow(name, figure.caption(units), figure.quantity.text(stored, units));
    };
    // The tower comes before the boiler, to match the heads and the cooling and heating shares in
    // the row above.
    const QStringList capacities{hybridFigure::condenserCapacity.quantity.text(tower.condenserCapacity, units),
                                 hybridFigure::boilerCapacity.quantity.text(boilerCapacity, units)};
    Table table = form(
        "Optional Boiler/Cooling Tower",
        {valuesRow("LoadBalance", Text::LoadBalance, {percent(cooling), percent(heating)}),
         valuesRow("Capacity", textFor(units, Text::CapacityMetric, Text::CapacityEnglish), capacities),
         ofTower("CoolingTowerFlowRate", hybridFigure::towerFlowRate, tower.coolingTowerFlowRate),
         ofTower("CoolingRange", hybridFigure::coolingRange, tower.coolingRange),
         valueRow("CoolingTowerHours", hybridFigure::towerHours.caption(units), towerHoursText(inputs, units))});
    table = withHeads(table, {sideHeads(Text::Tower, Text::Boiler)});
    table.columns.front().share = 11; // a little more than usual, because the captions are long
    return table;
}

Table DesignBlocks::extraPower() const
{
    return form(Text::ExtraKW,
                {value("CirculationPumpPower", Text::PumpPower, m_design.extraKW[circulationPumps], quantity::power),
                 value("CoolingTowerPump", Text::CoolingTowerPump, m_design.extraKW[towerPump], quantity::power),
                 value("CoolingTowerFan", Text::CoolingTowerFan, m_design.extraKW[towerFan], quantity::power),
                 value("AdditionalPower", Text::AdditionalPower, m_design.extraKW[additionalPower],
                       quantity::typedPower)});
}

Table DesignBlocks::extraPowerInUse() const
{
    Table table = extraPower();
    // Starts from the full table and takes out rows by name, so these names must agree with those
    // in extraPower(). The circulation pumps aren't tested and stay even if their power is 0.
    const auto removeIfUnused = [&](ExtraPowerPlace power, const char *row) {
        if (m_design.extraKW[power] == 0)
            table = without(table, {row});
    };
    removeIfUnused(towerPump, "CoolingTowerPump");
    removeIfUnused(towerFan, "CoolingTowerFan");
    removeIfUnused(additionalPower, "AdditionalPower");
    return table;
}

QString DesignBlocks::loadsFileName() const
{
    return linkedLoads ? shownZoneFileName(m_design) : GetResString(Text::NotLinked);
}

Table DesignBlocks::loadsFile() const
{
    return form(Text::LoadsFile, {textRow("LoadsFile", loadsFileName())});
}

Table DesignBlocks::loadsFileAndRunningTimes() const
{
    // Without linked loads, the times count as running times and not as full-load hours.
    const bool inHours = linkedLoads && linkedLoads->averageBlock;
    const Quantity &time = inHours ? quantity::fullLoadHours : quantity::runningTime; // in hours or percent of the year
    const auto times = [&](const char *name, int side) {
        QStringList differentTimes; // zones with the same time share one entry
        for (const Zone &zone : m_design.ZoneList)
            appendOnce(differentTimes, time.text(zone.hours[side], units));
        // The unit follows the whole list once: zones with the texts 20, 35 and 20 give "20, 35"
        // and then the unit. If there are no zones, the text stays empty and no lone unit is
        // printed.
        QString text = differentTimes.join(", ");
        const bool captionTellsUnit = inHours; // "Annual Equivalent Full-Load Hours"
        if (!text.isEmpty() && !captionTellsUnit)
            text += ' ' + time.unit(units);
        return subRow(name, textList::sides[side], {text});
    };
    Table table = loadsFile();
    // The caption and the quantity both depend on inHours and must change together, since in hours
    // only the caption tells the unit.
    const Text caption = inHours ? Text::AnnualEquivalentFullLoadHours : Text::AnnualRunningTimeShort;
    append(table, {headingAcross(1, withColon(caption)),
                   times("RunningTimeCooling", cooling),
                   times("RunningTimeHeating", heating)});
    return table;
}

}
