#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/calc/Calculator.h"

#include <QLabel>
#include <gtest/gtest.h>

struct Entry {
    int box;
    // The texts that are expected: the result while the user types, and then the box and the result after the box was
    // left.
    const char *typed, *typedResult, *left, *result;
};

template <class Window>
static void check(const char *name, Units units, const QStringList &start, const std::vector<Entry> &entries)
{
    const auto box = [&](int i) { return QString("txt%1(%2)").arg(name).arg(i); };
    for (const Entry &entry : entries) {
        TestShell shell;
        shell.system = units;
        auto *window = new Window(shell);
        shell.show(window);
        const auto text = [&](int i) {
            return i ? child<QLineEdit>(*window, box(i)).text() : child<QLabel>(*window, box(0)).text();
        };
        for (int i = 0; i < start.size(); ++i)
            EXPECT_EQ(text(i), start[i]) << i;
        type(*window, box(entry.box), entry.typed);
        EXPECT_EQ(text(0), entry.typedResult) << entry.typed;
        QTest::keyClick(&child(*window, box(entry.box)), Qt::Key_Tab);
        EXPECT_EQ(text(entry.box), entry.left) << entry.typed;
        EXPECT_EQ(text(0), entry.result) << entry.typed;
    }
}

TEST(Calculator, ThermalDiffusivity)
{
    enum { conductivity = 1, drySpecificHeat, dryDensity, moisture }; // the numbers of the boxes
    // The results are as calculated by the program: they guard against change.
    check<frmDiffusivityCalc>("DiffCalc", Units::English, {"1.56", "1.30", "0.200", "100.0", "0.0"},
                              {{conductivity, "2000", "1.56", "1.30", "1.56"},
                               {conductivity, "0", "1.56", "1.30", "1.56"},
                               {dryDensity, "20000", "0.95", "165.0", "0.95"},
                               {dryDensity, "", "1.56", "100.0", "1.56"},
                               {dryDensity, "0.001", "156000.00", "0.0", "156000.00"},
                               {moisture, "10", "1.16", "10.0", "1.16"},
                               {moisture, "100", "0.50", "100.0", "0.50"}});
    check<frmDiffusivityCalc>("DiffCalc", Units::Metric, {"0.145", "2.25", "0.837", "1601.8", "0.0"},
                              {{moisture, "10", "0.108", "10.0", "0.108"}});
}

TEST(Calculator, PumpPower)
{
    enum { head = 1, flow, efficiency }; // the numbers of the boxes
    // The results are as calculated by the program: they guard against change.
    check<frmPumpPowerCalc>("PumpPowerCalc", Units::English, {"1.6", "50.0", "100.0", "80.0"},
                            {{efficiency, "100", "1.3", "100.0", "1.3"},
                             {efficiency, "", "1.6", "80.0", "1.6"},
                             {head, "0.5", "0.016", "0.5", "0.016"},
                             {flow, "12500", "197.3", "12500.0", "197.3"},
                             {flow, "200000", "1.6", "100.0", "1.6"}});
    check<frmPumpPowerCalc>("PumpPowerCalc", Units::Metric, {"1.2", "15.2", "378.5", "80.0"},
                            {{flow, "20000", "62.2", "20000.0", "62.2"}});
}
