#include "bench/SimulatedOffice.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/Style.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/frmAvgBlock.h"

#include <QApplication>
#include <QComboBox>
#include <QDir>
#include <QLabel>
#include <QSlider>
#include <gtest/gtest.h>

// A borehole design linked to the loads of an office, whose heat pump comes from the catalogue.
class BoreholeCalculation : public testing::Test
{
protected:
    BoreholeCalculation()
    {
        applyStyle(*qApp);
        const SimulatedOffice office(1, 0);
        loads.document().ZoneList = office.document.ZoneList;
        MiniPump &pump = loads.document().ZoneList[0].pump;
        Catalogue catalogue;
        readPumpList(catalogue);
        std::vector<::pump> series;
        readPumps(catalogue, *firstSeries(catalogue), series);
        SetPumpValues(loads.document().ZoneList[0], series.back(), 2, loads.document(), {{67, 70}, {}}, Ending::GoverningSide);
        loads.document().includesHourlyData = true;
        Q_UNUSED(pump);
        shell.show(&loads);
        loads.showDocument(0);

        window.resize(1050, 650);
        shell.show(&window);
        window.link(&loads);
        window.document().patternRows = {4, 2};
        window.document().numberOfYears = 1;
    }
    QString text(const QString &name) { return child<QLabel>(window, name).text(); }
    void choose(int mode)
    {
        auto &box = child<QComboBox>(window, "CATimeModeCbox(1)");
        box.setCurrentIndex(mode);
        emit box.activated(mode);
    }
    void calculate()
    {
        click(window, "CACalculateCommand(1)");
        EXPECT_TRUE(QTest::qWaitFor([&] { return child(window, "CACalculateCommand(1)").isEnabled(); }));
    }
    void see(const char *name)
    {
        QCoreApplication::processEvents();
        window.grab().save(QString("/tmp/bc/%1.png").arg(name));
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmAvgBlock &loads = *new frmAvgBlock(shell);
    frmBHDesign &window = *new frmBHDesign(shell, 1);
};

TEST_F(BoreholeCalculation, AllModes)
{
    calculate();
    see("day");
    child<QSlider>(window, "CAHybridSlider(2)").setValue(25);
    see("tower");
    choose(1);
    see("monthly0");
    calculate();
    see("monthly");
    choose(2);
    dialogs.message("This calculation is quite CPU intensive and may cause your computer to lock up for a few minutes or longer.\nIt is recommended that you use a shorter modeling period (1 year) for initial tests.    Do you still wish to continue?", QMessageBox::NoIcon, "Korvane", QMessageBox::Yes);
    calculate();
    see("hourly");
    for (const char *f : {"Monthly Data", "Hourly Data", "."})
        qDebug() << QDir(folder.path(f)).entryList(QDir::Files);
}
