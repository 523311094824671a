#pragma once

#include "ReportFrame.h"

#include "core/design/DesignDocument.h"
#include "core/design/HybridShare.h"
#include "core/design/ResultRow.h"
#include "core/design/CoolingTower.h"

namespace report {

// The blocks that the reports of several kinds of design have in common. Each kind adds its own.
class DesignBlocks
{
public:
    DesignBlocks(const DesignDocument &design, const PrintContext &context, Text subject);

protected:
    static constexpr int narrowBottomMargin = 1000;

    // A report up to the chapter of results: with the project's panel, a short one, or the small logo in the head.
    Report fullFrame(const QString &name) const;
    Report shortFrame(const QString &name, bool withLoadsFile = true) const;
    Report residentialFrame(const QString &name) const;
    Report bareFrame(const QString &name) const;
    void beginResults(Report &report) const;
    void addStaleNote(Report &report) const; // above results that are out of date
    static void beginInputs(Report &report);
    static void continueInputs(Report &report); // on a new page
    static void setInputsSmall(Report &report); // the tables of the last chapter, so that they fit the page
    void endWithComments(Report &report) const;

    // The window's rows in these groups, by their controls' names: "TotalLength" for CATotalLengthLabel.
    // The first group is tinted; a name that begins with a blank is indented.
    static Table results(const std::vector<ResultRow> &rows, const std::vector<QStringList> &groups);

    Table fluid() const;
    Table soil(const SoilInputs &soil) const;
    Table soilByType(const SoilInputs &soil) const;
    std::vector<Row> yearlyWave(double swing, const Sides<double> &extremeDay) const; // in three columns
    static Table withSeasons(Table table, const std::vector<Row> &seasons);           // such rows below others
    Table pipe(const PipeInputs &pipe, bool typeBesideSize) const;
    Table time(double groundTemperature, const Sides<double> &temperaturePenalty, const Sides<bool> &missing) const;
    // Those that the loads window begins new zones with. In an average block and in Residential the zones' own, for
    // there no defaults are seen.
    Table heatPumps(bool residential = false) const;
    Table hybrid(const TowerAndBoiler &inputs, double boilerCapacity) const;
    Table extraPower() const;
    Table pumpPower() const; // of the circulation pumps, and of what else takes any
    Table loadsFile() const;
    Table loadsWithRunningTime() const; // as Residential has it: in percent of the year, of an average block in hours

    QString measured(double stored, const Quantity &quantity) const; // with its unit
    Row value(const QString &name, const Words &caption, double stored, const Quantity &quantity) const;
    static QString pipeSizeName(int size);
    QString pipeSize(const PipeInputs &pipe) const; // typed diameters in place of a size that has others
    static Row onOrOff(const QString &name, Text caption, bool on);
    static Row subRow(const QString &name, const Words &caption, const QStringList &values); // below a line of words
    static Row spanning(Row row); // its one value takes both columns of values

    const Units units;
    const std::optional<DefaultPumps> &loads;

private:
    QString loadsFileName() const;
    QString loadTemperature(double stored) const;
    Table ownHeatPumps() const;
    static Table heatPumpTable(Text title, const QString &maker, const QString &series,
                               const std::vector<Row> &temperatures);

    const DesignDocument &m_design;
    const QImage &m_logo;
    const QString m_title;
    const bool m_resultsCurrent;
};

}
