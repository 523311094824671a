#pragma once

#include "LoadsModel.h"

#include <QObject>

class FieldSet;
class PageColumn;
class QAbstractButton;
class QComboBox;
class Rows;
class SeriesChoice;

// The heat pump of the shown zone: its values, the choice of another one, and its details, each in place of the others.
class PumpPane : public QObject
{
    Q_OBJECT

public:
    PumpPane(LoadsModel &model, FieldSet &fields, PageColumn *column);

    void showSpecifications();
    void catalogueRead(); // anew: a choice under way goes on in it
    void LOSelectCommand_Click();
    void LOSelectPumpCommand_Click();
    void LODetailsCommand_Click();
    void LOReturnCommand_Click();
    void LOClearPumpsCommand_Click();

    QAbstractButton *autoSelect = nullptr; // in the zone manager, which says what it does

signals:
    void pumpsChanged(); // of the selected zones

private:
    enum class View { Specifications, Selection, Details };
    void setView(View view, const char *focus);
    void nameTyped();
    void specifications(PageColumn *column);
    void selection(PageColumn *column);
    void details(PageColumn *column);
    struct LoadSide;
    void addLoadSide(Rows &rows, const LoadSide &kind);
    void showCatalogue(const QString &series);
    void browse();

    void addName(Rows &rows);
    MiniPump *zonePump() const; // of the shown zone; null without one
    auto shownPump() const
    {
        return [this] { return zonePump(); };
    }

    LoadsModel &m_model;
    FieldSet &m_fields;
    View m_view = View::Specifications;
    SeriesChoice *m_series;
    QComboBox *m_pumps;
    std::optional<QString> m_typedName; // until its box is left: its first letters may be another pump's name
    int m_number = 1; // of units to select
    QString m_browsed; // key of the series shown last
};
