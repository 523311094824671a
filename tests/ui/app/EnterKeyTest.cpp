/*
 * Types numbers with Enter after each and checks which box the focus reaches next. One test
 * compares the path with lists written out by hand, another builds a grid by keyboard, and the
 * last compares Enter with Tab on the pages of nine windows. typeNumbers() reports trouble as
 * names, so an empty list means success, while round() walks through a page with one key. Both
 * follow the widget that really has the focus, so the window under test must be the active one.
 */
#include "platform/ClicksAndKeys.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/base/ChildWindow.h"

#include <QComboBox>
#include <QPlainTextEdit>
#include <QTableWidget>

// Presses Enter after each number, as an engineer does who types a column of numbers.
class EnterKey : public OpenProgram
{
protected:
    // Types the numbers, each followed by Enter, beginning in the box `first`. Returns the names of buttons that Enter
    // pressed and of boxes that were out of view. Both are errors.
    static QStringList typeNumbers(const QWidget &window, const QString &first, const QStringList &numbers)
    {
        QStringList wrong;
        // The connections end with this object. Without it, a later click would write to the list
        // after it is gone.
        QObject listener;
        for (const auto *button : window.findChildren<QAbstractButton *>())
            QObject::connect(button, &QAbstractButton::clicked, &listener,
                             [&, button] { wrong << button->objectName(); });
        turnTo(window, first);
        window.parentWidget()->resize(900, 400); // so small that most pages scroll
        // Lets the new size take effect before the focus arrives, so that the page has to scroll
        // to boxes further down.
        QCoreApplication::processEvents();
        child(window, first).setFocus(Qt::TabFocusReason);
        for (const QString &number : numbers) {
            QTest::keyClicks(QApplication::focusWidget(), number);
            QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
            if (QApplication::focusWidget()->visibleRegion().isEmpty())
                wrong << QApplication::focusWidget()->objectName();
        }
        return wrong;
    }
    static QString text(const QWidget &window, const QString &box) { return child<QLineEdit>(window, box).text(); }
};

// For example, array("lblPeak", 13, 12) gives "lblPeak(13)" to "lblPeak(24)".
static QStringList array(const char *name, int first, int count)
{
    QStringList each;
    for (int place = first; place < first + count; ++place)
        each << QString("%1(%2)").arg(name).arg(place);
    return each;
}

TEST_F(EnterKey, LeadsToWhereTheEyeGoesNext)
{
    // Goes column by column: 12 totals, 12 peaks, then the same from place 13 on, which makes 48
    // boxes. Place 12 isn't a stop.
    QStringList months;
    for (const int side : {0, 13})
        months << array("lblTotal", side, 12) << array("lblPeak", side, 12);
    QStringList corrections;
    for (int row = 0; row < 5; ++row)
        corrections << array("CoolingELTText", row, 1) << array("CoolingCorrectionsCapacityFactorText", row, 1)
                    << array("CoolingCorrectionsPowerFactorText", row, 1);
    QStringList ratings = array("CoolingFlowRateText", 0, 2);
    // Goes row by row: after the two flow rates come three rows of five boxes, 17 boxes together.
    for (int row = 0; row < 3; ++row) {
        ratings << array("CoolingEWTText", row, 1);
        for (const char *rating : {"CoolingFR1CapacityText", "CoolingFR1PowerText", "CoolingFR2CapacityText",
                                   "CoolingFR2PowerText"})
            ratings << array(rating, row, 1);
    }
    const QStringList blocks = array("LOGainsText", 0, 4) << "LOHoursText(0)" << array("LOGainsText", 4, 4);
    const QStringList enteredPump =
        QStringList("LOPumpNameText") + array("LOCapacityText", 0, 2) + array("LOPowerText", 0, 2);
    const QStringList coolingTower =
        QStringList{"EKWPumpPowerText(4)", "EKWPumpPowerText(6)"} + array("EKWPumpEfficiencyText", 1, 2);
    const QStringList conditions{"LOInletTempText(0)", "LOInletTempText(1)", "FLFlowRateText"};
    // The order of `boxes` is the expected path of Enter. Where `enters` isn't 0, the further
    // presses must neither press a button nor lead out of view.
    const struct {
        const char *window, *view; // `view` is a button to click first, which shows the boxes
        QStringList boxes;
        int enters = 0; // how often Enter is pressed after the last number
    } rows[] = {
        {"mnuAvgBlock", nullptr, conditions},
        {"mnuAvgBlock", nullptr, enteredPump},
        {"mnuAvgBlock", monthlyLoadsButton, months, 4},
        {"mnuZoneManage", nullptr, conditions},
        {"mnuZoneManage", nullptr, blocks},
        {"mnuResidential", nullptr, {afternoonCooling, afternoonHeating, "LOHoursText(0)", "LOHoursText(1)"}},
        {"mnuCommercial", nullptr, blocks},
        {"NewSurfaceWater", nullptr, array("PIParallelLoopsText", 0, 2) + array("PILoopHeadLossText", 0, 2)},
        {"NewSurfaceWater", nullptr, array("WAHeaderTempText", 0, 4)},
        {"NewBorehole", nullptr, {"FLInletTempText(0)", "FLInletTempText(1)", "FLFlowRateText"}},
        {"NewBorehole", nullptr, coolingTower},
        {"mnuPiping", nullptr, array("FLFlowRateText", 0, 3)},
        {"EditAdd", nullptr, corrections},
        {"EditAdd", nullptr, ratings},
        {"EditAdd", nullptr, array("TestSourceEWTText", 0, 2) + array("TestSourceFlowText", 0, 2)},
        {"mnuThermalConductivity", nullptr, {"txtCalculationInterval(0)", "txtCalculationInterval(1)"}},
    };
    for (const auto &[command, view, boxes, enters] : rows) {
        ChildWindow &window = open(command);
        if (auto *add = window.findChild<QAbstractButton *>("LONewCommand"))
            add->click();
        if (view)
            click(window, view);
        if (window.objectName() == "frmHPEdit" && child<QComboBox>(window, "SeriesCombo").count() == 0) {
            pickEntry(window, "MfgCombo", 2);
            pickEntry(window, "SeriesCombo", 1);
        }
        QStringList numbers;
        // Each box gets its own number, so a number in the wrong box shows. The 48 boxes of the
        // months take 11 to 58.
        for (int number = 11; numbers.size() < boxes.size(); ++number)
            numbers << QString::number(number);
        EXPECT_EQ(typeNumbers(window, boxes.first(), numbers + QStringList(enters, QString())), QStringList())
            << command;
        // A box may show 11 as 11.00, so just the part before the point is compared.
        for (qsizetype i = 0; i < boxes.size(); ++i)
            EXPECT_EQ(text(window, boxes[i]).section('.', 0, 0), numbers[i])
                << command << ' ' << boxes[i].toStdString();
    }
}

