#pragma once

#include "LoggedTest.h"

#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

#include <optional>

// The comma-separated file of a test's data logger: a title, a header, then a reading a line.
//
//     "Harbour Test Bore"
//     "#","Date Time, GMT-05:00","Current, A","Voltage, VAC","Temp, °F","Temp, °F","Pressure, PSIG","Pressure, PSIG"
//     1,5/14/2024 9:00:00,0.00,240.5,56.00,55.98,24.00,19.98

struct LoggerReading {
    std::optional<LoggedTest> test; // none: the file is refused, and the notice says why
    std::vector<Notice> notices;
};

LoggerReading readLoggerFile(const QString &path);

QString loggerFolder(); // where such files are expected

// What a project keeps of the file's place: its name below that folder, else its full path.
QString loggerFileName(const QString &path);
NamedFile findLoggerFile(const QString &name, const QString &folder); // for a project in that folder
