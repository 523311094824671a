/*
 * Checks how tables of hourly or monthly loads, as spreadsheets and simulation programs export
 * them, become rows in kBtu and kBtu/h. The reader has to find the separator, the decimal sign,
 * the heading, the unit and the columns by itself. Three outcomes are told apart: a table read
 * without remark, one read with doubts about its columns, and one refused with a message that
 * names the place. Small made-up files stand for each case, and pairs that differ in one detail
 * mark the border between accepting and refusing. The last test covers the lenient mode, which
 * accepts tables that the strict one refuses.
 */
#include "core/loads/LoadsTable.h"

#include "core/base/LineFile.h"
#include "platform/TextLibrary.h"

#include <QElapsedTimer>
#include <QTemporaryDir>
#include <gtest/gtest.h>

// Repeats one row for a whole year of 8760 hours. A smaller count leaves room for a row that
// differs, so that a test can place it at a known line.
static QByteArray hours(const char *row, int count = 8760) { return (QByteArray(row) + "\r\n").repeated(count); }
static QByteArray months(const char *row) { return hours(row, 12); }

// The lenient mode has to be asked for, so the tests are strict unless they say otherwise.
static LoadsTable read(const QByteArray &content, bool asLenientAsEarlierVersions = false)
{
    const QTemporaryDir folder;
    writeFile(folder.filePath("loads.csv"), content);
    return readLoadsTable(folder.filePath("loads.csv"), asLenientAsEarlierVersions);
}

