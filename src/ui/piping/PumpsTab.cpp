/*
 * Builds the tab for circulation pumps and keeps it in step with the document's list of pumps.
 * What is visible and enabled depends on three things: whether there are pumps, which one the
 * window has selected, and whether the summary is shown. The controls get these conditions as
 * functions and so don't store the state themselves. Commands change the list first, then select a
 * pump and mark the document as modified. showPumps() brings the list and the summary table up to
 * date.
 */
#include "PumpsTab.h"

#include "TableExport.h"
#include "frmPiping.h"

#include "core/base/Names.h"
#include "core/piping/ElementTexts.h"
#include "core/piping/PumpLinks.h"
#include "ui/base/ReviewTable.h"
#include "ui/base/Rows.h"
#include "ui/base/Style.h"

#include <QBoxLayout>
#include <QHeaderView>
#include <QListWidget>
#include <QToolButton>

using modResource::GetResString;

// m_pumps refers to the document's own list, so each change made here is a change to the document.
PumpsTab::PumpsTab(frmPiping &window)
    : m_window(window), m_pumps(window.document().circPump), CircPumpList(new QListWidget),
      lsvCircPumps(new ReviewTable("lsvCircPumps"))
{
    FieldSet &fields = window.fields;
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(16, 16, 16, 16);
    column->setSpacing(8);
    auto *commands = new Section("lblPipingTitle(1)", GetResString(Text::CirculationPumpInformation));
    commands->wide(makeCommands());
    column->addWidget(commands);

    CircPumpList->setObjectName("CircPumpList");
    CircPumpList->setFixedWidth(30 * fontMetrics().averageCharWidth());
    lsvCircPumps->horizontalHeader()->setSectionResizeMode(QHeaderView::Stretch);
    lsvCircPumps->setSelectionMode(QAbstractItemView::ExtendedSelection);
    lsvCircPumps->sortBy(0, Qt::AscendingOrder);
    QLabel *noPumps = mutedLabel("PINoCirculationPumpsEnteredLabel", GetResString(Text::NoCirculationPumpInformation));
    noPumps->setAlignment(Qt::AlignCenter);

    auto *row = new QHBoxLayout;
    row->setSpacing(8);
    column->addLayout(row, 1);
    row->addWidget(CircPumpList);
    // These three widgets share one space, and their conditions exclude each other. Without pumps
    // the label is shown. With two pumps, for example, the boxes are shown until m_summaryShown
    // becomes true, and then the table replaces them.
    row->addWidget(fields.control(noPumps).shownWhile([this] { return m_pumps.empty(); }), 1);
    row->addWidget(fields.control(makePumpValueBoxes()).shownWhile([this] { return pump() && !m_summaryShown; }), 1);
    row->addWidget(fields.control(lsvCircPumps).shownWhile([this] { return pump() && m_summaryShown; }), 1);
    // Only linked pumps have values from a calculation.
    QLabel *outOfDate = label("lblPumpsOutOfDate", GetResString(Text::ResultsOutOfDate));
    bold(outOfDate);
    column->addWidget(fields.control(outOfDate).shownWhile(
        [this] { return m_window.hasLinkedPumps() && !m_window.resultsCurrent(); }));
    column->addWidget(makeTotals(), 0, Qt::AlignLeft);

    // Qt reports row -1 if no row is current. It is raised to 0, so that no negative place gets to
    // selectPump().
    connect(CircPumpList, &QListWidget::currentRowChanged, this,
            [this](int place) { m_window.runCommand([&] { m_window.selectPump(std::max(place, 0)); }); });
    fields.onShow([this] { showPumps(); });
}

CirculationPumpInfo *PumpsTab::pump() const
{
    // The pointer leads into the list itself. Adding, sorting or removing pumps can make it point
    // to another pump or to freed memory, so ask for it again after each change and don't store
    // it.
    return m_pumps.empty() ? nullptr : &m_pumps[m_window.selectedPump()];
}

QWidget *PumpsTab::makeCommands()
{
    auto *commands = new QWidget;
    auto *row = new QHBoxLayout(commands);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    for (QWidget *button : makeListCommands())
        row->addWidget(button);
    row->addWidget(makeSummaryCommand());
    row->addWidget(makeExportCommand());
    // The stretch takes the spare width, so the buttons stay together at the left.
    row->addStretch();
    return commands;
}

