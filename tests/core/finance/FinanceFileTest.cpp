/*
 * Checks the finance file, the file of defaults and the yearly CSV tables by writing and reading
 * them in a temporary program folder. A fixture file with numbered values shows whether each input
 * comes from its own line, and tests of older or damaged files cut or change copies of it or of a
 * saved file. These copies go to the one path of the fixture, so each write replaces the one
 * before. Comparisons through FinanceInputs::operator== cover the inputs alone, not the results.
 */
#include "Example.h"

#include "core/base/LineFile.h"
#include "core/finance/YearlyTables.h"
#include "support/ProgramFolder.h"

#include <QDir>
#include <QLocale>
#include <QRegularExpression>
#include <gtest/gtest.h>

// Most numbers in this file are the numbers of their own lines. So a value shows from which line it was read.
static const QString numberedFile = FIXTURES "/numbered.fin";
static const QString endOfFile = QString(" - %1").arg(RuntimeError::EndOfFile); // the end of a message

// Each test has its own folder, and the helpers build on each other: changed alters one line of
// the numbered file and hands it to written, whose path can go straight to openFinanceFile inside
// failureOf.
class FinanceFile : public testing::Test
{
protected:
    QString written(const QStringList &lines) const
    {
        writeFile(path, encodeLines(lines));
        return path;
    }
    // Counts lines from 1, as error messages do, while the list counts from 0.
    QString changed(int line, const QString &text) const
    {
        QStringList lines = readLines(numberedFile);
        lines[line - 1] = text;
        return written(lines);
    }
    // Gives an empty string if nothing was thrown, so a check for the end of the message fails in
    // that case too. Other kinds of exceptions pass through and fail the test.
    static QString failureOf(const std::function<void()> &read)
    {
        try {
            read();
        } catch (const RuntimeError &error) {
            return error.message();
        }
        return {};
    }

    // Must be declared before path, which is initialised from it.
    const ProgramFolder folder;
    const QString path = folder.path("test.fin");
};

TEST_F(FinanceFile, ReadsEachInputFromItsLine)
{
    const FinanceDocument document = openFinanceFile(numberedFile);
    EXPECT_EQ(document.geoSystem,
              (SystemDetails{.equipmentName = {Equipment::GeothermalHeatPump, Equipment::GeothermalHeatPump},
                             .eqvFullLoadHours = {17, 43},
                             .installedCapacity = {18, 44},
                             .unitEfficiency = {19, 45},
                             .circulationPumpPower = {22, 48},
                             .circulationPumpMotorEfficiency = {21, 47},
                             .annualAdditionalPower = {23, 49},
                             .installationArea = {24, 50}}));
    EXPECT_EQ(document.hybridSystem.waterUsage, (Sides<double>{90, 116}));
    EXPECT_EQ(document.hybridSystem.fuelType[heating], Fuel::Biomass);
    EXPECT_EQ(document.alternateSystem[4].equipmentName[heating], Equipment::Woodstove);
    EXPECT_EQ(document.alternateSystem[4].installedCapacity, (Sides<double>{479, 505}));
    // Normal and night costs alternate in the file, so each pair skips a line.
    EXPECT_EQ(document.utility[Fuel::Water],
              (UtilityCostInfo{.cost = {592, 594}, .inflationRate = 591, .nightCost = {593, 595}}));
    EXPECT_EQ(document.systemTypeCosts[Equipment::Boiler][Fuel::Biomass], (EquipmentCosts{663, 1019, 664, 1018}));
    EXPECT_EQ(document.co2Data, (CO2Emissions{.rate = 965, .cost = 963, .delay = 964}));
    EXPECT_EQ(document.taxData,
              (TaxIncentives{.percentageTaxCredit = 971, .fixedTaxCredit = 970, .conventionalDepreciationSchedule = 972,
                             .geothermalDepreciationSchedule = 977, .firstYearPercentageTaxCredit = 978,
                             .percentageTaxRate = 979, .renewableHeatIncentive = 980}));
    EXPECT_EQ((std::vector{document.discountRate, 1.0 * document.numberOfYears, document.floorSpace,
                           document.buildingCost, document.leaseRate, document.subsurfaceCostPerLength,
                           document.subsurfaceCostPerArea, document.totalPipeLength, document.totalExcavatedArea,
                           document.maintenanceInflationRate}),
              (std::vector<double>{542, 543, 966, 967, 968, 983, 984, 986, 987, 1164}));
    // Choices and switches have few valid values, so they can't hold the numbers of their lines
    // and are compared with what the fixture has there.
    EXPECT_EQ(document.currentSystem, 3);
    EXPECT_EQ(document.currentUtility, Fuel::NaturalGas);
    EXPECT_TRUE(document.importedPeriod && document.macrsCheck && !document.salvageCheck && document.costByArea);
}

