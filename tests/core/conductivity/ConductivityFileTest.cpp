/*
 * Writes small project, defaults and test-unit files into a temporary program folder and checks
 * what the readers make of them. A project passes from a list of lines through the file into a new
 * document, and some go back to a file for comparison. The fixture holds the one path that all
 * these files share, so a later write replaces the earlier file. Messages of the last project read
 * are kept beside it.
 */
#include "core/base/LineFile.h"
#include "core/conductivity/ConductivityFile.h"
#include "support/ProgramFolder.h"
#include "support/SavedText.h"

#include <gtest/gtest.h>

namespace {

class ConductivityFile : public testing::Test
{
protected:
    // The list of test units comes from the program's data, as a project file only names its unit.
    // The lookup of that name needs the list to be set before the file is read.
    ConductivityDocument newProject() const
    {
        ConductivityDocument document;
        document.setTestUnits(ReadModelCoefficients(DATA "/Thermal Conductivity/ModelCoefficients.txt").units);
        return document;
    }

    // Each call starts from a new document, so nothing is left from an earlier read. If the reader
    // throws, the notices are still those of the call before.
    ConductivityDocument read(const QStringList &lines)
    {
        writeFile(path, encodeLines(lines));
        ConductivityDocument document = newProject();
        notices = readConductivityFile(document, path);
        return document;
    }

    // Must stay above the path: members are initialised in the order of their declaration, and the
    // path is made from this folder.
    const ProgramFolder m_program;
    const QString path = m_program.path("Site.gtc");
    std::vector<Notice> notices;
};

}

// The lines of a project file, made by hand. Nearly all of them have different values.
static QStringList siteLines()
{
    // Each field between bars becomes one line of the file, 97 in all. Its position is its
    // meaning, so a field added or removed here shifts the indices used by the tests below, such
    // as 84 and 92.
    const QString head = "Korvane Data File Version 7.5|Thermal Conductivity Design|Site|Ann|#2024-05-01#|#2024-05-14#|"
                         "Client|Street|Floor|City|State|Zip|Country|Phone|Fax|Mail|2|first|second|";
    const QString inputs = "log.csv|54.5|10|44|310|5.5|1|5|1.1|Air|6|0.8|0.21|120|7|1.4|3.6|2|18|5400|0.8|6.5|";
    // Eleven groups of three lines, each ending with True or False. They fill the indices 41 to
    // 73.
    const QString checks = "1|11|True|2|0|False|3|0|True|4|14|False|0|0|False|0|0|True|"
                           + QString("0|0|False|").repeated(4) + "8|9|True|";
    const QString unit = "Other|0.1|0.2|0.3|4|8|12|1.5|2.5|3.5|";
    const QString rest = "1|#2024-05-16#|Quay|Port|ST|123|555|ann@x|0|0|54.5|1|0.8";
    return (head + inputs + checks + unit + rest).split('|');
}

TEST_F(ConductivityFile, IsReadAndWrittenLineForLine)
{
    const ConductivityDocument site = read(siteLines());
    EXPECT_TRUE(notices.empty());
    EXPECT_EQ(site.importFileName, "log.csv");
    EXPECT_EQ(site.intervalTime, (std::array{10.0, 44.0}));
    EXPECT_EQ((std::array{site.groundTemp, site.boreholeLength, site.boreholeDiameter, site.groutConductivity,
                          site.drillingTime, site.thermalDiffusivity, site.specificHeat, site.dryDensity,
                          site.moisture}),
              (std::array<double, 9>{54.5, 310, 5.5, 1.1, 6, 0.8, 0.21, 120, 7}));
    const TestResults &results = site.results;
    EXPECT_EQ((std::array{results.thermalConductivity, results.averageHeatFlux, results.averageFlowRate}),
              (std::array{1.4, 18.0, 6.5}));
    EXPECT_EQ(site.testUnit(), (TCUnit{"Other", {0.1, 0.2, 0.3}}));
    EXPECT_EQ(site.fitPressureDrop[0], 1.5);
    EXPECT_EQ(site.designerEmail, "ann@x");
    EXPECT_TRUE(site.estimatesDiffusivity && !site.estimatesGroundTemp);

    saveConductivityFile(site, path);
    // The first line is left out as it holds the version. Everything else must match byte for
    // byte, so numbers and dates have to be written just as they were read.
    EXPECT_EQ(textBelowVersion(path), siteLines().mid(1).join('\n').toUtf8());
}

TEST_F(ConductivityFile, OfAnOlderVersionKeepsWhatWasTyped)
{
    const struct {
        const char *version;
        int size;
        const char *mark;
        bool estimatesDiffusivity;
    } files[]{{"6.5", 84, "", false}, {"6.6", 92, "1", true}, {"7.2", 92, "0", false}};
    for (const auto &[version, size, mark, estimatesDiffusivity] : files) {
        // The first 84 lines end with the coefficients of the unit. With 92 lines there is also
        // the mark at index 84, the last day at 85 and the address up to the mail at 91.
        QStringList lines = siteLines().first(size);
        lines[0] = version;
        if (size > 84)
            lines[84] = mark;
        const ConductivityDocument site = read(lines);
        EXPECT_TRUE(site.estimatesGroundTemp);
        EXPECT_EQ(site.groundTemp, 54.5) << "until a test gives an estimate";
        EXPECT_EQ(site.estimatesDiffusivity, estimatesDiffusivity) << version;
        // The 0.8 in the file survives only if it was typed. With the mark "1" it counts as an
        // estimate, and the reader doesn't take it over.
        EXPECT_EQ(site.thermalDiffusivity == 0.8, !estimatesDiffusivity) << version;
        EXPECT_EQ(site.projectCity, size == 92 ? "Port" : "");
        EXPECT_EQ(site.projectEndDate.day(), size == 92 ? 16 : 14) << "without a last day, it is the first";
    }
}

