#include "ZonePane.h"

#include "LoadsModel.h"
#include "LoadsRules.h"

#include "core/base/TextLists.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QToolButton>
#include <algorithm>

using modResource::GetResString;

ZonePane::ZonePane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *head)
    : Page("LOZoneFrame", 1), m_model(model), m_fields(fields)
{
    setParent(window);
    const auto title = [&model] {
        return model.isZoneManager() && model.zone() ? model.zone()->name + ' ' + GetResString(Text::LoadsPanel)
                                                     : QString();
    };
    Rows about(fields, left(), "LOZoneTitle", title);
    about.section()->setProperty("untitled", !model.isZoneManager()); // the style sheet then leaves out title and line
    if (head)
        about.section()->wide(head);
    about.text("LOZoneReferenceText", Text::ReferenceLabel, at([&model] { return model.zone(); }, &Zone::title));

    addLoadsSection();
    pump = new PumpPane(model, fields, left());
    widenNumberBoxesToHeadings();
}

// Adds the section with the loads: the design day, the full-load hours and the days per week.
void ZonePane::addLoadsSection()
{
    Rows loads(m_fields, left(), "LODesignLoadsFrame", byMode(Text::LoadsInformation, Text::DesignDayLoads));
    const Sides<QList<QWidget *>> blocks = addDesignDay(loads);
    const Row hours = addHours(loads);
    setOrderOfBoxes(blocks, hours);
    addDaysPerWeek(loads);
    addButtons(loads, hours);
}

// Returns a text that differs between Residential and Commercial mode.
Wording ZonePane::byMode(Text residential, Text commercial) const
{
    return [=, this] { return GetResString(m_model.residential ? residential : commercial); };
}

static bool isTypingIn(const QList<QWidget *> &boxes)
{
    return std::ranges::any_of(boxes, &QWidget::hasFocus);
}

// Returns whether the pane shows only a peak load for each side, and hides the other blocks of the design day. It does
// so in Residential mode while these blocks are empty and the user isn't typing there.
bool ZonePane::showsOnlyPeaks() const
{
    const Zone *zone = m_model.zone();
    const bool otherBlocksAreEmpty =
        !zone || (zone->hasNoLoadBesidesPeak(cooling) && zone->hasNoLoadBesidesPeak(heating));
    return m_model.residential && otherBlocksAreEmpty && !isTypingIn(m_hideableBlocks);
}

// Returns the load of a side in a block of the shown zone's design day, for a box that shows and changes it.
FieldValue ZonePane::blockLoad(int block, int side) const
{
    return [=, this] { return m_model.zone() ? &m_model.zone()->gains[block][side] : nullptr; };
}

// Adds the boxes for the loads of the design day, which is divided into four blocks of time. Returns the boxes of each
// side from top to bottom.
//
// In Residential mode, the user needs to enter only a peak load for each side. It is stored in one of the blocks. The
// boxes of the other three are hidden, unless they still hold loads that were entered before.
Sides<QList<QWidget *>> ZonePane::addDesignDay(Rows &loads)
{
    const auto showsWholeDay = [this] { return !showsOnlyPeaks(); };
    loads.section()->addHeads(
        m_fields.output(sideHeading("LOGainsLabel(0)", cooling), byMode(Text::Cooling, Text::HeatGains)),
        m_fields.output(sideHeading("LOGainsLabel(1)", heating), byMode(Text::Heating, Text::HeatLosses)),
        m_fields.output(mutedLabel({}), Text::TimeOfDay).shownWhile(showsWholeDay),
        m_fields.output(mutedLabel({}), unitOf(quantity::blockLoad)));
    Sides<QList<QWidget *>> boxes;
    for (int block = 0; block < 4; ++block) {
        const auto caption = [=, this] {
            return GetResString(showsOnlyPeaks() ? Text::MaximumLoads : textList::timeBlocks[block]);
        };
        Row row = loads.boxPair({elementName("LOGainsText", block), elementName("LOGainsText", block + 4)}, caption,
                                {blockLoad(block, cooling), blockLoad(block, heating)}, fromZero(quantity::blockLoad));
        row.withoutUnit();
        for (const int side : {cooling, heating})
            boxes[side].append(row[side]);
        const bool holdsResidentialPeak = block == Zone::residentialBlock;
        if (!holdsResidentialPeak) {
            row.shownWhile(showsWholeDay);
            // A load in one of these boxes keeps all of them visible. When the user deletes the last load there,
            // showsOnlyPeaks() waits until the cursor has left the box.
            m_hideableBlocks.append({row[cooling], row[heating]});
        }
    }
    return boxes;
}

