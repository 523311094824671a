/*
 * Checks that the finance window, its reports and its charts give the same figures for one
 * calculation. Several tests open an example document, read the labels of the window and compare
 * them with a report or chart made from window.calculated(). Printed amounts are turned back into
 * numbers before they are added or compared with bars, so the rounding that a reader sees is part
 * of the check. The tests that belong to FinanceReports need no window and make their reports
 * straight from a document.
 */
#include "FinanceWindow.h"

#include "core/base/Numbers.h"
#include "core/finance/CostLines.h"
#include "support/Reports.h"
#include "ui/finance/FinanceCharts.h"
#include "ui/finance/FinanceReports.h"

using report::Report;

// A missing row gives a text that names it, so a failed comparison tells which row was expected
// instead of crashing on a null row.
static QString printed(const Report &report, const QString &row, int cell)
{
    return report.row(row) ? report.row(row)->texts().value(cell) : "no row " + row;
}

// An empty cell and "---" both count as 0, which lets sums run over rows without an amount.
static double amountOf(const QString &cell)
{
    return cell.isEmpty() || cell == "---" ? 0 : localNumberOrThrow(cell);
}

TEST_F(FinanceWindow, TabReportsAndBarsAgreeForEachSystem)
{
    open(hybridOffice());
    // Each pass ends with a step to the next system and a click on the units box, so neighbouring
    // systems are checked in different units.
    for (int system = 1; system <= numberOfAlternateSystems;
         ++system, step(onResultsTab), click(window, "MetricCheck")) {
        const Report detailed = financeReport(window.calculated(), FinanceForm::Detailed, {window.units()});
        const Report compared = financeReport(window.calculated(), FinanceForm::Comparison, {window.units()});
        const struct {
            int cell;
            QString row;
            FinanceGraph graph;
            int bar;
        } cases[]{{12, "AnnualWaterCost", FinanceGraph::Annual, 2},
                  {6, "LifecycleCO2EmissionsCost", FinanceGraph::LifecycleVariable, 1},
                  {8, "LifecycleLeaseValueCost", FinanceGraph::LifecycleVariable, 4},
                  {9, "LifecycleInstallationEquipmentCost", FinanceGraph::LifecycleFixed, 0},
                  {14, "LifecycleInstallationSubsurfaceCost", FinanceGraph::LifecycleFixed, 1},
                  {17, "LifecycleDepreciationCost", FinanceGraph::LifecycleFixed, 4},
                  {10, "LifecycleSalvageValueCost", FinanceGraph::LifecycleFixed, 6}};
        for (const auto &[cell, row, graph, bar] : cases) {
            const ChartData chart = financeChart(window.calculated(), graph, window.units());
            // Column 0 is the geothermal system and 1 the conventional one. They are in cells 1
            // and 2 of the comparison, while the detailed form has both in cell 3 of separate
            // rows, for example "AnnualWaterCost" and "Alt2AnnualWaterCost".
            for (int column : {0, 1}) {
                const QString text
                    = shown(QString(column ? "lblAlternateCosts(%1)" : "lblGeothermalCosts(%1)").arg(cell));
                EXPECT_EQ(printed(compared, row, column + 1), text);
                EXPECT_EQ(printed(detailed, column ? QString("Alt%1").arg(system) + row : row, 3), text);
                // The bar must have the size of the printed amount without its sign. At 1e-6, a
                // bar drawn from a value with more digits than the text would fail.
                EXPECT_NEAR(chart.series[column].y[bar], std::abs(amountOf(text)), 1e-6) << qPrintable(row);
            }
        }
        const double reduction = amountOf(shown(totalCO2));
        EXPECT_EQ(amountOf(printed(compared, "LifecycleTotalCost", 3)), amountOf(shown(totalSavings)));
        // The tolerance leaves room for a report with one decimal: 12.34 in the window against
        // 12.3 in print differs by 0.04.
        EXPECT_NEAR(amountOf(printed(compared, "LifecycleCO2Emissions", 3)), reduction, 0.06);
        EXPECT_NEAR(financeChart(window.calculated(), FinanceGraph::Analysis, window.units()).series[1].y[1], reduction,
                    0.005);
    }
}

static void expectColumnsAddUp(const report::Table &table)
{
    for (int column = 1; column <= 3; ++column) {
        double sum = 0;
        // The last row holds the total and stays out of the sum, so the table needs at least one
        // row. Indented rows are left out too.
        for (const report::Row &row : std::span(table.rows).first(table.rows.size() - 1))
            sum += row.indented ? 0 : amountOf(row.texts()[column]);
        if (const QString total = table.rows.back().texts()[column]; !total.isEmpty()) {
            EXPECT_NEAR(sum, amountOf(total), 1e-6) << qPrintable(table.rows.back().name) << ' ' << column;
        }
    }
}