TEST_F(ConductivityFile, TakesTheCoefficientsOfAListedUnitFromTheList)
{
    // Replaces the text in every line, which is harmless because only the unit's line contains
    // "Other".
    const auto unitNamed = [this](const char *name) {
        return read(siteLines().replaceInStrings("Other", name)).testUnit();
    };
    EXPECT_EQ(unitNamed("Example unit, 6 to 18 gpm").flowCoefficients[0], 3.6);
    // A name missing from the list turns into "Other" with the coefficients saved in the project,
    // so the flow can still be calculated, and the user gets one message.
    EXPECT_EQ(unitNamed("Sold"), (TCUnit{"Other", {0.1, 0.2, 0.3}}));
    EXPECT_EQ(notices, std::vector<Notice>{{Text::TestUnitNotInList}});
}

TEST_F(ConductivityFile, ThatIsDamagedIsAnError)
{
    QStringList noSuchPipe = siteLines();
    // The line before the grout's 1.1 holds the pipe size. 24 is one more than the last index, 23.
    noSuchPipe[noSuchPipe.indexOf("1.1") - 1] = "24";
    EXPECT_THROW(read(noSuchPipe), RuntimeError);
    EXPECT_THROW(read(siteLines().first(90)), RuntimeError);
}

TEST_F(ConductivityFile, LeavesItsInputsAsDefaults)
{
    saveConductivityDefaults(read(siteLines()), path);
    const QStringList lines = readLines(path);
    ASSERT_GE(lines.size(), 56);
    EXPECT_EQ((QStringList{lines[1], lines[5], lines[16], lines[38], lines[49], lines[53], lines[55]}),
              (QStringList{"Thermal Conductivity", "310", "1", "Other", "ann@x", "54.5", "0.8"}));

    ConductivityDocument next = newProject();
    readConductivityDefaults(next, path);
    // The diffusivity comes back as 0 although the site had 0.8, while the typed temperature and
    // length are kept.
    EXPECT_EQ((std::array{next.groundTemp, next.boreholeLength, next.thermalDiffusivity}),
              (std::array{54.5, 310.0, 0.0}));
    EXPECT_FALSE(next.estimatesDiffusivity); // it would be that of this site's soil
    EXPECT_EQ(next.testUnit().flowCoefficients[2], 0.3);
    EXPECT_EQ(next.projectName, "");
    EXPECT_EQ(next.intervalTime, (std::array{10.0, 44.0}));

    // Saves the defaults of a test with the interval 0.1 to 18.9 and returns what the next project
    // gets. The argument says which interval the analysis had set itself; if it is the same one,
    // nobody typed it and it must not become a default.
    const auto nextInterval = [&](std::array<double, 2> found) {
        ConductivityDocument shortTest = read(siteLines());
        shortTest.intervalTime = {0.1, 18.9};
        shortTest.intervalSetByAnalysis = found;
        saveConductivityDefaults(shortTest, path);
        readConductivityDefaults(next, path);
        return next.intervalTime;
    };
    EXPECT_EQ(nextInterval({0.1, 18.9}), ConductivityDocument::usualInterval);
    EXPECT_EQ(nextInterval({-1, -1}), ConductivityDocument::usualInterval); // as older versions saved it
}

TEST_F(ConductivityFile, OfTestUnitsLeavesOtherAloneWhenItIsBroken)
{
    const auto table = [this](const QString &lines) {
        // The two bars in front make two empty lines, which take the place of the table's heading.
        writeFile(path, encodeLines(("||" + lines).split('|')));
        return ReadModelCoefficients(path);
    };
    // Has to come before the first call of the lambda, while there is no file at the path yet.
    EXPECT_EQ(ReadModelCoefficients(path).notices.at(0).uiString, Text::PumpFileIsMissing);
    // Metric coefficients are converted on reading: 0.0630902 l/s is 1 gpm, so each of the three
    // becomes 1. The unit is at index 1 because "Other" is at 0.
    EXPECT_EQ(table("METRIC|1|Rig|0.0630902|0.0091505|0.0013272").units.at(1), (TCUnit{"Rig", {1, 1, 1}}));
    EXPECT_EQ(table("Metric |1|Rig|1|2|3").notices, std::vector<Notice>{{Text::UnknownUnitsInFile}});
    // The table announces two units and has only one. None of it is used then, and "Other" alone
    // remains.
    EXPECT_EQ(table("English|2|Rig|1|2|3").units, std::vector{TCUnit{"Other"}});
}
