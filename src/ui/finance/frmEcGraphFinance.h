#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/graphs/GraphWindow.h"

#include <QPointer>

class frmFinance;

// A window with the results of a cost analysis in four bar charts. Whenever the user selects, prints or saves a
// chart, the window reads the latest results of the finance window. After the finance window was closed, it keeps the
// last results.
class frmEcGraphFinance : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmEcGraphFinance(frmFinance &source);

protected:
    void showChosenViews() override;
    void viewClicked(int) override { showLatestData(); }
    void showLatestData() override;

private:
    void readLatestResults();

    QPointer<frmFinance> m_source;
    FinanceDocument m_document;
    Units m_units = Units::English;
};
