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
    void showSelectedPumpAndRestartTest(); // call this when another heat pump was selected
    int shownType() const { return m_type; } // the type of the heat pump that was shown last
    void showInUnits(Units units);
    void settle() { m_fields.acceptOrUndoEntryInFocusedBox(); }
    void fitCoefficients(PumpFit fit); // calculates these coefficients; shows a message if this fails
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
    void addRatingHeads(Grid &grid, int side);
    void addRatingRow(Grid &grid, int side, int level);
    Row ratedValueBox(int side, int level, int flow, double HeatMode::*value);
    void addSourceCoefficients(Grid &grid, int side);
    void addCorrectionHeads(Grid &grid, PumpFit page, int side);
    Row correctionBox(QLineEdit *box, PumpFit page, int side, int row, Sides<double> CorrectionRow::*value,
                      const FieldRule &rule);
    void addCorrectionPoint(Grid &grid, PumpFit page, int side, int row);
    void addClearButtons(Grid &grid, PumpFit page, int side);
    void addCorrectionCoefficients(Grid &grid, PumpFit page, int side);
    void addTestConditions(PageColumn *column);
    Row input(QLineEdit *box, const std::function<double &(pump &)> &value, const BoxRule &rule);
    Row coefficient(const QString &box, const char *pattern, const std::function<double()> &value);
    Row makeRatingFlowBox(int side, int flow);
    QPushButton *fitButton(const QString &name, PumpFit fit);

    // Both functions return what happens when the user leaves a box, even without a change: `work` is run, the heat
    // pump counts as edited, and all values are shown again. onLeaveMarkCoefficientsStale also marks coefficients as
    // out of date.
    FieldEvents onLeaveMarkEdited(std::function<void(EditedPump &)> work = {});
    FieldEvents onLeaveMarkCoefficientsStale(PumpFit fit, std::function<void(EditedPump &)> work = {});
    void clearCorrectionPoint(PumpFit fit, int row, int side);
    void swapLoadTemperaturesForType();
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
    bool m_isTestButtonColoured = false;
    int m_type = waterToAir;
    // The load temperatures from before the user chose another type of heat pump. They are restored if the user chooses
    // the former type again.
    std::optional<CorrectionRows> m_formerLoadTemps;
    Units m_units = Units::English;
};
