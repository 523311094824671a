#pragma once

#include "core/piping/PumpList.h"

#include <QWidget>

class frmPiping;
class QListWidget;
class ReviewTable;

// The tab for circulation pumps. It has a list of the pumps, beside it the selected pump's values or a summary of all
// pumps, and below them the totals.
class PumpsTab : public QWidget
{
    Q_OBJECT

public:
    explicit PumpsTab(frmPiping &window);

private:
    CirculationPumpInfo *pump() const; // the selected pump; null if there are no pumps
    QWidget *makeCommands();
    QList<QWidget *> makeListCommands();
    QWidget *makeSummaryCommand();
    QWidget *makeExportCommand();
    QWidget *makePumpValueBoxes();
    QWidget *makeTotals();
    void showPumps();

    frmPiping &m_window;
    PumpList &m_pumps;
    bool m_summaryShown = false;
    QListWidget *CircPumpList;
    ReviewTable *lsvCircPumps;
};
