/*
 * Builds the printed reports of the finance window. financeReport starts a report with a title and
 * a project panel, then either lets addInputs list what was entered or adds chapters of results
 * with the functions above it. The result chapters ask the core code for finished FinanceRow lists
 * or single metrics. From these, tableOf, reportRow and metricsTable make printable rows, whose
 * look depends on the kind of row. The document is passed on as a constant, so printing leaves it
 * unchanged.
 */
#include "FinanceReports.h"

#include "InputsReport.h"

#include "core/finance/FinanceQuantities.h"
#include "core/finance/FinanceRows.h"

using modResource::GetResString;
using namespace report;

// Takes the English unit of money directly, so the heading is the same whichever Units the report
// is printed in.
static QString inDollars(Text heading)
{
    return withDetail(heading, quantity::money.englishUnit);
}

static QString costsTitle(const FinanceDocument &document, Period period)
{
    // The title of lifecycle costs ends with the analysis period, because these sums depend on its
    // length. Annual costs do without it.
    return period == Period::Annual ? inDollars(Text::AnnualCosts)
                                    : inDollars(Text::NPVLifecycleCosts) + " - " + periodText(document);
}

// The prefix becomes part of the row's name, not of the caption that is printed. It keeps rows
// apart that occur in several tables of one report.
static Row reportRow(const FinanceRow &row, const QString &namePrefix)
{
    Row made = valuesRow(namePrefix + row.name, row.caption, row.cells);
    // Asides are indented and have a muted look in each cell, so that they stand back from the
    // rows that make up the costs. They return early and can't be emphasised as totals.
    if (row.kind == FinanceRow::Aside) {
        for (Cell &cell : made.cells)
            cell.look = Look::Muted;
        return indented(made);
    }
    return row.kind == FinanceRow::Total ? emphasised(made) : made;
}

static Table tableOf(const QString &title, const std::vector<FinanceRow> &rows, const Row &heads,
                     const QString &namePrefix = {})
{
    // The form starts without rows and gets its heads first, then the converted rows in their
    // given order. The caller has to pass heads that match the cells: cooling, heating and total
    // for one system, or geothermal, conventional and savings for a comparison.
    Table table = withHeads(form(title, {}), {ruled(heads)});
    for (const FinanceRow &row : rows)
        table.rows.push_back(reportRow(row, namePrefix));
    return table;
}

static Row sideAndTotalHeads()
{
    Row heads = sideHeads(Text::Cooling, Text::Heating);
    // The total goes last, after the cells for cooling and heating.
    heads.cells.push_back({GetResString(Text::Total), Look::Strong});
    return heads;
}

// Adds one chapter with two tables, the annual costs before those of the whole period. `system` is
// either geothermalSystem or the index of a conventional system. The prefix is empty for the
// geothermal system.
static void addCostChapter(Report &report, const FinanceDocument &document, int system, Text chapter,
                           const QString &prefix)
{
    report.add(Chapter{inDollars(chapter)});
    for (const Period period : {Period::Annual, Period::LifeCycle})
        report.add(
            tableOf(costsTitle(document, period), sideCostRows(document, system, period), sideAndTotalHeads(), prefix));
}

static void addGeothermalSystem(Report &report, const FinanceDocument &document, Units units)
{
    report.add(Chapter{GetResString(Text::GeothermalSystem) + " - " + GetResString(Text::AmountsUsedOrGenerated)});
    // The last argument is the number of years that the amounts cover: 1 here, and the whole
    // analysis period in the next table. Both tables come from the same function, so "Annual" and
    // "Lifecycle" tell their row names apart.
    report.add(tableOf(GetResString(Text::AnnualAmounts), amountRows(document, geothermalSystem, units, 1),
                       sideAndTotalHeads(), "Annual"));
    report.add(tableOf(GetResString(Text::LifecycleAmounts) + " - " + periodText(document),
                       amountRows(document, geothermalSystem, units, document.numberOfYears), sideAndTotalHeads(),
                       "Lifecycle"));
    addCostChapter(report, document, geothermalSystem, Text::GeothermalCosts, {});
}

// Adds a conventional system to the detailed report. Its amounts are listed for one year, its costs also for the whole
// period.
static void addConventionalSystem(Report &report, const FinanceDocument &document, int index, Units units)
{
    // Indexes start at 0 but names and titles at 1. Index 0 gives the prefix "Alt1" and so the row
    // name "Alt1CoolingEquipment".
    const QString prefix = "Alt" + QString::number(index + 1);
    const auto equipment = [&](const char *name, Text side, Equipment type) {
        return valueRow(prefix + name, GetResString(side) + ' ' + GetResString(Text::Equipment), nameOf(type));
    };
    const Sides<Equipment> &types = document.alternateSystem[index].equipmentName;
    report.add(PageBreak{});
    report.add(Chapter{conventionalTitle(index) + " - " + GetResString(Text::AmountsUsedOrGenerated)});
    report.add(form({}, {equipment("CoolingEquipment", Text::Cooling, types[cooling]),
                         equipment("HeatingEquipment", Text::Heating, types[heating])}));
    report.add(tableOf(GetResString(Text::AnnualAmounts), amountRows(document, index, units, 1), sideAndTotalHeads(),
                       prefix + "Annual"));
    addCostChapter(report, document, index, Text::AlternateSystemCosts, prefix);
}