TEST_F(FinanceFile, WritesInputsAndResultsIntoTheirLines)
{
    const FinanceDocument document = hybridOffice();
    saveFinanceFile(document, path);
    const QStringList lines = readLines(path);
    // Stops the test here if the file is too short, because the accesses below would go beyond the
    // end of the list.
    ASSERT_GE(lines.size(), 1164);
    const FinanceResults &results = document.results;
    // Pairs of a line, counted from 1, and the value expected there. They are spread from the
    // first results to the last input, so a line too many or too few anywhere shifts at least one
    // of them.
    const std::pair<int, double> numbers[]{{7, total(results.geoSystem.annualPowerCost)},
                                           {119, results.hybridSystem.annualFuelAmount[heating]},
                                           {136, results.geo.annual.Total},
                                           {143, results.geo.lifecycle.Salvage},
                                           {162, 1005},
                                           {540, results.alternates[4].lifecycle.Total},
                                           {1164, document.maintenanceInflationRate}};
    for (const auto &[line, value] : numbers)
        EXPECT_NEAR(lines[line - 1].toDouble(), value, 1e-6) << line;
    EXPECT_EQ(lines[0], "Korvane Finance Data File Version " KORVANE_VERSION);
    EXPECT_EQ(lines.mid(972, 13).filter(QRegularExpression("[ a-z]")),
              (QStringList{"False", "True", " 1 ", " 1 ", "True"}));
    EXPECT_TRUE(openFinanceFile(path).FinanceInputs::operator==(document));
}

TEST_F(FinanceFile, KnowsItsDesignWhereverBothAreCopied)
{
    FinanceDocument document = harbourOffice();
    document.importedDesign = folder.path("work files/Harbour Lawn.kvn");
    saveFinanceFile(document, folder.path("finance/Offer.fin"));
    // QFile::copy doesn't create folders.
    QDir().mkpath(folder.path("Copy/finance"));
    const QString copy = folder.path("Copy/finance/Offer.fin");
    ASSERT_TRUE(QFile::copy(folder.path("finance/Offer.fin"), copy));
    // The design itself wasn't copied. Its path follows from the place of the finance file alone,
    // so it points into the copied folder whether or not a design lies there.
    EXPECT_EQ(openFinanceFile(copy).importedDesign, folder.path("Copy/work files/Harbour Lawn.kvn"));
    EXPECT_EQ(openFinanceFile(numberedFile).importedDesign, "");
}

TEST_F(FinanceFile, KnowsWhichDesignsItsPriceIsForAndWhatServedThePeakAlone)
{
    FinanceDocument document = hybridOffice();
    document.importedKind = "Horizontal Design";
    document.kindOfPricedLoop = "Borehole Design";
    document.importedPeakOnly = {true, false};
    // Saves the document and reads it back, either whole or cut off just before the line with
    // importedKind, as an older file would end. importedKind must therefore stay set in the
    // document, or the place to cut isn't found. The peak setting has to come back in both cases.
    const auto reopened = [&](bool hasLastImport) {
        saveFinanceFile(document, path);
        const QStringList lines = readLines(path);
        const qsizetype lastImport = lines.indexOf(document.importedKind);
        const FinanceDocument read = openFinanceFile(written(hasLastImport ? lines : lines.first(lastImport)));
        EXPECT_EQ(read.importedPeakOnly, document.importedPeakOnly);
        return QStringList{read.importedKind, read.kindOfPricedLoop};
    };
    EXPECT_EQ(reopened(true), (QStringList{"Horizontal Design", "Borehole Design"}));
    FinanceDocument next;
    // The file of defaults keeps the kind too, since a new project starts with the saved price and
    // must know which loop it is for.
    saveINIFile(document, path);
    ReadINIFile(next, path);
    EXPECT_EQ(next.kindOfPricedLoop, "Borehole Design");

    // Older versions didn't save the last import. It is found out from the design's file and from the capacities.
    document.importedDesign = folder.path("work files/Harbour Lawn.kvn");
    // For cooling, the conventional systems are as large as the heat pumps alone. So the
    // tower served only the peak load.
    for (SystemDetails &system : document.alternateSystem)
        system.installedCapacity = {document.geoSystem.installedCapacity[cooling], 1};
    // A heating capacity of 1 isn't that of the heat pumps, so the peak setting must be found as
    // true for cooling and false for heating. The saved kind of the price is cut off with the
    // rest, and the kind of the design takes its place.
    EXPECT_EQ(reopened(false), (QStringList{"Horizontal Design", "Horizontal Design"}));
    // The path still holds the file that the line above cut. An empty line in place of the kind
    // must count as absent, just like the end of the file.
    EXPECT_EQ(openFinanceFile(written(readLines(path) << "")).importedKind, "Horizontal Design");
    // Without a design there is nothing to find the kind from, so both stay empty. The peak
    // setting needs only the capacities and is still found.
    document.importedDesign.clear();
    EXPECT_EQ(reopened(false), (QStringList{"", ""}));
}

