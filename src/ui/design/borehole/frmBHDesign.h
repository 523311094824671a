#pragma once

#include "core/design/borehole/BoreholeRun.h"
#include "ui/base/GridTarget.h"
#include "ui/design/DocumentWindow.h"

struct FinishedRun;

extern const DesignKind boreholeKind;

// The design of a field of vertical boreholes, or of energy piles.
class frmBHDesign : public DocumentWindow<BoreholeDocument>, public GridTarget
{
    Q_OBJECT

public:
    frmBHDesign(Shell &shell, int slot, const QString &path = {}); // a design file, or a new document without one

    void importGridBuilder(const QString &gridFile) override;
    void takeNewNames(const std::vector<RenamedSeries> &series) override;

    bool printsLoadsAndTemperatures() const override;
    void Form_Activate() override;
    void refresh() override; // the grid file may have been edited, too

    void setDesignMode(TimeMode mode);
    void showTimeGraph();         // how the design behaves over the years
    void compareModes();

protected:
    void newDocument() override;
    void readFile(const QString &path) override;
    void completeResults() override;
    Text caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    Work run(const HybridShare &share) override;
    std::function<Basis()> basisOfResults() override;

private:
    void findBores(const QString &path); // of the design that was opened
    bool mayRun(const PumpRating &rating);
    void takeOver(FinishedRun &finished);
    void openSimulationGraph();
    bool refusesSimulation(const PumpRating &rating);
    void leaveRefusedMode();

    std::optional<BoreholeDocument> m_designDay; // as it was when a simulation was chosen
    QString m_timeDataFileName; // of the data file that the last simulation wrote
};
