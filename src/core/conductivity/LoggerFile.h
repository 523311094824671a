#pragma once

#include "LoggedTest.h"

#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

#include <optional>

// The data logger of a test writes a comma-separated file: a title, a line with the column names,
// then one line for each reading.
//
//     "Harbour Test Bore"
//     "#","Date Time, GMT-05:00","Current, A","Voltage, VAC","Temp, °F","Temp, °F","Pressure, PSIG","Pressure, PSIG"
//     1,5/14/2024 9:00:00,0.00,240.5,56.00,55.98,24.00,19.98

struct LoggerReading {
    std::optional<LoggedTest> test; // empty if the file can't be used; then a notice says why
    std::vector<Notice> notices;
};

LoggerReading readLoggerFile(const QString &path);

QString loggerFolder(); // returns the usual folder for the loggers' files

// Returns the text with which a project refers to a logger file: the path within loggerFolder(), or the full path of a
// file that lies elsewhere.
QString loggerFileName(const QString &path);

// Finds a logger file by the name that a project has saved. `folder` is the project's own folder.
NamedFile findLoggerFile(const QString &name, const QString &folder);