TEST_F(FinanceFile, AnOlderVersionEndsBeforeTaxesAndLoop)
{
    QStringList lines = readLines(numberedFile).first(976);
    lines[0] = "Korvane Finance Data File Version 7.2";
    const FinanceDocument document = openFinanceFile(written(lines));
    EXPECT_EQ(document.taxData, (TaxIncentives{.percentageTaxCredit = 971, .fixedTaxCredit = 970,
                                               .conventionalDepreciationSchedule = 972}));
    EXPECT_EQ(document.subsurfaceCost(), 0);
}

TEST_F(FinanceFile, SystemsThatAFileLacksAreNew)
{
    QStringList lines = readLines(numberedFile);
    lines[145] = "1";
    // Index 146 is where the first alternate system starts and 146 + 79 where the second one does,
    // so this removes the other four.
    lines.remove(146 + 79, 4 * 79);
    const FinanceDocument document = openFinanceFile(written(lines));
    EXPECT_EQ(document.alternateSystem[1], SystemDetails());
    EXPECT_EQ(document.maintenanceInflationRate, 1164);
}

TEST(FinanceInputs, ConventionalSystemsFollowThePeakThoughTheirFileHasRoundedIt)
{
    FinanceInputs inputs;
    SystemDetails &conventional = inputs.alternateSystem[0];
    inputs.geoSystem.installedCapacity = {600.25, 24.2};
    conventional.installedCapacity = {600.3, 24}; // 24 was typed
    // 600.3 is 600.25 rounded to one decimal, so it still counts as following the heat pumps. 24
    // isn't what 24.2 rounds to, so it is taken as typed and must stay when the capacities change
    // to 700 and 30.
    inputs.markNonDefaultHoursAndCapacityAsTyped();
    inputs.geoSystem.installedCapacity = {700, 30};
    inputs.updateHybridHoursAndConventionalCapacity();
    EXPECT_EQ(conventional.installedCapacity, (Sides<double>{700, 24}));
}

TEST_F(FinanceFile, AnErrorNamesPathAndLine)
{
    // Each case replaces a single line of a file that is otherwise valid, so the line in the
    // message can only come from that change. The two cases for the number of years lie just
    // outside its range of 1 to 999.
    const struct {
        int line;
        const char *text;
        RuntimeError::Number error;
    } cases[]{
        {1, "Korvane Data File Version 7.5", RuntimeError::TypeMismatch},
        {15, "Kachelofen", RuntimeError::TypeMismatch}, // equipment
        {17, "40000", RuntimeError::Overflow},          // full-load hours
        {146, "6", RuntimeError::DamagedFile},          // number of alternate systems
        {542, "-100", RuntimeError::InvalidCall},       // discount rate
        {543, "0", RuntimeError::DamagedFile},          // number of years
        {543, "1000", RuntimeError::DamagedFile},
        {545, "5", RuntimeError::DamagedFile},
        {546, "8", RuntimeError::DamagedFile},
        {597, "9", RuntimeError::DamagedFile},
    };
    for (const auto &[line, text, error] : cases) {
        const QString message = failureOf([&] { openFinanceFile(changed(line, text)); });
        EXPECT_TRUE(message.endsWith(QString("%1, line %2 - %3").arg(path).arg(line).arg(error)))
            << qPrintable(message);
    }
    // The file has no wrong line here, it merely ends too early.
    EXPECT_TRUE(failureOf([&] { openFinanceFile(written(readLines(numberedFile).first(700))); }).endsWith(endOfFile));
}

