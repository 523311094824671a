#pragma once

#include "LoadsModel.h"

#include <QObject>

class FieldSet;
class PageColumn;
class QAbstractButton;
class QComboBox;
class Rows;
class SeriesChoice;

// Shows the heat pump of the shown zone. There are three views in the same place: one for its values, one for choosing
// another heat pump, and one for its load side.
class PumpPane : public QObject
{
    Q_OBJECT

public:
    PumpPane(LoadsModel &model, FieldSet &fields, PageColumn *column);

    void showSpecifications();
    void catalogueRead(); // call this after the catalogue was read again; keeps what the user has chosen so far
    void LOSelectCommand_Click();
    void LOSelectPumpCommand_Click();
    void LODetailsCommand_Click();
    void LOReturnCommand_Click();
    void LOClearPumpsCommand_Click();

    QAbstractButton *autoSelect = nullptr; // only in the zone manager, which connects the button

signals:
    void pumpsChanged(); // of the selected zones

private:
    enum class View { Specifications, Selection, Details };
    void setView(View view, const char *focus);
    void applyName();
    void addSpecifications(PageColumn *column);
    void addSelection(PageColumn *column);
    void addDetails(PageColumn *column);
    struct LoadSide;
    void addLoadSide(Rows &rows, const LoadSide &kind);
    void showCatalogue(const QString &series);
    void listPumpsOfSeries();

    void addName(Rows &rows);
    MiniPump *zonePump() const; // returns the heat pump of the shown zone, or null without a zone
    auto shownPump() const
    {
        return [this] { return zonePump(); };
    }

    LoadsModel &m_model;
    FieldSet &m_fields;
    View m_view = View::Specifications;
    SeriesChoice *m_series;
    QComboBox *m_pumps;
    // The name that the user is typing. It's used when the box is left, because its first letters may be the name of
    // another heat pump.
    std::optional<QString> m_typedName;
    int m_number = 1;       // the number of units in the view for choosing a heat pump
    QString m_listedSeries; // the key of the series whose heat pumps were listed last
};
