/*
 * Follows one export from the simulation's table through an XML file to the converter, which a
 * function set by the test replaces. The steps build on each other: the user declines, then agrees
 * without a converter, then agrees with one. Program folder, text source and converter are global,
 * so they are set first and cleared at the end.
 */
#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "core/loads/ApsFile.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

TEST(ApsFile, handsTheHoursOfTheLastSimulationToTheConverter)
{
    const QTemporaryDir folder;
    setProgramFolder(folder.path());
    modResource::setTextSource([](Text id) { return id == Text::Metric ? "metrisch" : QString::number(int(id)); });
    QStringList lines(10, "head");
    lines[5] = "Einheiten: metrisch";
    // January has 744 hours, so the 745th falls on February 1, the end date expected in the XML.
    // The row also has a thousands comma and a lone point, which counts as 0.
    for (int hour = 1; hour <= 745; ++hour)
        lines.append(QString(" %1         1,234.5      .          4.1      5.      6.      -7.25").arg(hour));
    writeFile(folder.filePath("APS_tempData.txt"), encodeLines(lines));
    writeFile(folder.filePath("newAPSFile.aps"), "of an earlier run");

    QString question;
    const auto answer = [&](bool goOn) {
        // Takes the answer by value, since the parameter is gone when the question is asked.
        return [&question, goOn](const QString &text) {
            question = text;
            return goOn;
        };
    };
    EXPECT_FALSE(WriteAPSFile(answer(false)));
    EXPECT_EQ(question, "6559 6560 6561 6562 6563 6564 6565");
    // The result of an earlier run is removed even if the user declines, so it can't be mistaken
    // for a new one.
    EXPECT_FALSE(QFile::exists(folder.filePath("newAPSFile.aps")));
    EXPECT_THROW(WriteAPSFile(answer(true)), RuntimeError); // the converter is missing

    QString xml;
    setApsTransform([&](const QString &from, const QString &to) {
        // The XML has to be kept here, because it is deleted once the converter has finished.
        xml = readLines(from).join('\n');
        writeFile(to, "aps");
    });
    EXPECT_TRUE(WriteAPSFile(answer(true)));
    EXPECT_TRUE(QFile::exists(folder.filePath("newAPSFile.aps")));
    EXPECT_FALSE(QFile::exists(folder.filePath("newAPSFile.xml")));
    EXPECT_TRUE(xml.contains("<EndDay>1</EndDay>\n        <EndMonth>2</EndMonth>")) << xml.left(800).toStdString();
    EXPECT_TRUE(xml.contains("<GSHP_HEATING_POWER>1234.5 1234.5 "));
    EXPECT_TRUE(xml.contains("<GSHP_COOLING_POWER>0 0 "));
    EXPECT_TRUE(xml.contains("<GSHP_EXITING_FLUID_TEMP>-7.25 "));

    // Neither known unit is named now, so the table must be refused rather than read in a guessed
    // unit.
    lines[5] = "Units: Kelvin";
    writeFile(folder.filePath("APS_tempData.txt"), encodeLines(lines));
    EXPECT_THROW(ReadAPSTempData(), RuntimeError);
    // The function refers to local variables of this test and must not outlive them.
    setApsTransform({});
    modResource::setTextSource({});
    setProgramFolder({});
}