// Returns the buttons that change the list of pumps.
QList<QWidget *> PumpsTab::makeListCommands()
{
    // `work` changes the list and returns the index of the pump to select afterwards.
    const auto listCommand = [this](const char *name, const char *icon, Text tip, const std::function<int()> &work) {
        // The button keeps its own copy of `work`, because it is used long after this function has
        // returned.
        return m_window.iconCommand(name, icon, tip, [this, work] {
            // The change has to come first, since its result is the place to select in the changed
            // list.
            m_window.selectPump(work());
            m_window.markModified();
        });
    };
    // The size is read when this is called, not when the buttons are made. If a third pump has
    // just been added, the result is 2.
    const auto lastPump = [this] { return int(m_pumps.size()) - 1; };
    QWidget *add = listCommand("PICircPumpNewCommand", "add", Text::NewCirculationPump, [this, lastPump] {
        addUnlinkedPump(m_window.document());
        return lastPump();
    });
    const QList<QWidget *> needPumps{
        listCommand("PICircPumpCopyCommand", "copy", Text::CopyCirculationPump, [this, lastPump] {
            appendCopyOfPump(m_pumps, m_window.selectedPump());
            return lastPump();
        }),
        listCommand("PICircPumpRemoveCommand", "remove", Text::RemoveCirculationPump, [this] {
            // The place is read before the pump is erased, because selectedPump() can give another
            // result for the shorter list. If place 1 of four pumps is removed, the former pump 2
            // moves to place 1 and becomes selected.
            const int place = m_window.selectedPump();
            m_pumps.erase(m_pumps.begin() + place);
            return place; // the next pump; if there is none, selectedPump() returns the last one
        }),
        listCommand("PICircPumpRenumberCommand", "renumber", Text::Sort, [this] {
            // Sorting can move the selected pump, so its old place could now mean another one. The
            // first pump gets selected instead.
            sortPumps(m_pumps);
            return 0;
        }),
        listCommand("PICircPumpClearCommand", "clear", Text::ClearCirculationPumps, [this] {
            m_pumps.clear();
            return 0;
        })};
    // A new pump can be added to an empty list, while the other commands need an existing pump.
    // None of them is enabled while the summary hides the boxes.
    m_window.fields.control(add).enabledWhile([this] { return !m_summaryShown; });
    m_window.fields.controls(needPumps).enabledWhile([this] { return pump() && !m_summaryShown; });
    return QList{add} + needPumps;
}

// Returns the button that shows the summary in place of the boxes, or the boxes again.
QWidget *PumpsTab::makeSummaryCommand()
{
    const auto toggleSummary = [this] {
        // The summary hides the boxes. If one of them had the focus, Qt would give the focus to the units switch, so
        // the list takes the focus first.
        CircPumpList->setFocus();
        m_summaryShown = !m_summaryShown;
    };
    QToolButton *summary =
        m_window.iconCommand("PICircPumpSummaryCommand", "summary", Text::CirculationPumpSummary, toggleSummary);
    summary->setCheckable(true);
    m_window.fields.onShow([this, summary] {
        // Pumps can also disappear while the summary is shown, when the buttons of this tab that
        // change the list are disabled. If the flag stayed true without pumps, both the button for
        // a new pump and the summary button would be disabled, and the user couldn't add a pump
        // here.
        if (!pump())
            m_summaryShown = false; // the last pump was removed
        // A click already toggles a checkable button. This sets it to the real state, for example
        // to unchecked after the reset above.
        summary->setChecked(m_summaryShown);
    });
    m_window.fields.control(summary).enabledWhile([this] { return pump() != nullptr; });
    return summary;
}

QWidget *PumpsTab::makeExportCommand()
{
    QWidget *exporting = m_window.iconCommand("cmdCircPumpSummaryExport", "export", Text::ExportFile, [this] {
        exportTableToChosenFile(*lsvCircPumps, m_window.hasLinkedPumps() ? m_window.remarksOnResults() : QStringList());
    });
    // The table has rows only while the summary is shown, so an export at another time would have
    // no pumps in it.
    m_window.fields.control(exporting).shownWhile([this] { return m_summaryShown; });
    return exporting;
}

