/*
 * Builds rows of captions, boxes, units and buttons and works them as a user would, with real
 * clicks and keys. Rows creates the controls and ties them to variables of the test, while
 * FieldSet shows the values in the chosen units and takes entries back into the variables. Values,
 * conditions, captions and rules that are given as functions are looked up again at show(), so a
 * test changes a variable and then shows the fields once more. The tests find controls by the name
 * of their row with a suffix such as ".caption", ".unit" or "(1)".
 */
#include "ui/base/Rows.h"

#include "core/base/Clock.h"
#include "ui/base/Caption.h"
#include "ui/base/SpokenNames.h"

#include <QAccessible>
#include <QApplication>
#include <QComboBox>
#include <QPushButton>
#include <QRadioButton>
#include <QTest>
#include <gtest/gtest.h>

class RowsTest : public testing::Test
{
protected:
    // Values are filled in before the window appears. The window must be active and its events
    // handled, or the boxes wouldn't get the keyboard focus that the tests type into.
    void show(Units units = Units::English)
    {
        fields.show(units);
        window.show();
        window.activateWindow();
        QApplication::processEvents();
    }
    QWidget *control(const QString &name) { return requireControl(&window, name); }
    QString text(const QString &name) { return control(name)->property("text").toString(); }
    // The click moves the focus, which also finishes the entry in the box that had it before.
    // Selecting everything makes the keys replace the old text.
    void type(const QString &name, const char *keys)
    {
        auto *box = static_cast<QLineEdit *>(control(name));
        QTest::mouseClick(box, Qt::LeftButton);
        box->selectAll();
        QTest::keyClicks(box, keys);
    }

    double depth = 10;
    bool holds = true;
    // It reads the variable when it is asked, so a test can change holds after the row was made.
    const Condition condition = [this] { return holds; };
    // The order of these three matters: fields is built on window, and rows on both.
    PageColumn window;
    FieldSet fields{&window};
    Rows rows{fields, &window, "Frame", Text::Soil};
};

TEST_F(RowsTest, oneLineMakesCaptionBoxAndUnit)
{
    rows.number("Depth", Text::Depth, &depth, fromZero(quantity::length));
    show();
    EXPECT_EQ(text("Depth.caption") + text("Depth") + text("Depth.unit"), "Depth:10.0ft");
    show(Units::Metric);
    EXPECT_EQ(text("Depth.caption") + text("Depth") + text("Depth.unit"), "Depth:3.0m");
    // 6.096 m / 0.3048 = 20 ft. The variable stays in English units whatever the window shows.
    type("Depth", "6.096");
    EXPECT_DOUBLE_EQ(depth, 20);
}

TEST_F(RowsTest, aRowComesAndGoesWhole)
{
    double share = 1;
    // The conditions also apply to the unit and the button, which are added later.
    rows.number("Share", Text::Depth, &share, fromZero(quantity::plain))
        .shownWhile(condition).shownWhile([] { return true; }).unit("%").followedBy(button("Help"));
    // It begins hidden, so the second pass also proves that a row can come back.
    for (const bool shown : {false, true}) {
        holds = shown;
        show();
        for (const char *part : {"Share.caption", "Share", "Share.unit", "Help"})
            EXPECT_EQ(control(part)->isVisible(), shown) << part;
    }
    // Positions are mapped to the window, because x() alone counts from the parent, which may
    // differ between the parts.
    const auto left = [this](const char *part) { return control(part)->mapTo(&window, QPoint()).x(); };
    EXPECT_GT(left("Share.unit"), left("Share") + control("Share")->width());
    EXPECT_GT(left("Help"), left("Share.unit"));
}

TEST_F(RowsTest, aDisabledRowIsGreyALockedOneOnlyInItsBoxes)
{
    rows.number("Unused", Text::Depth, &depth, fromZero(quantity::length)).enabledWhile(condition);
    // The repeated row follows the condition of the row it repeats: its box is locked too, while
    // its caption stays black.
    rows.repeat("Again",
                rows.number("Given", Text::Depth, &depth, fromZero(quantity::length)).editableWhile(condition));
    holds = false;
    show();
    for (const char *grey : {"Unused.caption", "Unused", "Unused.unit", "Given", "Again"})
        EXPECT_FALSE(control(grey)->isEnabled()) << grey;
    for (const char *black : {"Given.caption", "Given.unit", "Again.caption"})
        EXPECT_TRUE(control(black)->isEnabled()) << black;
}

TEST_F(RowsTest, noConditionUnlocksABoxWithoutAValue)
{
    // The condition holds here, so it is the missing value alone that locks the box.
    rows.number("Depth", Text::Depth, []() -> double * { return nullptr; }, fromZero(quantity::length))
        .editableWhile(condition);
    show();
    EXPECT_FALSE(control("Depth")->isEnabled());
}