TEST_F(EnterKey, LeadsFromTheStartOfATestToItsEnd)
{
    const ChildWindow &window = open("mnuThermalConductivity");
    // Nothing is typed here. Two presses of Enter lead from the start date, past one more stop, to
    // the client name.
    typeNumbers(window, "INStartDateDTPicker", {"", ""});
    EXPECT_EQ(QApplication::focusWidget()->objectName(), "INClientNameText");
}

TEST_F(EnterKey, BuildsAGrid)
{
    const ChildWindow &window = open("mnuGridBuilder");
    pickEntry(window, "cbxAutoBuild", 1);
    // The empty entry leaves the combo box by Enter. At the end the button must have the focus
    // without having been pressed.
    EXPECT_EQ(typeNumbers(window, "cbxAutoBuild", {"", "1", "0", "0", "5", "20", "4", "25"}), QStringList());
    EXPECT_EQ(QApplication::focusWidget()->objectName(), "cmdAutoBuild");
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
    const auto &points = child<QTableWidget>(window, "lstGrid");
    ASSERT_EQ(points.rowCount(), 20);
    // Five points 20 apart in one direction and four points 25 apart in the other give 5 * 4 = 20
    // points. The last one lies at 4 * 20 = 80 and 3 * 25 = 75.
    EXPECT_EQ(points.item(19, 1)->text() + ' ' + points.item(19, 2)->text(), "80.00 75.00");
}

// The pointer must not be null: the casts would accept that, but isChoice() is given the control
// itself.
static bool isInput(const QWidget *control)
{
    return qobject_cast<const QLineEdit *>(control) || qobject_cast<const QPlainTextEdit *>(control) ||
        qobject_cast<const QComboBox *>(control) || isChoice(*control);
}

// Returns the names of the controls that a key reaches on a page, from the first input until a control comes again.
static QStringList round(ChildWindow &window, const QWidget &page, Qt::Key key)
{
    QStringList names;
    QWidget *control = window.nextInFocusChain();
    while (!(page.isAncestorOf(control) && control->isVisible() && control->isEnabled() && isInput(control) &&
             (control->focusPolicy() & Qt::TabFocus) && !control->focusProxy())) {
        // The focus chain is a ring, so coming back to the window means that the page has no
        // input.
        if (control == &window)
            return {};
        control = control->nextInFocusChain();
    }
    control->setFocus();
    for (QList<QWidget *> seen; !seen.contains(QApplication::focusWidget());) {
        seen << QApplication::focusWidget();
        // For Enter, a button or a control off the page is listed too, so that such a stop makes
        // the two lists differ. Tab may stop there, so for Tab these stops are left out.
        if (key == Qt::Key_Return || (isInput(seen.last()) && page.isAncestorOf(seen.last())))
            names << seen.last()->objectName();
        // The list ends here, so it can equal the one for Tab only if this box is the last input
        // of the page.
        if (key == Qt::Key_Return && qobject_cast<QPlainTextEdit *>(seen.last()))
            break; // in this box, Enter begins a new line
        QTest::keyClick(seen.last(), key);
    }
    return names;
}

TEST_F(EnterKey, GoesThroughThePageAsTheTabKeyDoesPastButtons)
{
    for (const char *command : {"NewBorehole", "NewHorizontal", "NewSurfaceWater", "mnuPiping", "mnuFinance",
                                "mnuThermalConductivity", "mnuDiffCalc", "mnuPumpPowerCalc", "mnuMonthlyLoadsImport"}) {
        ChildWindow &window = open(command);
        auto *tabs = window.findChild<QTabWidget *>();
        qsizetype reached = 0;
        for (int tab = 0; tab < (tabs ? tabs->count() : 1); ++tab) {
            if (tabs)
                tabs->setCurrentIndex(tab);
            const QWidget &page = tabs ? *tabs->currentWidget() : window;
            const QStringList byTab = round(window, page, Qt::Key_Tab);
            reached += byTab.size();
            EXPECT_EQ(round(window, page, Qt::Key_Return), byTab) << command << ' ' << tab;
        }
        // Two empty lists are equal too, so at least one page of the window must have had inputs.
        EXPECT_GT(reached, 0) << command;
    }
}