// Returns the boxes for the selected pump. No result of Calculate depends on these values, so a change doesn't mark the
// results as out of date.
QWidget *PumpsTab::makePumpValueBoxes()
{
    // The numbers in these names don't follow the order on the page: the shaft power with number 1
    // comes before the input power with number 0.
    static constexpr const char *shaftPowerBox = "EKWPumpPowerText(1)", *inputPowerLabel = "EKWPumpPowerText(0)",
                                *efficiencyBox = "EKWPumpEfficiencyText(0)";
    // The boxes get a function instead of a pointer, because both the selection and the pumps'
    // location in memory can change while the boxes exist.
    const auto selected = [this] { return pump(); };

    auto *page = new Page("Frame5", 1);
    Rows values(m_window.fields, page->left(), "lblPipingTitle(9)", Text::CirculationPumpParameters);
    values.text("PICirculationPumpNameText", Text::PumpName, at(selected, &CirculationPumpInfo::name))
        .withoutInputChanged()
        .acceptedIf([this] { return !pump()->name.trimmed().isEmpty() && hasUniqueName(m_pumps, *pump()); });
    // Without pumps the page is only hidden and its outputs still exist, so they have a value for
    // a null pump, too.
    values.row(Text::LinkedElement, m_window.fields.output(textBox("txtLinkedElement"), [this] {
        return pump() ? pump()->associatedName : QString();
    }));
    values.gap();
    values
        .number("txtCircPumpFlowRate", Text::RequiredFlowRate, at(selected, &CirculationPumpInfo::flowRate),
                fromZero(quantity::requiredFlow).with(&FieldRule::rounds))
        .withoutInputChanged();
    values
        .number("txtCircPumpPressureDrop", Text::RequiredPressureDrop, at(selected, &CirculationPumpInfo::pressureDrop),
                fromZero(quantity::requiredHead))
        .withoutInputChanged();
    values.gap();
    values
        .number(shaftPowerBox, Text::PumpPower, at(selected, &CirculationPumpInfo::pumpPower),
                amountTo(quantity::typedShaftPower, 10000))
        .withoutInputChanged();
    values
        .number(efficiencyBox, Text::PumpMotorEfficiency, at(selected, &CirculationPumpInfo::pumpMotorEfficiency),
                upTo(quantity::motorEfficiency, 100).otherwise(100).with(&FieldRule::rounds))
        .withoutInputChanged();
    values.output(inputPowerLabel, Text::RequiredInputPower,
                  {[this] { return pump() ? pump()->inputPower() : 0; }, quantity::power});
    return page;
}

QWidget *PumpsTab::makeTotals()
{
    // The flow case concerns only linked pumps, but the total power and the number are taken from
    // the whole list.
    ResultTable totals(m_window.fields, 1, "frmCircPumpPower");
    totals.row(QStringList{"lblPumpFlowCase"}, Text::FlowCaseOfLinkedPumps,
               [this](int) { return GetResString(flowCaseNames[m_window.document().flowCase]); });
    totals.row(QStringList{"PICirculationPumpLabel(1)"}, withUnit(Text::TotalCirculationPumpPower, quantity::power),
               [this](int) { return quantity::power.text(totalCircPumpPower(m_pumps), m_window.units()); });
    totals.row(QStringList{"PICirculationPumpLabel(3)"}, Text::TotalNumberOfCirculationPumps,
               [this](int) { return QString::number(m_pumps.size()); });
    ResultRows *widget = totals; // the widget that contains the rows declared above
    return widget;
}

// Shows all pumps in the list, and in the summary while it is shown.
void PumpsTab::showPumps()
{
    // Removing items and setting the current row would otherwise emit currentRowChanged, and the
    // constructor's connection would run a command to select a pump in the middle of this update.
    const QSignalBlocker blocked(CircPumpList);
    // Existing items get new texts. If all items were replaced, the list would lose its scroll position.
    while (CircPumpList->count() > int(m_pumps.size()))
        delete CircPumpList->item(CircPumpList->count() - 1);
    // With three items and five pumps, places 0 to 2 just get new texts, while places 3 and 4
    // first get an empty item. An item is only ever missing at the end, so the comparison with
    // count() is enough.
    for (int place = 0; place < int(m_pumps.size()); ++place) {
        if (place == CircPumpList->count())
            CircPumpList->addItem(QString());
        CircPumpList->item(place)->setText(m_pumps[place].name);
    }
    // This must come after the loop, because the row of a pump that was just added doesn't exist
    // before.
    CircPumpList->setCurrentRow(m_window.selectedPump());
    // Both cases give a temporary list, either a copy of m_pumps or an empty one. The reference
    // keeps it alive until the function ends.
    const PumpList &listed = m_summaryShown ? m_pumps : PumpList(); // a hidden summary needs no rows
    lsvCircPumps->setTable(pumpSummary(listed, m_window.units()),
                           {.textColumns = 1, .sortColumn = 0});
}