TEST_F(FinanceFile, TheDefaultsAreTheSettingsWithoutTheSystems)
{
    FinanceDocument saved = openFinanceFile(numberedFile), started;
    saveINIFile(saved, path);
    const QStringList lines = readLines(path);
    // value gives an empty string if the file is shorter, so the check fails instead of reading
    // beyond the end.
    EXPECT_EQ(lines.value(618), "1164");
    EXPECT_EQ(lines.first(7), (QStringList{"Korvane Initialization File Version " KORVANE_VERSION, "Finance", "542",
                                           "543", "3", "2", "8"}));
    // The 0 before 987 stands in the place of the pipe length, 986 in the numbered file, which
    // isn't saved while the price is by area.
    EXPECT_EQ(lines.mid(431, 12).join(' '), "972 977 978 979 980 1 0 983 984 0 987 988");

    ReadINIFile(started, path);
    const FinanceInputs fresh;
    // The defaults don't hold the systems, so the expected document gets those of a new one before
    // the comparison.
    saved.geoSystem = fresh.geoSystem;
    saved.hybridSystem = fresh.hybridSystem;
    saved.alternateSystem = fresh.alternateSystem;
    saved.totalPipeLength = fresh.totalPipeLength; // not saved, because the price is by area
    saved.importedPeriod = false;
    EXPECT_TRUE(started.FinanceInputs::operator==(saved));
}

TEST_F(FinanceFile, CutDefaultsKeepWhatWasRead)
{
    saveINIFile(openFinanceFile(numberedFile), path);
    // The line with the discount rate is the third and lies before the cut, the floor space after
    // it. What was read before the error stays, and the rest keeps the defaults.
    writeFile(path, encodeLines(readLines(path).first(100)));
    FinanceDocument started;
    EXPECT_TRUE(failureOf([&] { ReadINIFile(started, path); }).endsWith(endOfFile));
    EXPECT_EQ(started.discountRate, 542);
    EXPECT_EQ(started.floorSpace, FinanceDocument().floorSpace);
}

TEST_F(FinanceFile, YearlyTablesHaveAPointInEveryLocaleAndLieInBothFolders)
{
    // The time goes into the names and headings of the tables, so it is fixed here. The clock and
    // the default locale are global, and both are set back before the checks so that a failed one
    // can't affect other tests.
    setClock([] { return QDateTime({2012, 3, 15}, {14, 5, 9}); });
    const QLocale former;
    // German numbers have a decimal comma, which would split the columns of a table separated by
    // commas.
    QLocale::setDefault(QLocale::German);
    FinanceDocument document = harbourOffice();
    document.numberOfYears = 2;
    tryToWriteYearlyCsvFiles(RecalculateAll(document));
    QLocale::setDefault(former);
    setClock([] { return QDateTime::currentDateTime(); });

    for (const QString &tables :
         {folder.path("finance/Finance Data"), documentsFolder() + "/KVN/Finance/Finance Data"}) {
        // The first year isn't discounted and the second is: a lease of 50 becomes 50 / 1.04 =
        // 48.08. The totals are added before rounding, which is why the last one is 4083.78
        // although the figures shown add up to 4083.79.
        EXPECT_EQ(readLines(tables + "/FinGeoData_03-15-2012_14_05_09.csv"),
                  (QStringList{"Korvane - Geothermal System Lifecycle Data by Year", "Date: 03/15/2012 14:05:09", " ",
                               "Year,0.00,1.00,2.00", "CO2 Costs ($),0.00,0.00,0.00",
                               "Energy Costs ($),0.00,3509.45,3475.71", "Maintenance Costs ($),0.00,560.00,560.00",
                               "Mechanical Room Lease Costs ($),0.00,50.00,48.08", "Water Costs ($),0.00,0.00,0.00",
                               "Annual Geothermal Costs ($),87215.88,4119.45,4083.78"}));
        const QStringList lines = readLines(tables + "/FinAltData_03-15-2012_14_05_09.csv");
        // After three lines of heading there are six blocks, each with three lines of title and
        // eight rows. The last block has no system, so its rows, even the one with the years,
        // consist of separators alone.
        ASSERT_EQ(lines.size(), 3 + 6 * 11);
        EXPECT_EQ(lines.mid(3, 4), (QStringList{" ", "Alternate System:  0", " ", "Year,0.00,1.00,2.00"}));
        EXPECT_EQ(lines.last(8), QStringList(8, ",,,"));
    }
}
