#pragma once

#include "Zone.h"

// Loads from other programs: Trane files (.gth, .gt1 to .gt4), tables of months or hours (.csv), hourly results (.aps).
enum class LoadsFileType { Unknown, SystemAnalyzer, Trace700, Csv, Aps };
LoadsFileType loadsFileType(const QString &path); // by the last three letters

struct ImportedLoads : MonthlyLoads {
    LoadsFileType type = LoadsFileType::Unknown;
    QString path;
    Sides<double> yearTotal{}, peakMax{}, eqvHours{}; // kBtu; Btu/h; a Trane file gives its own total and peak
    std::vector<Sides<double>> hourlyLoads;           // kBtu/h; empty for monthly files
    Sides<bool> told{};                               // by a file or a table: a side without months has no load
    bool unitAssumed = false;                         // a table that names no unit is English
    QStringList taken;                                // the columns that may be others, as LoadsTable has them
};

// Throws with the message to show.
ImportedLoads readLoadsFile(const QString &path);

// The 8760 hours of the file. Throws likewise.
std::vector<Sides<double>> readHourlyLoads(const QString &path);

// These hours aren't those that the months were summed up from.
bool giveOtherMonths(const std::vector<Sides<double>> &hours, const MonthlyLoads &);

// Replaces the zone's loads, hourly ones included, but not those of a side of which nothing is known. Returns what is
// to be said, see setDesignLoads.
QStringList setImportedLoads(Zone &, const ImportedLoads &);
