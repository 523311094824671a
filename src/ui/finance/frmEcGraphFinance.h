#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/graphs/GraphWindow.h"

#include <QPointer>

class frmFinance;

// A window with the results of a cost analysis in four bar graphs. It reads the latest results of the finance window
// whenever the user selects a graph. After the finance window has been closed, it keeps the last results.
class frmEcGraphFinance : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmEcGraphFinance(frmFinance &source);

protected:
    void showViews() override;
    void viewClicked(int view) override;

private:
    void readLatestResults();

    QPointer<frmFinance> m_source;
    FinanceDocument m_document;
    Units m_units = Units::English;
};
