#pragma once

#include "core/piping/PumpList.h"

#include <QWidget>

class frmPiping;
class QListWidget;
class ReviewTable;

// The circulation pumps: their list, beside it the selected one's values or a summary of all, below them the totals.
class PumpsTab : public QWidget
{
    Q_OBJECT

public:
    explicit PumpsTab(frmPiping &window);

private:
    CirculationPumpInfo *pump() const; // the selected one; null without pumps
    QLayout *makeCommands();
    QWidget *makeValues();
    QWidget *makeTotals();
    void showPumps();

    frmPiping &m_window;
    PumpList &m_pumps;
    bool m_summaryShown = false;
    QListWidget *CircPumpList;
    ReviewTable *lsvCircPumps;
};