// Expects in each row that cooling and heating add up to the total. In a comparison, the geothermal system and the
// savings must add up to the conventional system.
static void expectRowsAddUp(const report::Table &table, FinanceForm form)
{
    for (const report::Row &row : table.rows) {
        const QStringList cells = row.texts();
        const bool compared = form == FinanceForm::Comparison;
        // A row such as "None", "35.523,9", "" has no total and is skipped before amountOf meets a
        // word. Indented rows are checked in the detailed form only.
        if (cells.size() < 4 || cells[1].isEmpty() || cells[3].isEmpty() || (compared && row.indented))
            continue;
        // The detailed form needs cell 1 + cell 2 = cell 3. The comparison needs cell 1 + cell 3 =
        // cell 2: a cost of 300 and savings of 200 make 500.
        EXPECT_NEAR(amountOf(cells[1]) + amountOf(cells[compared ? 3 : 2]), amountOf(cells[compared ? 2 : 3]), 1e-6)
            << qPrintable(row.name);
    }
}

TEST_F(FinanceWindow, PrintedFiguresAddUpToTheLastDigit)
{
    open(hybridOffice());
    int tables = 0;
    for (const FinanceForm form : {FinanceForm::Detailed, FinanceForm::Comparison}) {
        for (const report::Block &block : financeReport(window.calculated(), form, {Units::Metric}).blocks) {
            const auto *table = std::get_if<report::Table>(&block);
            if (table && !table->heads.empty())
                expectRowsAddUp(*table, form);
            if (table && table->rows.back().name.endsWith("TotalCost")) {
                expectColumnsAddUp(*table);
                ++tables;
            }
        }
    }
    // Without this count, a renamed total row would let the test pass with no column added up.
    EXPECT_EQ(tables, 2 * 7);
    EXPECT_NEAR(window.calculated().results.geo.lifecycle.Total, document.results.geo.lifecycle.Total, 0.005);
    EXPECT_NEAR(window.calculated().results.geo.lifecycle.Energy, document.results.geo.lifecycle.Energy, 0.01);
}

TEST_F(FinanceWindow, ASystemThatNeverPaysBackHasNoPayback)
{
    const auto expect = [this](const QString &payback, const QString &rate) {
        EXPECT_EQ(shown(simplePayback), payback);
        EXPECT_EQ(shown(rateOfReturn), rate);
        const Report report = financeReport(window.calculated(), FinanceForm::Comparison, {});
        EXPECT_EQ(printed(report, "SimplePayBack", 1), payback);
        EXPECT_EQ(printed(report, "IRR", 1), rate);
        EXPECT_EQ(printed(report, "IRRNote", 0), shown("lblIRRNote"));
        // The note about the loop price must appear in the report and in the window exactly when
        // the price is zero.
        const bool unpriced = document.subsurfaceCostPerLength == 0;
        EXPECT_EQ(report.row("LoopPriceNote") != nullptr, unpriced);
        EXPECT_EQ(child(window, "lblLoopPriceNote").isVisible(), unpriced);
    };
    FinanceDocument losing = harbourOffice();
    losing.systemTypeCosts[Equipment::GeothermalHeatPump][Fuel::Electricity].maintenanceCost = 1.2;
    open(losing);
    expect("N/A", "N/A");

    losing.subsurfaceCostPerLength = 0; // now the system is cheaper to install, but more expensive to run
    open(losing);
    // Two negative amounts have a positive quotient: 1,000 less to install and 50 more a year give
    // -1,000 / -50 = 20. The sign of the result therefore cannot tell that the system never pays
    // back.
    EXPECT_GT(window.calculated().comparison().simplePayback, 0);
    EXPECT_GT(window.calculated().comparison().irr, 0);
    expect("N/A", "N/A");
}

