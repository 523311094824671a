#pragma once

#include "LoggedTest.h"

#include "core/base/Notice.h"

#include <optional>

// The line of a logger's file that names the columns and the units of the temperatures.

inline constexpr size_t loggerHeaderLine = 1, mostTemperatureSensors = 4;

// The columns in which a logger's file has its readings, counted from 0.
struct LoggerColumns {
    std::optional<int> time, current, voltage, counts;
    // Whether several columns have a current or a voltage. Then the last one is used.
    bool severalCurrents = false, severalVoltages = false;
    std::vector<int> pressures;
    struct Sensor {
        int column;
        Units units;
    };
    std::vector<Sensor> temperatures;
    std::optional<QString> unknownName; // the first column name that the program doesn't know
    std::optional<int> unknownUnit;     // the first temperature column with a unit that the program doesn't know
    bool unitAssumed = false;           // whether no column names a unit, so that Fahrenheit is assumed

    FlowSource flowSource() const
    {
        return counts ? FlowSource::Counts : pressures.size() > 1 ? FlowSource::Pressures : FlowSource::None;
    }
};

LoggerColumns readLoggerHeader(const QString &header);

// Returns a notice that says why a file with these columns can't be used. Returns nothing if the file can be used.
std::optional<Notice> faultOf(const LoggerColumns &);

// Returns the beginning of a message about this column, such as "Line 2, column 5: ".
QString placeInHeader(int column);

// Returns these texts as further lines of a message: each one begins with a line break.
QString additionalLines(std::initializer_list<Text>);
