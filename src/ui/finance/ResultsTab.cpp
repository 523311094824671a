#include "FinanceTabs.h"
#include "InputRows.h"

#include "ui/base/Caption.h"
#include "ui/base/Steppers.h"
#include "ui/base/Style.h"

#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

static Section *addCommands(frmFinance &window, PageColumn *column)
{
    QToolButton *graph = iconButton("finGraphCommand", "graph", GetResString(Text::FinanceGraph));
    keepPlaceWhileHidden(graph);
    window.fields.onShow([&window, graph] { graph->setVisible(window.hasResults()); });
    QObject::connect(graph, &QToolButton::clicked, &window, &frmFinance::finGraphCommand_Click);
    // After another system was selected with this stepper, the results must be current. The stepper on the Conventional
    // tab doesn't calculate them, because there the user may still be typing the inputs.
    Stepper *system = conventionalSystemStepper(window, 1);
    QObject::connect(system, &Stepper::stepped, &window, &frmFinance::bringResultsUpToDate);

    Section *section = column->section({}, GetResString(Text::EstimatedCostResults));
    section->line({window.calculateCommand("CACalculateCommand(0)"), graph, caption({}, Text::System), system});
    return section;
}

static Section *addAnalysisPeriod(frmFinance &window, PageColumn *column)
{
    enum Source { Import, Manual };
    FinanceDocument &document = window.document;
    const auto choose = [&document](Source chosen) {
        document.importedPeriod = chosen == Import;
        if (document.importedPeriod)
            document.numberOfYears = document.importedYears.value_or(document.numberOfYears);
    };
    const Row source = window.fields.options({"optImport(0)", "optImport(1)"}, {Text::Import, Text::Manual},
                                             {[&] { return document.importedPeriod ? Import : Manual; }, choose});
    const Row years = window.fields.bind(numberBox("txtYears"), &document.numberOfYears, input::period)
                          .editableWhile([&] { return !document.importedPeriod; });
    QLabel *unit = mutedLabel("lblYearsUnit", input::period.quantity->unit(window.units()));
    Section *section = column->section({}, GetResString(Text::AnalysisPeriod));
    section->line({source[Import], source[Manual], years, unit});
    return section;
}

// Adds the headings of a cost table. The heading of the conventional system has three lines: a caption, the name of the
// cooling equipment, and the name of the heating equipment.
static void addCostHeads(frmFinance &window, ResultTable &table, int firstNameIndex)
{
    table.heads({Text::GeothermalTab, Text::Alternate});
    for (int side : {cooling, heating}) {
        const auto name = [&window, side] {
            const FinanceDocument &shown = window.calculated();
            return nameOf(shown.alternateSystem[shown.currentSystem].equipmentName[side]);
        };
        const bool isLastLine = side == heating; // the caption of the costs that follow stands beside this line
        const Row heads = table.heads({"", name}, isLastLine ? GetResString(Text::VariableCosts) : QString());
        auto *label = heads[1].as<QLabel>();
        label->setObjectName(elementName("lblAltSystemName", firstNameIndex + side));
        colour(label, colours::side[side]);
    }
}

// Adds a table that compares the costs of the geothermal system with those of the selected conventional one: the costs
// of a year, or the present values of all years.
static void addCostTable(frmFinance &window, PageColumn *column, Period period)
{
    ResultTable table(window.fields, 2);
    const auto add = [&](const CostLine &line) {
        const int box = line.boxNumber(period);
        return table.row({elementName("lblGeothermalCosts", box), elementName("lblAlternateCosts", box)},
                         line.caption(), [&window, line, period](int cell) {
                             return comparedCostRow(window.calculated(), line, period).cells[cell];
                         });
    };
    // Two headings name the cooling and the heating equipment. Their control names are "lblAltSystemName(0)" and (1) in
    // the annual table, and (2) and (3) in the other one.
    const int firstNameIndex = period == Period::LifeCycle ? 2 : 0;
    addCostHeads(window, table, firstNameIndex);
    std::ranges::for_each(variableCostLines(), add);
    if (period == Period::LifeCycle) {
        table.gap();
        table.heads({"", ""}, GetResString(Text::FixedCosts));
        std::ranges::for_each(fixedCostLines(), add);
        table.gap();
    }
    const Row totals = add(totalLine(period));
    for (QWidget *label : std::initializer_list<QWidget *>{totals.caption(), totals[0], totals[1]})
        bold(label);
    column->section({}, GetResString(period == Period::LifeCycle ? Text::LifeCycle : Text::Annual))
        ->wide(table);
}

// Adds the table with single figures such as the payback time, and the notes that explain some of them.
static void addFinancialMetrics(frmFinance &window, PageColumn *column)
{
    // The numbers in the control names, such as "lblGeothermalCosts(19)". They are fixed, because the program's tests
    // find the controls by their names. No control has the numbers 22 and 25.
    static constexpr ByChoice<FinanceMetric, int, financeMetrics.size()> controlNumbers{
        {19, 20, 21, 23, 24, 26, 27, 28}};
    ResultTable table(window.fields, 2);
    const auto addNote = [&table](const QString &name, Text words) {
        QLabel *note = label(name, GetResString(words));
        colour(note, colours::muted);
        table.note(note);
        return note;
    };
    table.heads({"", ""}, GetResString(Text::FinancialMetrics));
    for (const FinanceMetric metric : financeMetrics) {
        const auto row = [&window, metric] { return metricRow(window.calculated(), metric, window.units()); };
        const Row made = table.row(
            {elementName("lblGeothermalCosts", controlNumbers[metric]), elementName("lblAnalysisUnits", int(metric))},
            [row] { return row().caption; }, [row](int column) { return row().cells[column]; });
        made[1].as<QLabel>()->setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
        made[1].as<QLabel>()->setContentsMargins(0, 0, 0, 0); // a unit stands close to its number
        colour(made[1].as<QLabel>(), colours::muted);
        if (metric == FinanceMetric::SimplePayback) {
            window.fields.control(addNote("lblLoopPriceNote", Text::LoopHasNoPrice)).shownWhile([&window] {
                return window.hasResults() && window.calculated().loopHasNoPrice();
            });
        }
        if (metric == FinanceMetric::IRR)
            addNote("lblIRRNote", Text::RateOfReturnNote);
    }
    column->section({}, GetResString(Text::Analysis))->wide(table);
}

void addResultsTab(frmFinance &window)
{
    Page *page = window.addTab(Text::Results);
    const Section *commands = addCommands(window, page->left());
    addCostTable(window, page->left(), Period::LifeCycle);
    // The sections above the two cost tables get the same height, so that the tables begin on the same line.
    addAnalysisPeriod(window, page->right())->setMinimumHeight(commands->sizeHint().height());
    addCostTable(window, page->right(), Period::Annual);
    addFinancialMetrics(window, page->right());
}
