#include "ApsFile.h"

#include "MonthlyLoads.h"

#include "core/base/Clock.h"
#include "core/base/DataFile.h"
#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"

#include <QFile>
#include <QScopeGuard>
#include <QXmlStreamWriter>

using modResource::GetResString;

// Returns the function that converts an XML file to an .aps file. It is empty if there is none.
static ApsTransform &converter()
{
    static ApsTransform current;
    return current;
}

void setApsTransform(ApsTransform replacement)
{
    converter() = std::move(replacement);
}

std::vector<ApsHour> ReadAPSTempData()
{
    const QString path = programPath("APS_tempData.txt");
    const QString text = readText(path);
    const std::vector<QStringView> lines = linesOf(text);
    if (lines.size() <= DataLines::headLines)
        throw RuntimeError(RuntimeError::EndOfFile, path);
    // The unit isn't used, because the temperatures are always in °C. But a line without a unit shows a damaged file.
    const QString unit = lines[DataLines::unitLine].toString().section(' ', -1);
    if (!QStringList{"English", "Metric", GetResString(Text::Metric), GetResString(Text::English)}.contains(unit))
        throw RuntimeError::withMessage(RuntimeError::TypeMismatch, GetResString(Text::UnknownUnitsInFile));
    std::vector<ApsHour> hours;
    const std::span rows = std::span(lines).subspan(DataLines::headLines);
    const DataNumbers numbers(rows); // finds the decimal mark
    for (const QStringView row : rows) {
        const QList<QStringView> fields = row.split(' ', Qt::SkipEmptyParts); // the first field is the hour's number
        if (fields.size() < 7)
            throw RuntimeError(RuntimeError::EndOfFile, path);
        const auto value = [&](int field) { return numbers.value(fields[field]); };
        hours.push_back({.heatingPower = value(1),
                         .coolingPower = value(2),
                         .heatingCOP = value(3),
                         .coolingCOP = value(4),
                         .enteringWater = value(5),
                         .exitWater = value(6)});
    }
    return hours;
}

struct DayOfYear {
    int month, day; // counted from 1
};

// Returns the date of the last of these hours, which begin on the first of January.
static DayOfYear lastDay(const std::vector<ApsHour> &hours)
{
    int day = int(hours.size() - 1) / 24, month = 0;
    while (month < 11 && day >= daysInMonth[month])
        day -= daysInMonth[month++];
    return {month + 1, day + 1};
}

// Returns the hours as the XML file from which the converter makes an .aps file.
static QByteArray xmlOf(const std::vector<ApsHour> &hours)
{
    const DayOfYear end = lastDay(hours);
    const QString year = QString::number(now().date().year());
    const std::pair<const char *, QString> head[] = {
        {"SourceDescription", GetResString(Text::ProgramName)}, {"ClimateFile", "none"},
        {"StartDay", "1"}, {"StartMonth", "1"}, {"StartYear", year},
        {"EndDay", QString::number(end.day)}, {"EndMonth", QString::number(end.month)}, {"EndYear", year},
        {"ResultsPerDay", "24"}, {"Seconds", "3600"}, {"Units", "kW"}};
    static constexpr std::pair<const char *, double ApsHour::*> variables[] = {
        {"GSHP_HEATING_POWER", &ApsHour::heatingPower}, {"GSHP_COOLING_POWER", &ApsHour::coolingPower},
        {"GSHP_HEATING_COP_EER", &ApsHour::heatingCOP}, {"GSHP_COOLING_COP_EER", &ApsHour::coolingCOP},
        {"GSHP_ENTERING_FLUID_TEMP", &ApsHour::enteringWater}, {"GSHP_EXITING_FLUID_TEMP", &ApsHour::exitWater}};

    QByteArray bytes;
    QXmlStreamWriter xml(&bytes);
    xml.setAutoFormatting(true);
    xml.writeStartDocument();
    xml.writeStartElement("APS_model_level_variables");
    xml.writeStartElement("APSFileHeader");
    for (const auto &[name, text] : head)
        xml.writeTextElement(name, text);
    xml.writeEndElement();
    for (const auto &[name, member] : variables) {
        QStringList values;
        for (const ApsHour &hour : hours)
            values.append(formatForFileOrThrow(hour.*member));
        xml.writeTextElement(name, values.join(' '));
    }
    xml.writeEndDocument();
    return bytes;
}

bool WriteAPSFile(const std::function<bool(const QString &question)> &askToContinue)
{
    const QString result = programPath("newAPSFile.aps"), xml = programPath("newAPSFile.xml");
    QFile::remove(result); // otherwise, if this export fails, the caller would find the file of an earlier one
    const std::vector<ApsHour> hours = ReadAPSTempData();
    if (hours.size() % 24 != 0) {
        const QStringList question =
            modResource::GetResStrings(textList::run<Text::ApsHoursNotMultipleOfDay, Text::ApsContinueQuestion>());
        if (!askToContinue(question.join(' ')))
            return false;
    }
    if (!converter())
        throw RuntimeError::withMessage(RuntimeError::FileNotFound, "APS files are written by a converter of their own "
                                                                    "program, which this system doesn't have.");
    writeFile(xml, xmlOf(hours));
    const auto removeTemporaryFiles = qScopeGuard([&] {
        QFile::remove(xml);
        QFile::remove(programPath("newAPSFile.apsxml")); // the converter may have written this file
    });
    converter()(xml, result);
    return true;
}