TEST_F(RowsTest, eachBoxOfATwinHasItsValueRuleAndEvents)
{
    Sides<double> inlet{90, 40};
    QString events;
    rows.addEventsToRows({.finished = [&] { events += "all "; }});
    // Both boxes refuse 300, as it is above 212, but each has its own replacement. That shows
    // which rule was applied to which box.
    const Row boxPair = rows.boxPair("Inlet", Text::InletTemperatures, &inlet,
                                     {upTo(quantity::temperature, 212).outOfRangeBecomes(85),
                                      upTo(quantity::temperature, 212).outOfRangeBecomes(45)});
    boxPair[heating].onFinished([&] { events += "heating "; });
    show();
    type("Inlet(0)", "300");
    type("Inlet(1)", "300");
    // Typing in the second box finished the first one by taking its focus. Nothing takes the focus
    // from the second, so its entry is finished here.
    fields.acceptOrUndoEntryInFocusedBox();
    EXPECT_EQ(inlet, (Sides<double>{85, 45}));
    // The first "all" is from box 0. Box 1, the heating side, then runs the handler of all rows
    // before its own.
    EXPECT_EQ(events, "all all heating ");
}

TEST_F(RowsTest, aRuleGivenAsAFunctionIsAskedWheneverValuesAreShown)
{
    rows.number("Size", Text::Depth, &depth,
                [this] { return fromZero(holds ? quantity::length : quantity::diameter); });
    show(Units::Metric);
    holds = false;
    show(Units::Metric);
    // The number 10 is unchanged, but it now counts as inches: 10 * 25.4 = 254.0 mm. Likewise 50.8
    // mm is stored as 2.
    EXPECT_EQ(text("Size") + text("Size.unit"), "254.0mm");
    type("Size", "50.8");
    EXPECT_DOUBLE_EQ(depth, 2);
}

TEST_F(RowsTest, choicesStoreTheValuesOfTheirEntriesNotTheirPlaces)
{
    enum class Fuel { Power, Oil, Gas, Wood } fuel = Fuel::Wood;
    // Wood is offered just as long as it is the current value, so an old choice can be shown but
    // not chosen again.
    const auto offered = [&] {
        QList<ListEntry> entries{{Fuel::Gas, "gas"}, {Fuel::Oil, "oil"}};
        return fuel == Fuel::Wood ? entries << ListEntry(Fuel::Wood, "wood") : entries;
    };
    auto *list = rows.list("Fuel", Text::Soil, offered, &fuel).as<QComboBox>();
    const Row options = rows.optionLine("Option", QList<ListEntry>{{Fuel::Gas, "gas"}, {Fuel::Power, "power"}}, &fuel);
    show();
    EXPECT_EQ(list->currentText(), "wood");
    // Home chooses the first entry, gas. Its place is 0 but its value is 2, so storing the place
    // would give Power.
    QTest::keyClick(list, Qt::Key_Home);
    EXPECT_EQ(fuel, Fuel::Gas);
    EXPECT_EQ(list->count(), 2);
    EXPECT_TRUE(options[0].as<QRadioButton>()->isChecked());
    options[1].as<QRadioButton>()->click();
    EXPECT_EQ(fuel, Fuel::Power);
    // Power isn't among the entries of the list, so the list shows no choice instead of a wrong
    // one.
    EXPECT_EQ(list->currentIndex(), -1);
}

TEST_F(RowsTest, aButtonWorksOnWhatIsBeingTypedAndTheResultsFollow)
{
    double total = 0;
    rows.number("Depth", Text::Depth, &depth, upTo(quantity::length, 100).outOfRangeBecomes(6));
    const Row add = rows.button("Add", Text::Add, [&] { total += depth; });
    const Row clear = rows.button("Clear", Text::Clear);
    ResultTable results(fields, 3);
    results.row("Total", Text::Total, [&](int column) { return QString::number(total * (column + 1)); });
    rows.section()->wide(results);
    show();
    type("Depth", "0");
    // click() doesn't move the focus, so the entry in Depth is still unfinished. The button has to
    // finish it before its action runs: 0 is refused and becomes 6, and the total is 6, not 10.
    add.as<QPushButton>()->click();
    // Column 2 shows 6 * (2 + 1) = 18.
    EXPECT_EQ(text("Total(0).caption") + text("Total(0)") + ' ' + text("Total(2)"), "Total:6 18");
    EXPECT_EQ(add.as<QPushButton>()->y(), clear.as<QPushButton>()->y());
}

