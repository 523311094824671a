#pragma once

#include "Zone.h"

// The files with loads from other programs: Trane files (.gth, .gt1 to .gt4), tables of months or hours (.csv), and
// hourly results (.aps).
enum class LoadsFileType { Unknown, SystemAnalyzer, Trace700, Csv, Aps };
LoadsFileType loadsFileType(const QString &path); // reads only the path's last three letters, not the file

struct ImportedLoads : MonthlyLoads {
    LoadsFileType type = LoadsFileType::Unknown;
    QString path;
    Sides<double> yearTotal{}, peakMax{}, eqvHours{}; // kBtu, Btu/h, h; Trane files have their own total and peak
    std::vector<Sides<double>> hourlyLoads;           // kBtu/h; empty for monthly files
    // Whether a file or a pasted table gave the side's loads. If so, empty months mean that the side has no load. If
    // not, its loads are unknown.
    Sides<bool> givenSides{};
    bool unitAssumed = false;                            // the table names no unit, so its loads are read as English
    QStringList doubtfulColumns;                         // columns for the user to check, see LoadsTable
};

// Reads a file of any of these types. If this fails, the error's message is meant for the user.
ImportedLoads readLoadsFile(const QString &path);

// Returns the loads of all 8760 hours in kBtu/h. Throws if the file has monthly loads or can't be read.
std::vector<Sides<double>> readHourlyLoads(const QString &path);

// Returns whether the hours add up to other monthly loads than these. Small differences are ignored. Returns false if
// there are no monthly loads.
bool differFromMonths(const std::vector<Sides<double>> &hours, const MonthlyLoads &);

// Replaces the zone's monthly and hourly loads and calculates its design day. A side whose loads are unknown keeps its
// months and its design day. Returns warnings for the user, see setDesignLoads.
QStringList setImportedLoads(Zone &, const ImportedLoads &);
