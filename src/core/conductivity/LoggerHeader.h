#pragma once

#include "LoggedTest.h"

#include "core/base/Notice.h"

#include <optional>

// The line of a logger's file that names the columns and the units of the temperatures.

inline constexpr size_t loggerHeaderLine = 1, mostTemperatureSensors = 4;

// The columns in which a logger's file has its readings, counted from 0.
struct LoggerColumns {
    std::optional<int> time, current, voltage, counts;
    bool severalCurrents = false, severalVoltages = false; // the last one is used
    std::vector<int> pressures;
    struct Sensor {
        int column;
        Units units;
    };
    std::vector<Sensor> temperatures;
    std::optional<QString> unknownName; // the first name that isn't known
    std::optional<int> unknownUnit;     // first temperature column whose unit isn't known
    bool unitAssumed = false;           // no unit is named, so Fahrenheit is assumed

    FlowSource flowSource() const
    {
        return counts ? FlowSource::Counts : pressures.size() > 1 ? FlowSource::Pressures : FlowSource::None;
    }
};

LoggerColumns readLoggerHeader(const QString &header);

// Returns why the file can't be used. Empty if it can.
std::optional<Notice> faultOf(const LoggerColumns &);

// Returns a text such as "Line 2, column 5: ", with which messages about this column begin.
QString placeInHeader(int column);

// Returns the texts as additional lines for a message.
QString additionalLines(std::initializer_list<Text>);
