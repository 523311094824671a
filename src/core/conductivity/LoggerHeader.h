#pragma once

#include "LoggedTest.h"

#include "core/base/Notice.h"

#include <optional>

// The line of a logger's file that names its columns, with the units of the temperatures.

inline constexpr size_t loggerHeaderLine = 1, mostTemperatureSensors = 4;

// Where each reading stands in a line.
struct LoggerColumns {
    std::optional<int> time, current, voltage, counts;
    bool severalCurrents = false, severalVoltages = false; // of which the last counts
    std::vector<int> pressures;
    struct Sensor {
        int column;
        Units units;
    };
    std::vector<Sensor> temperatures;
    std::optional<QString> unknownName; // the first one
    std::optional<int> unknownUnit;     // the first column of temperatures with one
    bool unitAssumed = false;           // none is named

    FlowSource flowSource() const
    {
        return counts ? FlowSource::Counts : pressures.size() > 1 ? FlowSource::Pressures : FlowSource::None;
    }
};

LoggerColumns readLoggerHeader(const QString &header);
std::optional<Notice> faultOf(const LoggerColumns &); // why the file is refused
QString placeInHeader(int column);                    // before what a message says about it

QString furtherLines(std::initializer_list<Text>); // behind the first line of a message
