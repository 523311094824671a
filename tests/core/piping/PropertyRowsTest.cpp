/*
 * Tests the rows of the property table by name, as a user would read and edit them. The fixture
 * holds a document, the key of the selected element and the units; row and categories ask
 * propertyRows for fresh rows on every call, so an edit shows in the next lookup. Changes go
 * through refusalOf or edit into the document itself. The units are part of many row names, so a
 * test must set units before it looks up such a row.
 */
#include "Networks.h"

#include "core/piping/ElementEdits.h"
#include "core/piping/PropertyRows.h"
#include "core/piping/PumpLinks.h"

#include <gtest/gtest.h>

// The names of the tests continue the name of the fixture. Each test starts with a new fixture, so
// edits don't carry over.
class PropertyRowsOf : public testing::Test
{
protected:
    // Returns a copy, as the list of rows lives only as long as the loop. An unknown name throws
    // and so fails the test, instead of passing with an empty row.
    PropertyRow row(const QString &name)
    {
        for (const PropertyRow &row : propertyRows(document, key, units)) {
            if (row.name == name)
                return row;
        }
        throw std::logic_error("no such row: " + name.toStdString());
    }

    // Types the text into a row, or chooses it from the row's list. Returns the message with which the row refuses it.
    QString refusalOf(const QString &name, const QString &text)
    {
        const PropertyRow edited = row(name);
        try {
            // indexOf gives -1 for a text that is not in the list, which is the normal case for
            // typed numbers and names.
            edited.set(text, int(edited.choices.indexOf(text)));
        } catch (const RuntimeError &refusal) {
            return refusal.message();
        }
        return {};
    }

    // For edits that must be accepted: any refusal fails the test and shows its message.
    void edit(const QString &name, const QString &text) { EXPECT_EQ(refusalOf(name, text), ""); }

    QStringList categories()
    {
        QStringList names;
        for (const PropertyRow &row : propertyRows(document, key, units))
            names.append(row.category);
        // Keeps the first of each name, so the result also checks the order in which the
        // categories appear.
        names.removeDuplicates();
        return names;
    }

    PipingDocument document = networkOf("P(C R(C R(C)))");
    // The first circuit. The keys of this network are PKey - 0, CKey - 1, PRRKey - 2, CKey - 3,
    // PRRKey - 4 and CKey - 5.
    QString key = "CKey - 1";
    Units units = Units::English;
};

TEST_F(PropertyRowsOf, eachKindNameItsPipesAndFittings)
{
    const QStringList results{"Velocity", "Flow Rate", "Reynolds Number", "Pressure Drop", "Volume"};
    EXPECT_EQ(categories(), (QStringList{"General", "Pipe 1", "Pipe 2", "Fittings - [Pipe 1]", "Fittings - [Pipe 2]",
                                         "Fittings - [End]"} + results));
    EXPECT_EQ(row("End Fitting #1 Pipe Size").value, "1 in. (25 mm)");

    // A pair has no end fittings, unlike a circuit. The blanks at the end of the pipe names belong
    // to the compared text.
    const QStringList ofPair{"General", "Pipe 1 - [Supply] ", "Pipe 2 - [Return] ", "Fittings - [Supply]",
                             "Fittings - [Return]"};
    key = "PRRKey - 2";
    EXPECT_EQ(categories(), ofPair + results);
    EXPECT_EQ(row("Pipe 2 Fitting #1 Type").value, "None");

    key = "PKey - 0";
    addCirculationPump(document, key);
    addFitting(*document.network.find(key), returnFittings);
    EXPECT_EQ(categories(), ofPair + results + QStringList{"Circulation Pump"});
    EXPECT_EQ(row("Return Fitting #2 Name").value, "Return Fitting");

    // No element has this key, so there are no rows, and no error either.
    key = "PKey - 9";
    EXPECT_EQ(categories(), QStringList());
}

