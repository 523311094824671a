#include "ZonePane.h"

#include "LoadsModel.h"
#include "LoadsRules.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"

#include <QCheckBox>
#include <QHBoxLayout>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

ZonePane::ZonePane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *head) : Page("LOZoneFrame", 1)
{
    setParent(window); // fields look for their boxes in the window
    const bool manager = model.manager();
    const auto residential = [&model] { return model.residential; };
    const auto commercial = [&model] { return !model.residential; };

    Section *about = left()->section("LOZoneTitle");
    about->setProperty("untitled", !manager);
    if (head)
        about->wide(head);
    about->row(label("LOLoadsLabel(0)", GetResString(Text::ReferenceLabel) + ':'), textBox("LOZoneReferenceText"));

    // In residential mode the peak of a side is its second block, and the other blocks are hidden.
    Section *loads = left()->section("LODesignLoadsFrame");
    loads->heads(sideHead("LOGainsLabel(0)", 0), sideHead("LOGainsLabel(1)", 1),
                 unitLabel("LOTimeOfDayLabel(0)", GetResString(Text::TimeOfDay)), unitLabel("LOGainsLabel(2)"));
    QStringList blocksOnly{"LOTimeOfDayLabel(0)"};
    for (int block = 0; block < 4; ++block) {
        QWidget *caption = label(element("LOTimeOfDayLabel", block + 1), GetResString(textList::timeBlocks[block]));
        blocksOnly.append(caption->objectName());
        if (block == 1) {
            auto *either = new QWidget;
            auto *row = new QHBoxLayout(either);
            row->setContentsMargins(0, 0, 0, 0);
            row->addWidget(caption);
            row->addWidget(label("LOLoadsLabel(2)", GetResString(Text::MaximumLoads)));
            caption = either;
        } else {
            blocksOnly << element("LOGainsText", block) << element("LOGainsText", block + 4);
        }
        loads->twin(caption, numberBox(element("LOGainsText", block), 0),
                    numberBox(element("LOGainsText", block + 4), 1));
    }
    loads->twin(label("LOLoadsLabel(1)"), numberBox("LOHoursText(0)", 0), numberBox("LOHoursText(1)", 1),
                manager ? iconButton("LOHelpRunTimeButton", "help", "?") : nullptr);
    loads->row(label("LODaysperWeekLabel(0)", GetResString(Text::DaysPerWeekShort)), numberBox("LODaysperWeekText"));
    QList<QWidget *> commands{button("LOEqvHoursCommand(0)", GetResString(Text::CalculateHours)),
                              button("LOEqvHoursCommand(1)", GetResString(Text::Transfer))};
    commands.append(manager
                        ? static_cast<QWidget *>(iconButton("cmdImport(0)", "import", GetResString(Text::ImportData)))
                        : button("LOEqvHoursCommand(2)", GetResString(Text::MonthlyLoads)));
    loads->buttons(commands);

    const auto zoneText = [&model](QString Zone::*text) {
        return [&model, text] { return model.zone() ? &(model.zone()->*text) : nullptr; };
    };
    fields.output({"LOZoneTitle"}, [&model, manager] {
        return manager && model.zone() ? model.zone()->name + ' ' + GetResString(Text::LoadsPanel) : QString();
    });
    fields.bind({"LOZoneReferenceText"}, zoneText(&Zone::title));
    fields.output({"LODesignLoadsFrame"},
                  [=] { return GetResString(residential() ? Text::LoadsInformation : Text::DesignDayLoads); });
    for (int side : {cooling, heating}) {
        fields.output({element("LOGainsLabel", side)}, [=] {
            return GetResString(
                (residential() ? textList::sides : std::array{Text::HeatGains, Text::HeatLosses})[side]);
        });
        for (int block = 0; block < 4; ++block) {
            fields.bind({element("LOGainsText", block + 4 * side)},
                        [&model, block, side] { return model.zone() ? &model.zone()->gains[block][side] : nullptr; },
                        rules::atLeast0(quantity::blockLoad));
        }
        fields.bind({element("LOHoursText", side)},
                    [&model, side] { return model.zone() ? &model.zone()->hours[side] : nullptr; },
                    manager ? rules::hoursOfYear : rules::fullLoadHours);
    }
    fields.unit({"LOGainsLabel(2)"}, quantity::blockLoad);
    fields.output({"LOLoadsLabel(1)"}, [=] {
        return residential() ? GetResString(Text::AnnualRunningTime)
                             : GetResString(Text::AnnualEquivalentFullLoadHours) + ':';
    });
    fields.bind({"LODaysperWeekText"}, [&model] { return model.zone() ? &model.zone()->days : nullptr; },
                rules::daysPerWeek);
    fields.visible({"LOLoadsLabel(1)", "LOHoursText(0)", "LOHoursText(1)"}, [&model] { return model.hours; });
    fields.visible({"LODaysperWeekLabel(0)", "LODaysperWeekText"},
                   [&model] { return model.hours && !model.residential; });
    if (manager) {
        fields.visible(blocksOnly + QStringList{"LOEqvHoursCommand(0)", "LOEqvHoursCommand(1)"}, commercial);
        fields.visible({"LOLoadsLabel(2)", "cmdImport(0)"}, residential);
        fields.visible({"LOHelpRunTimeButton"}, [&model] { return model.hours && model.residential; });
    } else {
        findControl(window, "LOLoadsLabel(2)")->hide();
    }

    pump = new PumpPane(model, fields, left());
    auto *longestHead = findChild<QLabel *>("LOGainsLabel(1)");
    longestHead->setText(GetResString(Text::HeatLosses));
    const int headWidth = longestHead->sizeHint().width();
    for (QLineEdit *box : findChildren<QLineEdit *>()) { // number boxes as wide: the columns of all sections agree
        if (box->minimumWidth() == box->maximumWidth())
            box->setFixedWidth(std::max(box->minimumWidth(), headWidth));
    }
}