TEST_F(RowsTest, whatIsTypedAfterAStepReplacesTheNumber)
{
    int trenches = 1;
    rows.stepped("Trenches", Text::Depth, &trenches, countTo(1000));
    show();
    type("Trenches", "4");
    QTest::mouseClick(control("TrenchesUp"), Qt::LeftButton);
    EXPECT_EQ(trenches, 5);
    // After the step the box has the focus with its number selected. Otherwise the 6 would be
    // added to the 5 instead of replacing it.
    QTest::keyClicks(QApplication::focusWidget(), "6");
    EXPECT_EQ(trenches, 6);
}

TEST_F(RowsTest, aDateIsWhatWasTyped)
{
    // With a fixed today, the century of a two-digit year can't depend on the day the test runs:
    // 98 is 1998 and 25 is 2025.
    setClock([] { return QDateTime(QDate(2026, 12, 27), QTime(12, 0)); });
    // A default-constructed QLocale copies the current default, so this keeps what has to be
    // restored at the end.
    const QLocale english;
    // The short date of the C locale depends on the version of Qt.
    const QByteArray inC = QLocale::c().toString(QDate(2025, 1, 31), QLocale::ShortFormat).toUtf8();
    const struct {
        const char *locale, *typed;
        QDate date;
        const char *shown;
    } cases[]{
        {"en_US", "3/9/2021", {2021, 3, 9}, "3/9/2021"},    {"en_US", "02/29/2028", {2028, 2, 29}, "2/29/2028"},
        {"en_US", "12-31-98", {1998, 12, 31}, "12/31/1998"}, {"en_US", "2/30/2021", {2024, 2, 29}, "2/29/2024"},
        {"en_US", "3/9/202", {2024, 2, 29}, "2/29/2024"},    {"de_DE", "31.12.2025", {2025, 12, 31}, "31.12.2025"},
        {"de_DE", "3.4.25", {2025, 4, 3}, "03.04.2025"},     {"sv_SE", "2025-1-31", {2025, 1, 31}, "2025-01-31"},
        {"C", inC, {2025, 1, 31}, inC},                      {"en_US", "2021-03-09", {2021, 3, 9}, "3/9/2021"},
    };
    for (const auto &[locale, typed, expected, shown] : cases) {
        QLocale::setDefault(QLocale(locale));
        // An entry that is no date, such as 2/30/2021, must leave this one in place.
        QDate date(2024, 2, 29);
        PageColumn page;
        FieldSet dates(&page);
        Rows(dates, &page, "Frame", Text::ProjectInformation).date("Date", Text::Date, &date);
        dates.show();
        page.show();
        page.activateWindow();
        QApplication::processEvents();
        auto *box = page.findChild<QLineEdit *>("Date");
        box->setFocus();
        box->selectAll();
        QTest::keyClicks(box, typed);
        dates.acceptOrUndoEntryInFocusedBox();
        EXPECT_EQ(date, expected) << locale << ' ' << typed;
        EXPECT_EQ(box->text(), shown) << typed;
    }
    // Both the locale and the clock are shared by the whole process, so put them back for later
    // tests.
    QLocale::setDefault(english);
    setClock([] { return QDateTime::currentDateTime(); });
}

TEST_F(RowsTest, aScreenReaderCallsControlsByTheirCaption)
{
    Sides<double> flow{1, 2};
    rows.number("Depth", [this] { return holds ? "Depth:" : "Length:"; }, &depth, fromZero(quantity::length));
    rows.boxPair("Flow", Text::FlowRate, &flow, fromZero(quantity::plain));
    show();
    const auto name = [this](const char *control) { return this->control(control)->accessibleName(); };
    EXPECT_EQ(name("Depth") + name("Flow(1)"), "DepthFlow Rate (Heating)");
    // The caption is a function too, and the spoken name must follow it, without the colon.
    holds = false;
    show();
    EXPECT_EQ(name("Depth"), "Length");

    // A control without a caption is named after the text before it.
    rows.section()->line({label({}, "From:"), numberBox("From"), label({}, "To:"), numberBox("To")});
    rows.section()->row(label({}, "Pipe:"), beside(listBox("Type"), listBox("Size")));
    // This comes after the lines above were made, because it names the controls it finds in the
    // window. Both lists stand after one label and share its name.
    addMissingSpokenNames(window);
    EXPECT_EQ(name("From") + name("To") + name("Type") + name("Size"), "FromToPipePipe");
    // Qt reports the chosen entry of a list as its name, so the caption is the description.
    const auto *list = QAccessible::queryAccessibleInterface(control("Type"));
    EXPECT_EQ(list->text(QAccessible::Description), "Pipe");
}
