#pragma once

#include "core/heatpumps/CatalogueDocument.h"
#include "core/heatpumps/PumpTest.h"
#include "ui/base/FieldSet.h"

#include <QTabWidget>

class QPushButton;

// One pump of the open series: its ratings, its corrections, their fits, and a test of it.
class PumpTabs : public QTabWidget
{
    Q_OBJECT

public:
    explicit PumpTabs(std::function<EditedPump *()> selected); // null while there is none

    bool showPump();          // another pump was selected; true when it is of another type than the one before
    void show(Units units);
    void settle() { m_fields.settle(); }
    void runFit(PumpFit fit); // and says what is wrong with the points
    QSize sizeHint() const override; // every page whole

signals:
    void edited();

private:
    static constexpr const char *sideName[]{"Cooling", "Heating"}; // how the names of the boxes begin

    QWidget *generalPage();
    QWidget *sourcePage(int side);
    QWidget *loadPage(PumpFit fit);
    QWidget *testPage();
    QPushButton *fitButton(const QString &name, PumpFit fit);
    void bindGeneral();
    void bindSource(int side);
    void bindLoad(int side);
    void bindTest();

    template <class Value>
    void bind(const QStringList &boxes, Value valueOf, const FieldRule &rule, FieldEvents events = {});
    FieldEvents marks(QList<PumpFit> fits, std::function<void()> also = {}); // leaving the box marks these fits
    void coefficient(const QString &box, const char *pattern, std::function<double()> value);
    void emptyRow(PumpFit fit, int row, int side);
    void useLoadTemperaturesOfType();
    void refresh();

    std::function<EditedPump *()> m_selected;
    FieldSet m_fields;
    std::array<QPushButton *, 4> m_fitButtons; // by PumpFit
    QPushButton *TestCommand;
    coefficients m_shown; // in the units shown
    TestConditions m_test;
    Sides<SideRating> m_results;
    bool m_testStale = false;
    int m_type = waterToAir;
    Units m_units = Units::English;
};
