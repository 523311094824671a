/*
 * Gives the finance tests a window in a test shell, with a temporary document file and scripted
 * dialogs. A test passes a document to open(), which saves and loads it, then works the controls
 * by name and reads back their texts. The results are available through the window itself or its
 * document.
 */
#pragma once

#include "core/finance/Example.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/finance/frmFinance.h"

#include <QComboBox>
#include <gtest/gtest.h>

// Opens a new finance window with a copy of the data that comes with the program.
class FinanceWindow : public testing::Test
{
protected:
    static constexpr const char *totalSavings = "lblGeothermalCosts(20)", *totalCO2 = "lblGeothermalCosts(23)",
                                *simplePayback = "lblGeothermalCosts(24)", *rateOfReturn = "lblGeothermalCosts(26)";
    // The values are the indexes of the controls: onResultsTab gives "updCurrentSystem(1)".
    enum SystemStepper { onInputsTab, onResultsTab }; // both choose the conventional system that is shown

    FinanceWindow() { shell.show(&window); }

    void open(const FinanceDocument &document)
    {
        saveFinanceFile(document, file);
        // A failed ASSERT leaves only this function, and the calling test goes on. The file is
        // written anew at each call, so one test can open several documents in turn.
        ASSERT_TRUE(window.open(file));
    }
    void turnTo(const QString &control) { ::turnTo(window, control); }
    void typeInto(const QString &box, const QString &text)
    {
        turnTo(box);
        type(window, box, text);
    }
    void enter(const QString &box, const QString &text)
    {
        turnTo(box);
        ::enter(window, box, text);
    }
    void step(SystemStepper stepper, Qt::Key key = Qt::Key_Up)
    {
        QTest::keyClick(&child(window, QString("updCurrentSystem(%1)").arg(int(stepper))), key);
    }
    QString shown(const QString &control) const { return child(window, control).property("text").toString(); }
    bool tinted() const { return child(window, "CACalculateCommand(0)").property("stale") == "finance"; }
    void calculate() { click(window, "CACalculateCommand(0)"); }

    // The order matters: file needs folder, and window needs shell.
    const ProgramFolder folder;
    const QString file = folder.path("finance/Test.fin");
    DialogScript dialogs;
    TestShell shell;
    // The fixture does not delete the window. A test that does so must leave both references alone
    // afterwards.
    frmFinance &window = *new frmFinance(shell);
    FinanceDocument &document = window.document;
};
