#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>
#include <QComboBox>
#include <QLineEdit>

TEST_F(Tour, GridBuilder)
{
    command("mnuGridBuilder");
    ChildWindow &builder = *korvane.active();
    auto &layouts = child<QComboBox>(builder, "cbxAutoBuild");
    const auto choose = [&](int layout) {
        layouts.setCurrentIndex(layout);
        emit layouts.activated(layout);
    };
    choose(2);
    enter(builder, "txtCount(0)", "8");
    enter(builder, "txtCount(1)", "6");
    click(builder, "cmdAutoBuild");
    see();
    choose(3);
    enter(builder, "txtGroup(1)", "2");
    enter(builder, "txtOffset(0)", "16");
    enter(builder, "txtOffset(1)", "11");
    enter(builder, "txtDistance(0)", "6");
    click(builder, "cmdAutoBuild");
    see(builder, "frmGridBuilder circle");
    click(builder, "cmdReview");
    see(builder, "frmGridBuilder review");
    dialogs.message("Would you like to save your Grid file?", QMessageBox::Question, "Korvane", QMessageBox::No);
    builder.close();
}
