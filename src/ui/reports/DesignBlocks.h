#pragma once

#include "ProjectReports.h"

#include "core/design/DesignDocument.h"
#include "core/design/HybridShare.h"
#include "core/design/ResultRow.h"
#include "core/design/CoolingTower.h"

namespace report {

// Makes the parts that are the same in the reports on all kinds of design. A derived class for each kind of design
// makes the other parts.
class DesignBlocks
{
public:
    DesignBlocks(const DesignDocument &design, const PrintContext &context, Text subject);

protected:
    // These functions return a new report. It contains only a title and, below the title, the project information.
    Report beginReportWithProjectInfo(const QString &name) const; // all project information
    Report beginBareReport(const QString &name) const;            // no project information

    enum class LoadsFilePlace { BelowProject, AmongInputs };
    // Here the project information is only the project's name and start date, and the product's name above the title is
    // missing. The loads file is named below the project, or later by the caller among the inputs.
    Report beginShortReport(const QString &name, LoadsFilePlace place = LoadsFilePlace::BelowProject) const;

    void beginResults(Report &report) const;
    void addNoteIfResultsOutOfDate(Report &report) const;
    static void beginInputs(Report &report);
    static void continueInputs(Report &report); // begins a new page with more inputs
    static void setLastChapterInSmallType(Report &report); // the report must have a chapter
    void endWithComments(Report &report) const;

    // Returns a table with results as the design window shows them. Results that the window hides are left out. The
    // name "TotalLength" means the result in the control CATotalLengthLabel, and a blank before the name indents the
    // row. There is some space between the groups. The first group has a coloured background.
    static Table results(const std::vector<ResultRow> &rows, const std::vector<QStringList> &groupsOfNames);

    Table fluid() const;
    Table soil(const SoilInputs &soil) const;
    Table soilTypeInsteadOfProperties(const SoilInputs &soil) const;
    // Returns rows with the yearly swing of the air temperature and the days with the lowest and the highest
    // temperature. Each row fills three columns.
    std::vector<Row> seasonRows(double swing, const Sides<double> &extremeDay) const;
    // Adds the rows of seasonRows() to a table. The values of the other rows then take two columns.
    static Table withSeasonRows(Table table, const std::vector<Row> &seasons);

    enum class PipeTypePlace { BesideSize, BesideFlowType };
    // Returns a table with the size, the flow type and the resistance of the pipe. `place` says which of the first two
    // rows also names the type of the pipe.
    Table pipe(const PipeInputs &pipe, PipeTypePlace place) const;

    // Returns a table with the prediction time and with the temperatures of the ground at its end. `missing` says which
    // of these temperatures aren't known.
    Table timeAndSoilTemperatures(double groundTemperature, const Sides<double> &temperaturePenalty,
                                  const Sides<bool> &missing) const;

    // Returns a table with the heat pumps that the Zone Manager proposes for new zones. For an average block, returns a
    // table with the heat pump of its zone instead.
    Table heatPumps() const;
    // Returns a table with the heat pumps of the zones. If no loads window is linked, the table has only captions.
    Table residentialHeatPumps() const;
    Table towerAndBoilerTable(const TowerAndBoiler &inputs, double boilerCapacity) const;
    Table extraPower() const;
    // Returns a table with the power of the circulation pumps, and of any other equipment whose power isn't 0.
    Table extraPowerInUse() const;
    QString loadsFileName() const;
    Table loadsFile() const;
    // Returns a table for Residential mode with the name of the loads file and the running times of the heat pumps in
    // percent of the year. For an average block, the table has the full-load hours instead of running times.
    Table loadsFileAndRunningTimes() const;

    QString withUnit(double stored, const Quantity &quantity) const; // the value with its unit, such as "300 ft"
    Row value(const QString &name, const Words &caption, double stored, const Quantity &quantity) const;
    static QString pipeSizeName(int size);
    // Returns the name of the pipe size. If the user typed the pipe's diameters, returns these diameters instead.
    QString pipeSizeOrDiameters(const PipeInputs &pipe) const;
    static Row onOrOff(const QString &name, Text caption, bool on);
    // Returns an indented row for a list of values below a title.
    static Row subRow(const QString &name, const Words &caption, const QStringList &values);
    static Row wideLastCell(Row row); // makes the last cell two columns wide

    const Units units;
    const std::optional<DefaultPumps> &linkedLoads; // empty if no loads window is linked to the design

private:
    QString loadTemperature(double stored) const;
    QStringList defaultLoadTemperatures(const Sides<double> &stored) const;
    Table heatPumpsOfZones() const;
    Table defaultHeatPumps(Text title) const;
    static Table heatPumpTable(Text title, const QString &maker, const QString &series,
                               const std::vector<Row> &temperatures);

    const DesignDocument &m_design;
    const QImage &m_logo;
    const QString m_title;
    const bool m_resultsCurrent;
};

// Returns the report on a design of trenches or surface water. Only bore fields have the forms with loads or
// temperatures, so the detailed form replaces these.
template <class Reports> Report reportInCommonForm(const Reports &reports, ProjectForm form)
{
    switch (form) {
    case ProjectForm::Concise: return reports.concise();
    case ProjectForm::Residential: return reports.residential();
    case ProjectForm::Detailed:
    case ProjectForm::WithLoads:
    case ProjectForm::WithLoadsAndTemperatures:
    case ProjectForm::Temperatures:
    case ProjectForm::TemperaturesOnly: break;
    }
    return reports.detailed();
}

}
