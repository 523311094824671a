#pragma once

#include "core/design/borehole/BoreholeRun.h"
#include "ui/base/GridTarget.h"
#include "ui/design/DocumentWindow.h"

struct FinishedRun;
struct ModeComparison;

extern const DesignKind boreholeKind;

// The design of a field of vertical boreholes, or of energy piles.
class frmBHDesign : public DocumentWindow<BoreholeDocument>, public GridTarget
{
    Q_OBJECT

public:
    frmBHDesign(Shell &shell, int slot, const QString &path = {}); // path: the design file; empty for a new design

    void importGridBuilder(const QString &gridFile) override;
    void renamePumps(const std::vector<RenamedSeries> &series) override;

    bool printsLoadsAndTemperatures() const override;
    void Form_Activate() override;
    void refresh() override; // also reads the design's grid file again

    void setDesignMode(TimeMode mode);
    void showUpToDateTimeGraph(); // opens a graph of the fluid temperatures over the years
    // Calculates the design for the design day, then for months and then for hours, up to the mode that the user has
    // chosen. Opens a window that shows the results side by side.
    void compareModes();

protected:
    void resetDocumentExceptKind() override;
    void readFile(const QString &path) override;
    void addResultsMissingInFile() override;
    Text caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    LongWork prepareRun(const HybridShare &share) override;
    std::function<Basis()> makeBasisReaderOfShownResults() override;

private:
    void findGridFileAndRecountBores(const QString &designFile);
    bool chooseModeAndConfirmLongCalculation(const PumpRating &rating);
    bool storeRunAndEnableExport(FinishedRun finished);
    void openGraphOfMode();
    void openSimulationGraph();
    void simulateMonthsAgainAndOpenGraph();
    void storeAndShowComparison(ModeComparison comparison);
    bool returnToDesignDayIfSimulationImpossible(const PumpRating &rating);
    void restoreDesignDayAndItsResults();

    std::optional<BoreholeDocument> m_designDay; // the design as it was when the user left the design-day mode
    QString m_timeDataFileName; // the name of the data file of the last simulation
};