// Adds the boxes for the full-load hours. In Residential mode they are entered as a running time in percent.
Row ZonePane::addHours(Rows &loads)
{
    const auto caption = [this] {
        return m_model.residential ? GetResString(Text::AnnualRunningTime)
                                   : GetResString(Text::AnnualEquivalentFullLoadHours) + ':';
    };
    const auto hours = [this](int side) { return at([this] { return m_model.zone(); }, &Zone::hours, side); };
    const auto rule = [this] { return m_model.residential ? rules::runningTime : rules::hoursOfYear; };
    return loads.boxPair("LOHoursText", caption, hours, rule).withoutUnit();
}

// Sets the order in which Tab and Enter go through the boxes. Usually they go down the cooling boxes first. If there is
// only a peak load for each side, they go across from cooling to heating.
void ZonePane::setOrderOfBoxes(const Sides<QList<QWidget *>> &blocks, const Row &hours)
{
    const auto peak = [&](int side) { return blocks[side][Zone::residentialBlock]; };
    const QList<QWidget *> across{peak(cooling), peak(heating), hours[cooling], hours[heating]};
    QList<QWidget *> down;
    for (const int side : {cooling, heating})
        down << blocks[side] << hours[side];
    m_fields.onShow([=, this] {
        const QList<QWidget *> &order = showsOnlyPeaks() ? across : down;
        for (qsizetype i = 1; i < order.size(); ++i)
            setTabOrder(order[i - 1], order[i]);
    });
}

// Adds the box for the days per week. In Residential mode it is hidden while it contains the usual 7 days and the user
// isn't typing there.
void ZonePane::addDaysPerWeek(Rows &loads)
{
    Row days = loads.number("LODaysperWeekText", GetResString(Text::DaysPerWeekShort),
                            at([this] { return m_model.zone(); }, &Zone::days), rules::daysPerWeek);
    days.shownWhile([this, box = static_cast<QWidget *>(days)] {
        const bool isUnusual = m_model.zone() && m_model.zone()->days != rules::daysPerWeek.high;
        return !m_model.residential || isUnusual || isTypingIn({box});
    });
}

// Adds the buttons below the loads. In the Zone Manager, also adds a help button behind the boxes of the row `hours`,
// which has the full-load hours or the running time.
void ZonePane::addButtons(Rows &loads, Row hours)
{
    const auto showsWholeDay = [this] { return !showsOnlyPeaks(); };
    calculateHours =
        loads.button("LOEqvHoursCommand(0)", Text::CalculateHours).shownWhile(showsWholeDay).as<QAbstractButton>();
    transfer = loads.button("LOEqvHoursCommand(1)", Text::Transfer).shownWhile(showsWholeDay).as<QAbstractButton>();
    if (m_model.isZoneManager()) {
        runTimeHelp = iconButton("LOHelpRunTimeButton", "help", "?");
        hours.followedBy(runTimeHelp);
        importFromClipboard = iconButton("cmdImport(0)", "import", GetResString(Text::ImportData));
        importFromClipboard->setFocusPolicy(Qt::NoFocus); // the Tab key goes from the loads to the heat pump
        loads.section()->addButton(importFromClipboard);
        m_fields.controls({runTimeHelp, importFromClipboard}).shownWhile([this] { return m_model.residential; });
    } else {
        monthlyLoads = loads.button("LOEqvHoursCommand(2)", Text::MonthlyLoads).as<QAbstractButton>();
    }
}

// Makes the number boxes as wide as the longest heading of a column, so that the columns of all sections are aligned.
void ZonePane::widenNumberBoxesToHeadings()
{
    // This heading is used for measuring. It gets its own text back when the values are shown.
    auto *heading = findChild<QLabel *>("LOGainsLabel(1)");
    int headingWidth = 0;
    for (const Text text :
         {textList::airSideCaptions[cooling], textList::airSideCaptions[heating], Text::HeatLosses}) {
        heading->setText(GetResString(text));
        headingWidth = std::max(headingWidth, heading->sizeHint().width());
    }
    for (QLineEdit *box : findChildren<QLineEdit *>()) {
        const bool isNumberBox = box->minimumWidth() == box->maximumWidth(); // text boxes have no fixed width
        if (isNumberBox)
            box->setFixedWidth(std::max(box->minimumWidth(), headingWidth));
    }
}
