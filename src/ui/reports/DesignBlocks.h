#pragma once

#include "ReportFrame.h"

#include "core/design/DesignDocument.h"
#include "core/design/HybridShare.h"
#include "core/design/ResultRow.h"
#include "core/design/CoolingTower.h"

namespace report {

// Makes the parts that reports on all kinds of design have in common. A derived class for each kind
// of design makes the other parts.
class DesignBlocks
{
public:
    DesignBlocks(const DesignDocument &design, const PrintContext &context, Text subject);

protected:
    static constexpr int narrowBottomMargin = 1000;

    // These functions return a report without results and inputs. They differ in the information at the top.
    Report fullFrame(const QString &name) const;                             // all project information
    Report shortFrame(const QString &name, bool withLoadsFile = true) const; // only the project's name and date
    Report residentialFrame(const QString &name) const; // all project information, and a logo as the product's name
    Report bareFrame(const QString &name) const;        // no project information
    void beginResults(Report &report) const;
    void addStaleNote(Report &report) const; // adds a line if the results are out of date
    static void beginInputs(Report &report);
    static void continueInputs(Report &report); // begins a new page
    static void setInputsSmall(Report &report); // small type for the tables of the last chapter
    void endWithComments(Report &report) const;

    // Returns a table with the results that the design window shows, in these groups. A row is named after its
    // control: "TotalLength" means CATotalLengthLabel. The first group has a coloured background. A name that
    // begins with a blank is indented.
    static Table results(const std::vector<ResultRow> &rows, const std::vector<QStringList> &groups);

    Table fluid() const;
    Table soil(const SoilInputs &soil) const;
    Table soilByType(const SoilInputs &soil) const;
    std::vector<Row> seasonRows(double swing, const Sides<double> &extremeDay) const; // rows with three columns
    static Table withSeasonRows(Table table, const std::vector<Row> &seasons); // adds the rows of seasonRows()
    Table pipe(const PipeInputs &pipe, bool typeBesideSize) const;
    Table time(double groundTemperature, const Sides<double> &temperaturePenalty, const Sides<bool> &missing) const;
    // Returns the heat pumps that the loads window proposes for new zones. The average-block window and Residential
    // mode don't show these proposals. Their reports show the heat pumps of the zones instead.
    Table heatPumps(bool residential = false) const;
    Table towerAndBoilerTable(const TowerAndBoiler &inputs, double boilerCapacity) const;
    Table extraPower() const;
    // Returns the power of the circulation pumps, and also that of other equipment unless it is 0.
    Table pumpPower() const;
    Table loadsFile() const;
    // Returns the running times for a report in Residential mode: in percent of the year,
    // or in hours for an average block.
    Table loadsWithRunningTime() const;

    QString measured(double stored, const Quantity &quantity) const; // the value with its unit
    Row value(const QString &name, const Words &caption, double stored, const Quantity &quantity) const;
    static QString pipeSizeName(int size);
    // Returns the name of the pipe size. If the user typed other diameters, returns these diameters.
    QString pipeSize(const PipeInputs &pipe) const;
    static Row onOrOff(const QString &name, Text caption, bool on);
    static Row subRow(const QString &name, const Words &caption, const QStringList &values); // indented, below a title
    static Row spanning(Row row); // the last cell takes two columns

    const Units units;
    const std::optional<DefaultPumps> &loads;

private:
    QString loadsFileName() const;
    QString loadTemperature(double stored) const;
    Table heatPumpsOfZones() const;
    static Table heatPumpTable(Text title, const QString &maker, const QString &series,
                               const std::vector<Row> &temperatures);

    const DesignDocument &m_design;
    const QImage &m_logo;
    const QString m_title;
    const bool m_resultsCurrent;
};

}
