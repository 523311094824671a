#pragma once

#include "core/heatpumps/CatalogueDocument.h"
#include "core/heatpumps/TestPerformance.h"
#include "ui/base/FieldSet.h"

#include <QTabWidget>

class PageColumn;
class QPushButton;

// One pump of the open series: its ratings, its corrections, their fits, and a test of it.
class PumpTabs : public QTabWidget
{
    Q_OBJECT

public:
    // The selected pump, null while there is none, and whether no other pump of the series has its name.
    PumpTabs(std::function<EditedPump *()> selected, Condition hasOwnName);

    void beginName();         // the next keys are the pump's name
    bool showPump();          // another pump was selected; true when it is of another type than the one before
    void show(Units units);
    void settle() { m_fields.settle(); }
    void runFit(PumpFit fit); // and says what is wrong with the points
    QSize sizeHint() const override; // every page whole

signals:
    void edited();
    void named(); // maybe with the former name, where the typed one was taken

private:
    class Grid;

    QWidget *generalPage();
    QWidget *sourcePage(int side);
    QWidget *loadPage(PumpFit fit);
    QWidget *testPage();
    void addRatings(Grid &grid, int side);
    void addCorrections(Grid &grid, PumpFit fit, int side);
    void addTestConditions(PageColumn *column);
    Row input(QLineEdit *box, const std::function<double &(pump &)> &value, const BoxRule &rule);
    Row coefficient(const QString &box, const char *pattern, const std::function<double()> &value);
    Row ratingFlow(int side, int flow);
    QPushButton *fitButton(const QString &name, PumpFit fit);

    FieldEvents marks(QList<PumpFit> fits, std::function<void()> also = {}); // leaving the box marks these fits
    void emptyRow(PumpFit fit, int row, int side);
    void chooseType();
    void useLoadTemperaturesOfType();
    void clearTest();
    void refresh();

    std::function<EditedPump *()> m_selected;
    Condition m_hasOwnName;
    FieldSet m_fields;
    std::array<QPushButton *, 4> m_fitButtons; // by PumpFit
    QPushButton *TestCommand;
    QList<Row> m_ratingFlows;
    coefficients m_shown; // in the units shown
    TestConditions m_test;
    Sides<SideRating> m_results;
    bool m_testStale = false;
    int m_type = waterToAir;
    std::optional<CorrectionRows> m_formerType; // with the load temperatures from before the type was chosen
    Units m_units = Units::English;
};
