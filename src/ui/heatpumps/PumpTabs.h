#pragma once

#include "core/heatpumps/CatalogueDocument.h"
#include "core/heatpumps/TestPerformance.h"
#include "ui/base/FieldSet.h"

#include <QTabWidget>

class PageColumn;
class QPushButton;

// The tabs for one heat pump: its ratings and corrections, the coefficients that are fitted to them, and a test.
class PumpTabs : public QTabWidget
{
    Q_OBJECT

public:
    // `selected` returns the selected heat pump, or null. `hasUniqueName` returns whether no other heat pump of the
    // series has the same name as the selected one.
    PumpTabs(std::function<EditedPump *()> selected, Condition hasUniqueName);

    void selectNameForTyping(); // selects the name of the heat pump, so that the user can type a new one
    // Call this when another heat pump was selected, to show it. Returns whether its type (water-to-air or
    // water-to-water) differs from that of the heat pump shown before.
    bool showPumpAndCheckIfTypeDiffers();
    void show(Units units);
    void settle() { m_fields.settle(); }
    void runFit(PumpFit fit); // calculates these coefficients; shows a message if this fails
    QSize sizeHint() const override; // large enough for every page

signals:
    void edited();
    // The user has left the box for the heat pump's name. If another heat pump already has the typed name, the box
    // shows the former name again.
    void nameEntered();

private:
    class Grid;

    QWidget *generalPage();
    QWidget *sourceRatingsPage(int side);
    QWidget *loadCorrectionsPage(PumpFit fit);
    QWidget *performanceTestPage();
    void addRatings(Grid &grid, int side);
    void addCorrections(Grid &grid, PumpFit fit, int side);
    void addTestConditions(PageColumn *column);
    Row input(QLineEdit *box, const std::function<double &(pump &)> &value, const BoxRule &rule);
    Row coefficient(const QString &box, const char *pattern, const std::function<double()> &value);
    Row ratingFlow(int side, int flow);
    QPushButton *fitButton(const QString &name, PumpFit fit);

    // Returns the events for a box. When the user leaves the box, the coefficients of the given fits are marked as out
    // of date. Then `alsoOnLeave` is called.
    FieldEvents markFitsStaleOnLeave(QList<PumpFit> fits, std::function<void()> alsoOnLeave = {});
    void clearCorrectionPoint(PumpFit fit, int row, int side);
    void replaceLoadTemperaturesForType();
    void resetTestLoadTemperatures();
    void clearTest();
    void refresh();

    std::function<EditedPump *()> m_selected;
    Condition m_hasUniqueName;
    FieldSet m_fields;
    std::array<QPushButton *, 4> m_fitButtons; // by PumpFit
    QPushButton *TestCommand;
    QList<Row> m_ratingFlows;
    coefficients m_coefficients; // of the selected heat pump, in the units shown
    TestConditions m_test;
    Sides<SideRating> m_results;
    bool m_testStale = false;
    int m_type = waterToAir;
    // The load temperatures from before the user chose another type of heat pump. They are restored if the user chooses
    // the former type again.
    std::optional<CorrectionRows> m_formerLoadTemps;
    Units m_units = Units::English;
};
