#pragma once

#include "Zone.h"

// The kinds of files with loads from other programs: Trane files (.gth, .gt1 to .gt4), tables of months or hours
// (.csv), and hourly results (.aps).
enum class LoadsFileType { Unknown, SystemAnalyzer, Trace700, Csv, Aps };
LoadsFileType loadsFileType(const QString &path); // looks only at the ending of the path, not into the file

struct ImportedLoads : MonthlyLoads {
    LoadsFileType type = LoadsFileType::Unknown;
    QString path;
    // The annual load in kBtu, the largest peak load in Btu/h, and the equivalent full-load hours. Trane files contain
    // their own annual load and peak. For other files these values are calculated from the months.
    Sides<double> yearTotal{}, peakMax{}, eqvHours{};
    std::vector<Sides<double>> hourlyLoads; // in kBtu/h; empty if the file has monthly loads
    // Whether a file or a pasted table gave the side's loads. If so, empty months mean that the side has no load. If
    // not, empty months mean that its loads are unknown.
    Sides<bool> givenSides{};
    bool unitAssumed = false; // whether the table names no unit, so that its loads were read in English units
    QStringList columnDoubts; // columns that the user should check, see LoadsTable
};

// Reads a file with loads from another program. Throws an error with a message for the user if the file can't be used.
ImportedLoads readLoadsFile(const QString &path);

// Returns the loads of all 8760 hours in kBtu/h, for a zone whose saved file names this file with hourly loads. Throws
// if the file has monthly loads or can't be read.
std::vector<Sides<double>> readHourlyLoads(const QString &path);

// Returns whether the monthly totals and peaks of these hourly loads differ from the given monthly loads by more than 1
// %. Returns false if there are no monthly loads to compare.
bool differFromMonths(const std::vector<Sides<double>> &hours, const MonthlyLoads &);

// Gives the zone the monthly and hourly loads of the import, and calculates its design day from them. If the loads of a
// side are unknown, this side keeps its monthly loads and its design day. Returns warnings for the user, see
// setDesignLoads.
[[nodiscard]] QStringList setZoneLoads(Zone &, const ImportedLoads &);