// Returns the table with single figures such as the payback time, and the notes that explain some of them.
static Table metricsTable(const FinanceDocument &document, Units units)
{
    std::vector<Row> rows;
    // A note spans as many cells as the row above it. It reads that width from the last row, so
    // the row of the metric has to be in `rows` before its note is added.
    const auto addNote = [&rows](const QString &name, Text words) {
        Row note = headingAcross(int(rows.back().cells.size()), words, Look::Muted);
        note.name = name;
        rows.push_back(ruled(note));
    };
    for (const FinanceMetric metric : financeMetrics) {
        const FinanceRow row = metricRow(document, metric, units);
        Row printed = resultRow(row.name, row.caption, row.cells);
        // The unit has a cell of its own here, unlike in other tables, where it belongs to the
        // caption or title. Aligned to the left, it stands right beside its value.
        Cell &unit = printed.cells.back(); // after caption and value
        unit.look = Look::Unit;
        unit.align = Qt::AlignLeft;
        rows.push_back(printed);
        if (metric == FinanceMetric::SimplePayback && document.loopHasNoPrice())
            addNote("LoopPriceNote", Text::LoopHasNoPrice);
        if (metric == FinanceMetric::IRR)
            addNote("IRRNote", Text::RateOfReturnNote);
    }
    return form(Text::FinancialMetrics, rows);
}

static void addSystemComparison(Report &report, const FinanceDocument &document, Units units)
{
    // The comparison depends on the selection in the window: currentSystem picks the equipment
    // named in the heading, and conventionalTitle shows this index plus 1.
    const Sides<Equipment> &types = document.alternateSystem[document.currentSystem].equipmentName;
    const QString conventional =
        conventionalTitle(document.currentSystem) + ": " + nameOf(types[cooling]) + " / " + nameOf(types[heating]);
    const Row heads = headRow({Text::GeothermalTab, conventional, Text::Savings});
    report.add(Chapter{inDollars(Text::GeothermalCosts)});
    for (const Period period : {Period::Annual, Period::LifeCycle})
        report.add(tableOf(costsTitle(document, period), comparisonRows(document, period, units), heads));
    report.add(Chapter{GetResString(Text::FinancialAnalysis)});
    report.add(metricsTable(document, units));
}

Report financeReport(const FinanceDocument &document, FinanceForm form, const PrintContext &context)
{
    using enum FinanceForm;
    // The names follow the order of FinanceForm, as the captions in financeFormNames do.
    // DetailedInputs has the value 3 and gets "rptFIInputs". A new form needs an entry at the same
    // place in both lists.
    static constexpr ByChoice<FinanceForm, const char *, financeFormNames.size()> names{
        {"rptFIShort", "rptFI", "rptFIInputsShort", "rptFIInputs", "rptFIShortCompare"}};
    const bool hasInputs = form == ConciseInputs || form == DetailedInputs;
    Report report = emptyReport(
        names[form], GetResString(Text::FinancialModule) + " - " + GetResString(financeFormNames[int(form)]),
        dated(titleOf(hasInputs ? Text::FinancialModuleInputs : Text::FinancialModule)), context.logo);
    report.pageNumbers = PageNumbers::IfSeveralPages;
    report.add(projectPanel(document));
    switch (form) {
    // Both forms with inputs return here, so they don't get the paragraph about estimates that
    // ends the reports with results. Only the detailed one includes the conventional systems.
    case ConciseInputs:
    case DetailedInputs:
        addInputs(report, document, context.units, form == DetailedInputs);
        return report;
    case Comparison:
        addSystemComparison(report, document, context.units);
        break;
    case Concise:
        addGeothermalSystem(report, document, context.units);
        break;
    case Detailed:
        addGeothermalSystem(report, document, context.units);
        for (int index = 0; index < numberOfAlternateSystems; ++index) {
            // A system that isn't in use is skipped, but the others keep their numbers. If only
            // the second system is in use, its title still has the number 2 and its rows begin
            // with "Alt2".
            if (document.alternateSystem[index].inUse())
                addConventionalSystem(report, document, index, context.units);
        }
        break;
    }
    report.add(
        Paragraph{.text = GetResString(Text::EstimatesOnly), .framed = true, .look = Look::Muted, .small = true});
    return report;
}