TEST_F(FinanceWindow, GasInMetricUnitsIsKilowattHoursEverywhere)
{
    // The expected numbers are as calculated by the program: they guard against change.
    FinanceDocument analysis = hybridOffice();
    analysis.geoSystem.eqvFullLoadHours[heating] = 1000;
    // With the same equipment on both sides, the hybrid and the conventional labels must show the
    // same amount of gas.
    analysis.alternateSystem[0] = analysis.hybridSystem;
    open(analysis);
    EXPECT_EQ(shown("lblHybridOtherFuel(1)"), "1,212.4");

    const QLocale former;
    QLocale::setDefault(QLocale::German);
    window.setUnits(Units::Metric);
    const Report report = financeReport(window.calculated(), FinanceForm::Detailed, {Units::Metric});
    // The default locale is shared by the whole process. It can go back before the checks because
    // the texts have been formed by now.
    QLocale::setDefault(former);
    // 35,523.9 / 1,212.4 is about 29.3, the kilowatt hours in a therm.
    EXPECT_EQ(shown("lblHybridOtherFuel(1)"), "35.523,9");
    EXPECT_EQ(shown("lblAltOtherFuel(1)"), "35.523,9");
    EXPECT_EQ(report.row("Alt1AnnualOther")->texts(),
              (QStringList{"Other Fuel (kWh Natural Gas):", "None", "35.523,9", ""}));
    // 20 years of 35,523.9 kWh make 710,478.0.
    EXPECT_EQ(printed(report, "LifecycleOther", 2), "710.478,0");
}

TEST(FinanceReports, TheDetailedFormsHaveEachSystemInUse)
{
    FinanceDocument document = harbourOffice();
    // Without any efficiency the first system is not in use and has no rows. The second one loses
    // only its cooling, so its heating keeps it in both forms.
    document.alternateSystem[0].unitEfficiency = {};
    document.alternateSystem[1].unitEfficiency[cooling] = 0;
    document.alternateSystem[1].setEquipmentAndFitFuel(heating, Equipment::Woodstove);
    const Report results = financeReport(calculated(document), FinanceForm::Detailed, {});
    const Report inputs = financeReport(calculated(document), FinanceForm::DetailedInputs, {});
    EXPECT_FALSE(results.row("Alt1HeatingEquipment") || inputs.row("Alt1Type"));
    EXPECT_EQ(printed(results, "Alt2HeatingEquipment", 1), "Woodstove");
    EXPECT_EQ(printed(inputs, "Alt2InstallationCosts", 2), "0.00");
}

TEST(FinanceReports, SeveralPagesAreNumbered)
{
    const report::Pages pages(financeReport(calculated(harbourOffice()), FinanceForm::Detailed, {}));
    ASSERT_GT(pages.count(), 1);
    for (int page = 0; page < pages.count(); ++page)
        EXPECT_EQ(pages.texts(page).last(), QString("%1 / %2").arg(page + 1).arg(pages.count()));
}

TEST(FinanceReports, BothFormsOfTheInputsShowThePeriodAndWhetherSalvageIsIncluded)
{
    FinanceDocument office = hybridOffice();
    for (const FinanceForm form : {FinanceForm::ConciseInputs, FinanceForm::DetailedInputs}) {
        for (const auto &[salvage, text] : {std::pair(true, "On"), {false, "Off"}}) {
            office.salvageCheck = salvage;
            const Report inputs = financeReport(office, form, {});
            EXPECT_EQ(printed(inputs, "AnalysisPeriod", 1), "20 years");
            EXPECT_EQ(printed(inputs, "SalvageValueCalculations", 1), text);
        }
    }
}

TEST_F(FinanceWindow, PrintCalculatesFirstAndShowsTheChosenForm)
{
    open(harbourOffice());
    // Nothing calculates explicitly after this entry, so "12 years" reaches the heading only if
    // printing does it.
    typeInto("txtYears", "12");
    chooseForm(dialogs, "frmFinanceOptions", "FIPrintOption(4)");
    click(window, "FIPrintCommand");
    const report::Pages &pages = child<ReportWindow>(window, "rptFIShortCompare").pages();
    EXPECT_TRUE(pages.texts(0).contains("NPV Lifecycle Costs ($) - 12 years"));
}

TEST_F(FinanceWindow, AGraphFollowsAtAChangeOfItsTypeAndOutlivesTheWindow)
{
    open(harbourOffice());
    click(window, "finGraphCommand");
    ChildWindow &graph = *shell.window("frmEcGraphFinance");
    const auto picture = [&](const QString &type) {
        click(graph, type);
        return child<Chart>(graph, "ecGraphFinance").picture();
    };
    const QImage first = picture("optGraphType(2)");
    step(onResultsTab);
    // The graph takes up the new system when its type changes, hence the detour over another type
    // before the second picture.
    picture("optGraphType(0)");
    const QImage second = picture("optGraphType(2)");
    EXPECT_NE(second, first);

    emit window.closed();
    // From here on, the fixture's window and document refer to a deleted object. The graph must
    // draw the same picture from what it holds itself.
    delete &window;
    picture("optGraphType(0)");
    EXPECT_EQ(picture("optGraphType(2)"), second);
}
