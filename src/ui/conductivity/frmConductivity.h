#pragma once

#include "core/conductivity/ConductivityDocument.h"
#include "ui/base/SingleDocumentWindow.h"

class frmEcGraph2DTC;

// The analyser of a thermal-conductivity test: imports a logger's file, fits the line source, grades the data, and
// hands the results to the graph window and the report.
class frmConductivity : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmConductivity(Shell &shell);

    ConductivityDocument &document() { return m_document; }

    void TCImportCommand_Click();
    void cmdGrphButton_Click(); // opens the graph window or brings it forward

    bool savesGraphData = false;   // each analysis writes a data file
    bool fitPointsChanged = false; // since the coefficients of the user's own unit were fitted

    QSize sizeHint() const override;
    QPoint startPlace(int, QSize) const override { return {}; } // its graph stands at the right

private:
    bool readFile(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    void opened() override;
    void calculate() override { analyse(); }

    void addCommands();
    void InitialiseProject();
    bool readTest(const QString &path); // false: the file was refused
    void analyseImport();
    bool analyse(); // false: it was refused
    void askForGroundTemp(const QString &text);
    void TCPrintCommand_Click();
    frmEcGraph2DTC *graph() const; // null while none is open
    void openGraph();
    void clearGraph(); // of the former test

    ConductivityDocument m_document;
    bool m_groundTempWarned = false; // an import is refused only once for want of it
};
