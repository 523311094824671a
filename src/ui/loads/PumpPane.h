#pragma once

#include "LoadsModel.h"

#include "ui/base/Rows.h"

class QAbstractButton;
class QComboBox;
class SeriesChoice;

// Shows the heat pump of the zone that the window shows. There are three views in the same place: one for the heat
// pump's values, one for choosing another heat pump, and one for the temperatures and flows on the building's side.
class PumpPane : public QObject
{
    Q_OBJECT

public:
    PumpPane(LoadsModel &model, FieldSet &fields, PageColumn *column);

    void resetView(); // goes back to the view with the heat pump's values; call FieldSet::show() afterwards
    // Call this after the catalogue was read again. If the user is just choosing a heat pump, this function updates the
    // lists of series and heat pumps and keeps the present choice.
    void refreshListsFromCatalogue();
    void LOSelectCommand_Click();
    void LOSelectPumpCommand_Click();
    void LODetailsCommand_Click();
    void LOReturnCommand_Click();
    void LOClearPumpsCommand_Click();

    QAbstractButton *autoSelect = nullptr; // exists only in the Zone Manager, which decides what the button does

signals:
    void pumpsChanged(); // the selected zones got another heat pump or lost theirs

private:
    enum class View { Specifications, Selection, Details };
    void setViewAndFocus(View view, const char *focusedControl);
    void applyName();
    void addSpecifications(PageColumn *column);
    using Figure = std::function<double(const MiniPump &, int side)>;
    using EnterFigure = std::function<void(MiniPump &, int side, double typed)>;
    void addFigure(Rows &rows, const char *boxes, const Figure &figure, const EnterFigure &enter,
                   const ForBoth<BoxRule> &rule);
    void addFigures(Rows &rows);
    void addSelection(PageColumn *column);
    void addDetails(PageColumn *column);
    struct BuildingSideBoxes;
    void addBuildingSide(Rows &rows, const BuildingSideBoxes &boxes);
    void showCatalogue(const QString &series);
    void listPumpsOfSeries();

    QLineEdit *makeNameBox();
    QLineEdit *makeNumberBox();
    void addNameAndNumber(Rows &rows);
    MiniPump *zonePump() const; // returns the heat pump of the shown zone, or null without a zone

    LoadsModel &m_model;
    FieldSet &m_fields;
    View m_view = View::Specifications;
    SeriesChoice *m_series;
    QComboBox *m_pumps;
    // The heat pump's name while the user is typing it. The name is used only when the user leaves the box, because the
    // first letters alone may be the name of another heat pump.
    std::optional<QString> m_typedName;
    int m_chosenUnits = 1;  // the number of units that the user enters while choosing a heat pump
    QString m_listedSeries; // the key of the series whose heat pumps were listed last
};
