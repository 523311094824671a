#include "Tour.h"

#include "support/Widgets.h"
#include "ui/base/ChildWindow.h"

#include <QComboBox>

static void pick(const QWidget &window, const QString &list, int entry)
{
    auto &box = child<QComboBox>(window, list);
    box.setCurrentIndex(entry);
    emit box.activated(entry);
}

TEST_F(Tour, HeatPumpEditor)
{
    command("EditAdd");
    const ChildWindow &window = *korvane.active();
    pick(window, "MfgCombo", 2);
    pick(window, "SeriesCombo", 1);
    click(window, "TestCommand");
    see();
    click(window, "EditSeriesCommand");
    see(*korvane.active(), "frmHPEdit series");
}
