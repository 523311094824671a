#include "frmEcGraphFinance.h"

#include "FinanceCharts.h"
#include "frmFinance.h"

#include "ui/base/CommandRow.h"

#include <QToolButton>

frmEcGraphFinance::frmEcGraphFinance(frmFinance &source)
    : GraphWindow(source.shell(), "frmEcGraphFinance", Text::FinanceGraph, "ecGraphFinance"), m_source(&source)
{
    commands().add({printCommand("PrintCommand"), saveCommand("SaveCommand", "Graph Images/FinanceGraph01.bmp")});
    // The options are in the order of FinanceGraph, because showChosenViews takes the number of an option for its
    // graph.
    for (const Text graph : {Text::LifecycleVariableCostsView, Text::AnnualVariableCostsView, Text::Analysis,
                             Text::LifecycleFixedCostsView})
        addViewOption(graph);
    addTitleAndLegendOptions();
    readLatestResults();
    showAlone(int(FinanceGraph::Annual));
}

void frmEcGraphFinance::readLatestResults()
{
    if (m_source && m_source->hasResults()) {
        m_document = m_source->calculated();
        m_units = m_source->units();
    }
}

// The charts show the present inputs, so their costs are calculated again if necessary.
void frmEcGraphFinance::showLatestData()
{
    if (m_source)
        m_source->bringResultsUpToDate();
    readLatestResults();
    showChosenViews();
}

void frmEcGraphFinance::showChosenViews()
{
    for (int view = 0; view < views.size(); ++view) {
        if (shows(view))
            chart->setData(financeChart(m_document, FinanceGraph(view), m_units));
    }
}