TEST_F(PropertyRowsOf, anElementShowTheChosenFlowCaseInEitherUnits)
{
    PipingUnit &unit = *document.network.find(key);
    // Only the return pipe gets results, and only in this flow case. That is why Pipe 1 shows a
    // flow rate of 0.00 below, and why the case must be chosen for the other numbers to appear.
    unit.pipeSection[returnPipe].pipeFlowInfo[equipmentFlow] = {10, 3, 876.4, 12.5};
    unit.fittingList[endFittings][0].fittingFlowInfo[equipmentFlow].pressureDrop = 1;
    unit.flowResults[equipmentFlow].localPressureDrop = 2;
    unit.flowResults[equipmentFlow].childPressureDropMax = 3;
    unit.flowResults[equipmentFlow].branchTotalPressureDrop = 5;
    unit.localFluidVolume = 30;
    unit.childFluidVolume = 70;
    unit.branchTotalFluidVolume = 100;
    document.flowCase = equipmentFlow;

    // Stored values are English and converted for display: 10 gpm are 0.63 L/s, 12.5 ft are 3.81 m
    // and 30 gal are 113.56 L. The Reynolds number has no unit, so its row name is the same in
    // both systems.
    const struct {
        const char *name, *english, *englishValue, *metric, *metricValue;
    } rows[] = {
        {"Pipe 1 Length", " (ft)", "300.00", " (m)", "91.44"},
        {"Pipe 1 Diameter [Outer]", " (in)", "1.32", " (mm)", "33.4"},
        {"Pipe 2 Diameter [Inner]", " (in)", "1.08", " (mm)", "27.3"},
        {"Pipe 2 Volume", " (gal)", "14.17", " (L)", "53.6"},
        {"Pipe 1 Flow Rate", " (gpm)", "0.00", " (L/s)", "0.00"},
        {"Pipe 2 Flow Rate", " (gpm)", "10.00", " (L/s)", "0.63"},
        {"Pipe 2 Velocity", " (ft/s)", "3.00", " (m/s)", "0.91"},
        {"Pipe 2 Reynolds Number", "", "876", "", "876"},
        {"Pipe 2 Pressure Drop", " (ft. hd)", "12.50", " (m. hd)", "3.81"},
        {"End Fitting #1 Pressure Drop", " (ft. hd)", "1.00", " (m. hd)", "0.30"},
        {"Total Local Pressure Drop", " (ft. hd)", "2.00", " (m. hd)", "0.61"},
        {"Total Child Pressure Drop", " (ft. hd)", "3.00", " (m. hd)", "0.91"},
        {"Total Branch Pressure Drop", " (ft. hd)", "5.00", " (m. hd)", "1.52"},
        {"Total Local Volume", " (gal)", "30.00", " (L)", "113.56"},
        {"Total Child Volume", " (gal)", "70.00", " (L)", "264.98"},
        {"Total Branch Volume", " (gal)", "100.00", " (L)", "378.54"},
    };
    for (const auto &expected : rows) {
        units = Units::English;
        EXPECT_EQ(row(QString(expected.name) + expected.english).value, expected.englishValue) << expected.name;
        units = Units::Metric;
        EXPECT_EQ(row(QString(expected.name) + expected.metric).value, expected.metricValue) << expected.name;
    }
}

TEST_F(PropertyRowsOf, aPipeChangeThatPipeAlone)
{
    units = Units::Metric;
    // 30.48 m are 100 ft and 3.048 m are 10 ft.
    edit("Pipe 2 Length (m)", "30.48");
    edit("Pipe 2 Length, Extra (m)", "3.048");
    edit("Pipe 2 Size", "2 in. (50 mm)");
    units = Units::English;
    EXPECT_EQ(row("Pipe 2 Length (ft)").value, "100.00");
    EXPECT_EQ(row("Pipe 2 Diameter [Inner] (in)").value, "1.94");
    // The volume includes the extra length: 110 ft with an inner diameter of 1.94 in. hold 16.94
    // gal, while 100 ft would hold only about 15.4.
    EXPECT_EQ(row("Pipe 2 Volume (gal)").value, "16.94");
    EXPECT_EQ(row("Pipe 1 Volume (gal)").value, "14.17");
    // A fitting keeps its own size when the size of its pipe changes.
    EXPECT_EQ(row("Pipe 2 Fitting #1 Pipe Size").value, "1 in. (25 mm)");
    // A row without a set function can only be read, as its value is derived.
    EXPECT_FALSE(row("Pipe 2 Volume (gal)").set);
}