TEST(LoadsTable, readsWhatSpreadsheetsExport)
{
    // The expected messages are compared as text, so the real texts must be loaded first.
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    // Turns kilowatts into kBtu/h, and kWh into kBtu: 1 kW is about 3.412 kBtu/h. Expected values
    // without this factor are in kBtu already or come from a table that names no unit.
    constexpr double kW = 1 / 0.2931;
    const auto inOrder = [](int firstLine) { // all columns of a file without headings are doubtful
        return QStringList{QString("Line %1, column 1: Cooling").arg(firstLine),
                           QString("Line %1, column 2: Heating").arg(firstLine)};
    };
    // The side follows from the meaning of a heading, not from the word "heat": heat gain and heat
    // injection are cooling, heat loss and extraction are heating. Numbers depend on the
    // separator. Between semicolons 1,500 is 1.5, but in quotes between commas "1,500" W is 1500
    // W, and 12.500,5 is 12500.5. In "Btu x 103" the number means 10³, so the column is in kBtu,
    // whereas in "Cooling room 103 W" it belongs to the room. A heading above two columns also
    // holds for the empty cell to its right.
    const struct {
        QByteArray content;
        // In a table of months the order is cooling total, cooling peak, heating total, heating
        // peak. For hours the last two values are left at 0, and the test checks that as well.
        // Since the last row is compared, a line with totals below the data must not be counted as
        // a load.
        std::array<double, 4> last; // last row: cooling and heating; for months, total and peak of each side
        // Becomes false if no unit applies to the chosen columns. A unit in the title, as in "Size
        // (kW),100" or "School (W wing)", or one at a column that isn't used, as in "Heating
        // electricity (kW)", doesn't count.
        bool namesUnit = true;
        // A doubt gives the side, the heading chosen and, where there was a rival, the heading
        // passed over. "Heating valve open" is named as a rival while "Heating" has no unit of its
        // own, but no longer once the heading is "Heating (kW)".
        QStringList columnDoubts = {};
    } files[] = {
        {hours("1.5,2.5"), {1.5, 2.5}, false, inOrder(1)},
        {hours("1,5;2,5"), {1.5, 2.5}, false, inOrder(1)},
        {hours("450.5,3"), {450.5, 3}, false, inOrder(1)},
        {hours("450,0"), {450, 0}, false, inOrder(1)},
        {hours("450,0", 8000) + hours("450,12", 760), {450, 12}, false, inOrder(1)},
        {"Heating plant study\nSize (kW),100\n" + hours("1.5,\t2.5,a note; more"), {1.5, 2.5}, false, inOrder(3)},
        {"School (W wing)\nSite,Hour,Cooling,Heating\n" + hours("Market,0-1,1,2"), {1, 2}, false},
        {"Site,Cooling,Heating\n" + hours("Maxwell School,1,2"), {1, 2}, false},
        {"Heat gain,Heat loss\n" + hours("1,2") + "Total,8760,17520", {1, 2}, false},
        {"Wärme (kW);Kälte (kW)\n" + hours("1;2"), {2 * kW, kW}},
        {"Extraction (kWth),Heat injection [kW]\n" + hours("1,2"), {2 * kW, kW}},
        {"Chauffage (Btu x 1000),Rafraîchissement (1000 Btu/h)\n" + hours("1,2"), {2, 1}},
        {"Cooling (kW),Heating (kW),Solar heat gain (kW),Chiller (kW)\n" + hours("1,2,3,4"),
         {kW, 2 * kW},
         true,
         {"Cooling: Cooling (kW), not Solar heat gain (kW)"}},
        {"Heating electricity (kW),Heating load,Cooling load\n" + hours("1,2,3"), {3, 2}, false},
        {"Heating (zone 1) (kW/peak),Cooling (total) (kWh/month)\n" + hours("1,2"),
         {2 * kW, kW},
         true,
         {"Heating: Heating (zone 1) (kW/peak)"}},
        {"Electric room cooling load,Heating load temperature,Heating load\n" + hours("1,2,3"),
         {1, 3},
         false,
         {"Cooling: Electric room cooling load"}},
        {"Cooling (School),Heating (incl. hot water)\n" + hours("1,2"),
         {1, 2},
         false,
         {"Cooling: Cooling (School)", "Heating: Heating (incl. hot water)"}},
        {"\"Cooling (Zone 1, kW)\",Heating (thermal kW)\n" + hours("1,2"),
         {kW, 2 * kW},
         true,
         {"Cooling: Cooling (Zone 1, kW)"}},
        {"\"Heating \"\"north, south\"\" (kW)\",\"Cooling\r\n(kW)\"\n" + hours("1,2"),
         {2 * kW, kW},
         true,
         {"Heating: Heating \"north, south\" (kW)"}},
        {"Cooling (kW),Heating (kW)\n" + hours("950,2", 8759) + "-0.9,2\n", {0, 2 * kW}},
        {"Metric\nCooling,Heating\n" + hours("1,2"), {kW, 2 * kW}},
        {"\xEF\xBB\xBFHour;Heating (kW);Cooling (kW)\n" + hours("7;1,500;2,250"), {2.25 * kW, 1.5 * kW}},
        {"Date,Outdoor (°C),cooling_W,heating_W\n" + hours("2025-01-01 00:00,-5,1500,250"), {1.5 * kW, 0.25 * kW}},
        {"Time,Cooling,Heating\n" + hours("25-01-01 00:00,1,2"), {1, 2}, false},
        {"Cooling (W),Heating (W)\n" + hours("0.000,68.125"), {0, 0.068125 * kW}},
        {"Cooling (W),Heating (W)\n" + hours("\"1,500\",\"22,500\""), {1.5 * kW, 22.5 * kW}},
        {"Cooling (kW),Heating (W)\n" + hours("12.345,1500"), {12.345 * kW, 1.5 * kW}},
        {"Datum;Heizlast [W];Kühllast [W]\n" + hours("01.01.2025 00:00;12.500,5;0"), {0, 12.5005 * kW}},
        {"\tHeating\tCooling\n\tBtu/h\tkBtu/h\n" + hours("\t1 500\t2.5"), {2.5, 1.5}},
        {"Loads in kW\nHeating,Heat pump cooling\n" + hours("\"1,5\",\"2,5\""),
         {2.5 * kW, 1.5 * kW},
         true,
         {"Cooling: Heat pump cooling"}},
        {"Heating COP,Heating (kWh),Cooling (kWh)\n" + hours("4,1,2"), {2 * kW, kW}},
        {"Month,Heating peak (kW),Heating (kWh),Peak cooling (Btu/h),Cooling total (kBtu)\n" +
             months("Jan,1,\"18,600\",3000,4") + "Total,1,2,3,4\n",
         {4, 3, 18600 * kW, kW}},
        {";Heating;;Cooling;\nMonth;Total;Peak;Total;Peak\n;kWh;kW;kWh;kW\n" + months("1;1;2;3;4"),
         {3 * kW, 4 * kW, kW, 2 * kW}},
        {"Cooling,Heating\n" + hours("1,2") + "Jahr,8760,17520\n", {1, 2}, false},
        {"Average heating (kW),Mean_cooling_kW\n" + hours("1,2"), {2 * kW, kW}},
        {"\"Cooling (sensible + latent, total kWh)\",Heating (kW) Zone 1\n" + hours("1,2"),
         {kW, 2 * kW},
         true,
         {"Heating: Heating (kW) Zone 1"}},
        {"Zone 100 west cooling (kW),Heating (kW)\n" + hours("1,2"),
         {kW, 2 * kW},
         true,
         {"Cooling: Zone 100 west cooling (kW)"}},
        {"Zone 1 kW cooling,Heating (kWh) per month\n" + hours("1,2"),
         {kW, 2 * kW},
         true,
         {"Cooling: Zone 1 kW cooling"}},
        {"Heating (Btu x 103),Cooling room 103 W\n" + hours("1,2000"),
         {2 * kW, 1},
         true,
         {"Cooling: Cooling room 103 W"}},
        {"Klima,Heating,Ventilation\n" + hours("1,2,3"), {1, 2}, false},
        {"Heating,A/C\n" + hours("1,2"), {2, 1}, false},
        {"Zone Ideal Loads Supply Air Total Heating Rate [W](Hourly),Central Cooling Coil Load (kBTU)\n" +
             hours("1000,2"),
         {2, kW}},
        {"Heat gains (kW),DistrictHeating:Facility [kW](Hourly)\n" + hours("1,2"), {kW, 2 * kW}},
        {"Heat to DHW (kW),Heating (kW)\n" + hours("1,2"), {kW, 2 * kW}, true, {"Cooling: Heat to DHW (kW)"}},
        {"Units: kW\nHeating valve open,Heating,Cooling\n" + hours("1,2,3"),
         {3 * kW, 2 * kW},
         true,
         {"Heating: Heating, not Heating valve open"}},
        {"Heating valve open,Heating (kW),Cooling (kW)\n" + hours("1,2,3"), {3 * kW, 2 * kW}},
        {"massFlowRateHeating,coolingLoad_kWh,Hour\n" + hours("1,2,3"),
         {2 * kW, kW},
         true,
         {"Heating: massFlowRateHeating"}},
        {"TotalHeatingLoad_kWh,coolingkWh\n" + hours("1,2"), {2 * kW, kW}},
        {"DistrictHeatingWater:Facility [kWh](Hourly),CoolingCoils:EnergyTransfer [kWh](Hourly)\n" + hours("1,2"),
         {2 * kW, kW}},
        {"North (kW),South (kW)\n" + hours("1,2"), {kW, 2 * kW}, true, {"Cooling: North (kW)", "Heating: South (kW)"}},
        {"Units: Metric\nCooling,Heating\n" + hours("1,2"), {kW, 2 * kW}},
        {"Loads in kWh/h\nCooling,Heating\n" + hours("1,2"), {kW, 2 * kW}},
        {"Energy in kWh; peaks in kW\nCooling,Heating\n" + hours("1,2"), {kW, 2 * kW}},
        {"Month,Cooling total (kWh),Average cooling (kW),Cooling peak (kW),Heating total (kWh),Heating peak (kW)\n" +
             months("Jan,1,9,2,3,4") + ",Annual Sum or Average,1,2,3,4\nMinimum of Months,1,2,3,4,5\nSomme,1,2,3,4,5\n",
         {kW, 2 * kW, 3 * kW, 4 * kW}},
        {"Total cooling;Peak cooling;Total heating;Peak heating\n" + months("20,888;1,250;0;0"),
         {20.888, 1.25, 0, 0},
         false},
        {"Total cooling;Peak cooling;Total heating;Peak heating\n" + months("20,888;1,250;1500;12"),
         {20.888, 1.25, 1500, 12},
         false},
    };
    // Some rows test limits. A cooling load of -0.9 beside a peak of 950 becomes 0, while the next
    // test refuses -1. Site names such as "Market" and "Maxwell School" begin like a month or a
    // maximum but are still rows of loads. Lines that begin with "Total", "Jahr", "Somme" or
    // "Minimum of Months" are left out, as are columns of averages.
    for (const auto &file : files) {
        // Names the file in a failure by the start of its text, since all files share the checks
        // below.
        SCOPED_TRACE(file.content.left(90).toStdString());
        const LoadsTable table = read(file.content);
        for (size_t column = 0; column < 4; ++column)
            EXPECT_NEAR(table.rows.back()[column], file.last[column], 1e-9) << column;
        EXPECT_EQ(table.namesUnit, file.namesUnit);
        EXPECT_EQ(table.columnDoubts.join(" | ").toStdString(), file.columnDoubts.join(" | ").toStdString());
    }
}

