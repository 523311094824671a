#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/graphs/GraphWindow.h"

#include <QPointer>

class frmFinance;

// The results of the finance window as four bar graphs. Each change of the graph takes that window's latest results;
// when it has closed, the last ones stay.
class frmEcGraphFinance : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmEcGraphFinance(frmFinance &source);

protected:
    void showViews() override;
    void viewClicked(int view) override;

private:
    void takeResults();

    QPointer<frmFinance> m_source;
    FinanceDocument m_document;
    Units m_units = Units::English;
};
