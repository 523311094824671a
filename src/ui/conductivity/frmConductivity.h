#pragma once

#include "core/conductivity/ConductivityDocument.h"
#include "ui/base/SingleDocumentWindow.h"

class frmEcGraph2DTC;

// The window that analyses a thermal conductivity test. It imports the data logger's file, fits the line-source model,
// checks the quality of the data, and shows the results in a graph window and a report.
class frmConductivity : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmConductivity(Shell &shell);

    ConductivityDocument &document() { return m_document; }

    void TCImportCommand_Click();
    void cmdGrphButton_Click(); // opens the graph window or brings it forward

    bool userSavesGraphData = false; // a check box: whether each analysis writes its hourly values to a file
    // If true, the flow coefficients of the test unit "Other" may be out of date: the user may have changed the three
    // points to which the coefficients were fitted. Each point is a flow with its pressure drop.
    bool ownTestUnitNeedsFit = false;

    void markStale() override;
    QSize sizeHint() const override;
    QPoint initialPosition(int, QSize) const override { return {}; } // at the left; the graph opens beside it

private:
    bool readFile(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    void opened() override;
    void calculate() override { analyseAndShowGraph(); }

    void addCommands();
    void InitialiseProject();
    bool replaceTestFromFile(const QString &path); // returns false if the file has no usable test
    void warnIfConductivityDiffersFrom(const TestResults &saved, const QString &loggerFile);
    void storeFileAndDatesOfTest(const QString &loggerFile);
    void analyseAndShowNewTest();
    // These functions return false if the ground temperature is missing.
    bool analyseAndShowGraph();
    bool analyseAndUpdateGraph();

    void askForGroundTemp(const QString &text);
    void TCPrintCommand_Click();
    frmEcGraph2DTC *graph() const; // null if the graph window isn't open
    void openGraph();
    void clearGraph(); // removes the former test from the graph window

    ConductivityDocument m_document;
    // Whether the user has changed an input since the line was fitted. Calculate can be tinted although this is false:
    // an import fits the line, but the user still has to choose the interval.
    bool m_fitOutdated = false;
    // Whether an import was refused because the ground temperature is missing. Such an import is refused only once: the
    // next import is allowed without a ground temperature.
    bool m_groundTempWarned = false;
};
