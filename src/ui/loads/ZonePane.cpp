#include "ZonePane.h"

#include "LoadsModel.h"
#include "LoadsRules.h"

#include "core/base/TextLists.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QToolButton>
#include <algorithm>

using modResource::GetResString;

ZonePane::ZonePane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *head) : Page("LOZoneFrame", 1)
{
    setParent(window);
    const auto title = [&model] {
        return model.isZoneManager() && model.zone() ? model.zone()->name + ' ' + GetResString(Text::LoadsPanel)
                                                     : QString();
    };
    Rows about(fields, left(), "LOZoneTitle", title);
    about.section()->setProperty("untitled", !model.isZoneManager());
    if (head)
        about.section()->wide(head);
    about.text("LOZoneReferenceText", Text::ReferenceLabel, at([&model] { return model.zone(); }, &Zone::title));

    addLoads(model, fields);
    pump = new PumpPane(model, fields, left());
    widenBoxes();
}

// Adds the boxes for the loads of the design day, the full-load hours and the days per week. The design day has four
// blocks. In Residential mode, the user enters the peak load in the second block. The other blocks are hidden while
// they are empty, and the days per week are hidden while they are 7. But no box is hidden while the user is typing
// there.
void ZonePane::addLoads(LoadsModel &model, FieldSet &fields)
{
    const auto zone = [&model] { return model.zone(); };
    const auto typing = [](const QList<QWidget *> &boxes) { return std::ranges::any_of(boxes, &QWidget::hasFocus); };
    const auto peakOnly = [this, &model, typing] {
        const Zone *zone = model.zone();
        return model.isZoneManager() && model.residential
               && (!zone || (zone->hasOnlyPeak(cooling) && zone->hasOnlyPeak(heating))) && !typing(m_otherBlocks);
    };
    const auto blocks = std::not_fn(peakOnly);
    const auto byMode = [&model](Text residential, Text commercial) {
        return [=, &model] { return GetResString(model.residential ? residential : commercial); };
    };
    const auto hoursCaption = [&model] {
        return model.residential ? GetResString(Text::AnnualRunningTime)
                                 : GetResString(Text::AnnualEquivalentFullLoadHours) + ':';
    };
    const auto hoursRule = [&model] {
        return model.residential ? rules::runningTime : rules::hoursOfYear;
    };

    Rows loads(fields, left(), "LODesignLoadsFrame", byMode(Text::LoadsInformation, Text::DesignDayLoads));
    loads.section()->heads(
        fields.output(sideHeading("LOGainsLabel(0)", cooling), byMode(Text::Cooling, Text::HeatGains)),
        fields.output(sideHeading("LOGainsLabel(1)", heating), byMode(Text::Heating, Text::HeatLosses)),
        fields.output(mutedLabel({}), Text::TimeOfDay).shownWhile(blocks),
        fields.output(mutedLabel({}), unitOf(quantity::blockLoad)));
    // The order in which Tab and Enter go through the boxes. Usually they go down the cooling boxes first. If there is
    // only a peak load for each side, they go across from cooling to heating.
    Sides<QList<QWidget *>> down;
    QList<QWidget *> across;
    for (int block = 0; block < 4; ++block) {
        const auto gains = [=](int side) { return [=] { return zone() ? &zone()->gains[block][side] : nullptr; }; };
        const auto caption = [=] {
            return GetResString(peakOnly() ? Text::MaximumLoads : textList::timeBlocks[block]);
        };
        const Row boxes = loads
                              .boxPair({elementName("LOGainsText", block), elementName("LOGainsText", block + 4)},
                                       caption, gains, fromZero(quantity::blockLoad))
                              .withoutUnit()
                              .shownWhile([=] { return block == Zone::residentialBlock || blocks(); });
        (block == Zone::residentialBlock ? across : m_otherBlocks).append({boxes[cooling], boxes[heating]});
        for (const int side : {cooling, heating})
            down[side].append(boxes[side]);
    }
    const auto hoursOf = [zone](int side) { return at(zone, &Zone::hours, side); };
    Row hours = loads.boxPair("LOHoursText", hoursCaption, hoursOf, hoursRule).withoutUnit();
    for (const int side : {cooling, heating}) {
        across.append(hours[side]);
        down[side].append(hours[side]);
    }
    fields.onShow([=] {
        const QList<QWidget *> order = peakOnly() ? across : down[cooling] + down[heating];
        for (qsizetype i = 1; i < order.size(); ++i)
            setTabOrder(order[i - 1], order[i]);
    });
    Row days = loads.number("LODaysperWeekText", GetResString(Text::DaysPerWeekShort), at(zone, &Zone::days),
                            rules::daysPerWeek);
    days.shownWhile([=, &model, box = static_cast<QWidget *>(days)] {
        return !model.residential || (zone() && zone()->days != rules::daysPerWeek.high) || typing({box});
    });

    calculateHours =
        loads.button("LOEqvHoursCommand(0)", Text::CalculateHours).shownWhile(blocks).as<QAbstractButton>();
    transfer = loads.button("LOEqvHoursCommand(1)", Text::Transfer).shownWhile(blocks).as<QAbstractButton>();
    if (model.isZoneManager()) {
        runTimeHelp = iconButton("LOHelpRunTimeButton", "help", "?");
        hours.followedBy(runTimeHelp);
        QWidget::setTabOrder(hours[heating], runTimeHelp);
        paste = iconButton("cmdImport(0)", "import", GetResString(Text::ImportData));
        loads.section()->addButton(paste);
        fields.controls({runTimeHelp, paste}).shownWhile([&model] { return model.residential; });
    } else {
        monthlyLoads = loads.button("LOEqvHoursCommand(2)", Text::MonthlyLoads).as<QAbstractButton>();
    }
}

// Makes the number boxes as wide as the longest heading of a column, so that the columns of all sections are aligned.
void ZonePane::widenBoxes()
{
    auto *heading = findChild<QLabel *>("LOGainsLabel(1)");
    int headingWidth = 0;
    for (const Text text :
         {textList::airSideCaptions[cooling], textList::airSideCaptions[heating], Text::HeatLosses}) {
        heading->setText(GetResString(text));
        headingWidth = std::max(headingWidth, heading->sizeHint().width());
    }
    for (QLineEdit *box : findChildren<QLineEdit *>()) {
        if (box->minimumWidth() == box->maximumWidth())
            box->setFixedWidth(std::max(box->minimumWidth(), headingWidth));
    }
}