TEST_F(PropertyRowsOf, aFittingTakeTheCataloguesValuesUnlessItIsOther)
{
    for (const QString fitting : {"Pipe 1 Fitting #1", "Pipe 2 Fitting #1", "End Fitting #1"})
        edit(fitting + " Type", "Socket U-Bend");
    EXPECT_EQ(row("End Fitting #1 Eqv Length (ft)").value, "35.00");
    EXPECT_FALSE(row("End Fitting #1 Eqv Length (ft)").set);
    edit("Pipe 2 Fitting #1 Pipe Size", "3/4 in. (20 mm)");

    // The fittings on this pipe get its type, too. The catalogue has no lengths for this type.
    edit("Pipe 1 Type", "SDR21");
    EXPECT_EQ(row("Pipe 1 Fitting #1 Eqv Length (ft)").value, "0.00");
    // The end fitting follows the type of Pipe 1, so it loses its length too, while the fitting on
    // Pipe 2 keeps its 35 ft.
    EXPECT_EQ(row("End Fitting #1 Eqv Length (ft)").value, "0.00");
    EXPECT_EQ(row("Pipe 2 Fitting #1 Eqv Length (ft)").value, "35.00");

    edit("Pipe 2 Fitting #1 Type", "Other");
    units = Units::Metric;
    // The unit after the number is accepted. The document stores gallons, and 10 / 3.78541 gives
    // 2.64172.
    edit("Pipe 2 Fitting #1 Volume (L)", "10 liters");
    EXPECT_NEAR(document.network.find(key)->fittingList[returnFittings][0].volume, 2.64172, 1e-5);
    // Choosing Other has dropped the length of 35 ft that came from the catalogue.
    EXPECT_EQ(row("Pipe 2 Fitting #1 Eqv Length (m)").value, "0.00");

    edit("Pipe 2 Type", "SDR17"); // typed values stay
    edit("Pipe 2 Fitting #1 Pipe Size", "2 in. (50 mm)");
    // Choosing Other once more must not clear what was typed. Only another type, such as None
    // below, replaces it.
    edit("Pipe 2 Fitting #1 Type", "Other");
    EXPECT_EQ(row("Pipe 2 Fitting #1 Volume (L)").value, "10.0");
    edit("Pipe 2 Fitting #1 Type", "None");
    EXPECT_EQ(row("Pipe 2 Fitting #1 Volume (L)").value, "0.0");
}

TEST_F(PropertyRowsOf, anElementRefuseWhatMakesNoPipe)
{
    // This pump is there to occupy the name "Pump 1". The pump linked to the circuit is "Pump 2".
    addUnlinkedPump(document);
    addCirculationPump(document, key);
    edit("Pipe 1 Type", "RAUPEX");
    EXPECT_FALSE(row("Pipe 1 Size").choices.contains("3 in. (80 mm)"));
    // The volume of an Other fitting is typed by the user, so the negative volume below can be
    // tried.
    edit("End Fitting #1 Type", "Other");
    const PipingDocument before = document;

    const char *rows[][3] = {
        {"Pipe 1 Length (ft)", "12 m", "Input Error!"},      {"Pipe 1 Length (ft)", "", "Input Error!"},
        {"Pipe 1 Length, Extra (ft)", "-5", "Input Error!"}, {"End Fitting #1 Volume (gal)", "-1", "Input Error!"},
        {"Pipe 2 Type", "JAPAN4", "JAPAN4 pipe doesn't come in the size 1 in. (25 mm). Choose another size."},
        {"Pump Name", "Pump 1", "Name already in use."},     {"Pump Name", "Pump 2", ""},
    };
    for (const auto &[name, text, refusal] : rows) {
        EXPECT_EQ(refusalOf(name, text), refusal) << name;
        // A refused edit must leave the whole document as it was, not just the edited field.
        EXPECT_TRUE(document == before) << name;
    }
}