// Guards against a reader that starts again at each line while a quoted text is open. With 30000
// lines it would look at some 450 million of them and miss the limit by far.
TEST(LoadsTable, takesNoLongerForQuotesThanForOtherText)
{
    const auto seconds = [](const QByteArray &content) {
        QElapsedTimer timer;
        timer.start();
        // The content is no table of loads, so it has to be refused; the time includes writing the
        // file.
        EXPECT_THROW(read(content), RuntimeError);
        return timer.elapsed() / 1000.0;
    };
    // Each line ends one quoted text and begins the next.
    EXPECT_LT(seconds("1,2,3,\"a\n" + QByteArray("\",1,2,\"\n").repeated(30000) + "\"\n"), 3);
}

// Each file here could be read in more than one way or in a wrong unit, and a wrong guess would
// give loads that look plausible. So the test asks for an exception and for a message that leads
// the user to the line and, where one is at fault, the column.
TEST(LoadsTable, refusesWhatCouldBeMisreadAndNamesTheLine)
{
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    // The first number counts the hours from 1 to 8760, so it is no load. The rest may be a single
    // column, which leaves open whether it is cooling or heating.
    QByteArray counted;
    for (int hour = 1; hour <= 8760; ++hour)
        counted += QByteArray::number(hour) + ",5\n";
    // Without headings, 45,3 may be two columns or one number with a decimal comma. A later row
    // "45" or "45,03" speaks for the decimal comma, so these files are refused, while "450,0"
    // followed by "450,12" passes in the test above. In the same way 18.600 may be 18.6 or 18600
    // if nothing else in the table settles it. Multiples such as MWh, 1000 kWh or 10⁶ Btu and
    // loads per m² are refused by their unit, not converted.
    const std::pair<QByteArray, const char *> files[] = {
        {hours("1,2,3"), "Line 1: it isn't clear which columns"},
        {counted, "Line 1: it isn't clear which columns"},
        {hours("45.3"), "Line 1: it isn't clear which columns"},
        {months("3000"), "Line 1: it isn't clear which columns"},
        {months("3000,5"), "Line 1: it isn't clear which columns"},
        {"Load (kW)\n" + hours("1.045,3"), "Line 2: it isn't clear which columns"}, // one column with decimal commas
        {hours("45,3", 8000) + hours("45", 760), "Line 1: it isn't clear which columns"},
        {hours("45,31", 8759) + "45,03\n", "Line 1: it isn't clear which columns"},
        {"Hour,Load\n" + hours("1,2"), "Line 1: it isn't clear which columns"},
        {"Ventilation (kWh),Heating (kWh)\n" + hours("1,2"), "Line 1: it isn't clear which columns"},
        {"Cooling (kW)\n" + hours("1,5"), "Line 1: it isn't clear which columns"},
        {"Cooling,Heating\n" + hours("1,5,2,5"), "Line 2: it isn't clear which columns"},
        {"Date,A,B\n" + hours("1/1/2025,1,2"), "Line 2: it isn't clear which columns"},
        {"Heating A (kW),Heating B (kW),Cooling (kW)\n" + hours("1,2,3"), "Line 1: columns 1 and 2"},
        {"Cooling peak,Cooling total,Heating,Heating\n" + months("1,2,3,4"), "Line 1: it isn't clear which columns"},
        {"Cooling (tons),Heating (MBH)\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling W wing,Heating\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (W),Heating (W/m²)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling (kW),Heating (TonHrs)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"cooling_kWh_per_m2,heating_kWh_per_m2\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling Wm2,Heating Wm2\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (kW),Heating kJh\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling (kWh x 1000),Heating (kWh)\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (kW),Heating (kW el.)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling Btu (000s),Heating (kW)\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (kW),Heating (quads)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling (kW),Heating (1000 kWh)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling 1 000 kWh,Heating (kWh)\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (1000 Wth),Heating (kW)\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (kBtu),Heating 10^6 Btu\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling (kBtu),Heating (10⁶ Btu)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling (kWh) per m²,Heating (kWh) per m²\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Cooling (kW),Heating (kWh pro m²)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"Cooling (kW),Heating (kWh primary)\n" + hours("1,2"), "Line 1, column 2: the unit"},
        {"\"Energy in MWh, peaks in kW\"\nCooling,Heating\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Units: kW and MWh\nCooling,Heating\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Energy in MWh in 2025\nCooling,Heating\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"School [10^6 Btu]\nCooling,Heating\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Loads in MJ/h\nCooling,Heating\n" + hours("1,2"), "Line 1, column 1: the unit"},
        {"Heating north,Heating south,Cooling\n" + hours("1,2,3"), "Line 1: columns 1 and 2"},
        {"Cooling (kW),Heating load (kW),Heating energy (kWh)\n" + hours("1,2,3"), "Line 1: columns 2 and 3"},
        {"Electricity (kWh),Heating (kWh)\n" + hours("1,2"), "Line 1: it isn't clear which columns"},
        {"Cooling;Heating\n" + hours("950;18.600"), "Line 2, column 2: it isn't clear whether the comma or point"},
        {"Cooling;Heating\n1,5;2\n" + hours("1.5;2", 8759), "Line 3, column 1: a number"},
        {"Cooling,Heating\n1,2\n#N/A,2\n" + hours("1,2", 8758), "Line 3, column 1: a number"},
        {hours("1,2", 8759) + "1\n", "Line 8760, column 2: a number"},
        {hours("1,2,3,4", 11) + "1,2,x,4\n", "Line 12, column 3: a number"},
        {"Cooling,Heating\n" + hours("950,2", 8759) + "-1,2\n", "Line 8761, column 1: this load is negative"},
        {"Date,Cooling,Heating\n" + hours("2024-10-01 00:00,1,2"), "Line 2, column 1: the loads must begin"},
        {",Cooling kWh,Cooling kW,Heating kWh,Heating kW\n" + months("July,1,2,3,4"), "Line 2, column 1: the loads"},
        {hours("1,2,3,4", 11), "11 rows of loads, in lines 1 to 11"},
        {months("Jan,1,2,3,4").prepend("Month,Cooling total,Average cooling,Heating total,Average heating\n"),
         "Line 1: it isn't clear which columns"},
        {"Cooling;Heating\n" + hours("20,888;18.600"), "Line 2, column 2: it isn't clear whether the comma or point"},
        {"Cooling;Heating\n" + hours("20,888;950"), "Line 2, column 1: it isn't clear whether the comma or point"},
        {"Cooling (kW),Heating (kW)\n" + hours("950,20.888"), "Line 2, column 2: it isn't clear whether the comma or"},
        {"Cooling (kW),Heating (kW)\n" + hours("0,68.000"), "Line 2, column 2: it isn't clear whether the comma or"},
        {"Cooling (W),Heating (W)\n" + hours("22.388,70.600"), "Line 2, column 1: it isn't clear whether the comma or"},
        {"Time,Cooling (kW),Heating (kW)\n" + hours("1.1.25 0:00,0.0 kW,27.1 kW"), "without units behind the numbers"},
        {"Cooling (kWh),Heating (kWh)\n" + hours("0.0\u00A0kwh,27.1\u00A0kwh"), "without units behind the numbers"},
        {"Hour;Heating (kW);Cooling (kW)\n" + hours("1;27,1 kW;0,0 kW"), "numbers without units below it"},
        {hours("0.0 kW,27.1 kW"), "Save the table as a .csv file"},
        {"Site,Cooling total,Cooling peak,Heating total,Heating peak\n" + hours("Haus Max,1,2,3,4", 13),
         "13 rows of loads, in lines 2 to 14"},
        {"Month,Cooling total,Cooling peak,Heating total,Heating peak\n" + hours("Jan,1,2,3,4", 11) + "Summe,11,2,33,4\n",
         "11 rows of loads, in lines 2 to 12"},
        {"Cooling,Heating\n" + hours("1,2", 8784), "February 29.\nThe file has 8784 rows of loads, in lines 2 to 8785"},
    };
    for (const auto &[content, message] : files) {
        try {
            // The result isn't needed. Getting past this line is the failure, which the next one
            // reports.
            read(content);
            ADD_FAILURE() << "accepted: " << content.left(90).toStdString();
        } catch (const RuntimeError &error) {
            // Only part of the message is compared, so its further advice can change without
            // touching this table.
            EXPECT_TRUE(error.message().contains(message)) << content.left(90).toStdString() << error.what();
        }
    }
}

// A project that was saved with such a table must give the same loads when it is opened again, so
// the doubts that stop a new import don't count here.
TEST(LoadsTable, ofASavedProjectIsReadAsItWasImported)
{
    // The first column becomes cooling although its heading says ventilation, for which the strict
    // mode refuses the table. 2931 kWh divided by 0.2931 gives 10000 kBtu.
    const LoadsTable table = read("Ventilation (kWh),Heating (kWh)\n" + hours("2931,5862"), true);
    EXPECT_NEAR(table.rows[0][cooling], 10000, 1e-6);
    // The comma separates two columns here, so heating is 3 and not the decimals of 45.3.
    EXPECT_EQ(read(hours("45,3"), true).rows[0][heating], 3);
    // The point is a decimal point even with three digits behind it, which the strict mode calls
    // unclear in a similar table.
    EXPECT_EQ(read(hours("950,20.888"), true).rows[0][heating], 20.888);
}
