#pragma once

#include "LoadsModel.h"

#include <QObject>

class FieldSet;
class PageColumn;
class QLineEdit;
class QComboBox;
class Section;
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

signals:
    void pumpsChanged(); // of the selected zones
    void factorEntered(); // a part-load factor, in the window that rates the pumps again then
    void factorLeft();    // its box, whether or not anything was entered

private:
    enum class View { Specifications, Selection, Details };
    void setView(View view, const char *focus);
    void specifications(PageColumn *column);
    void selection(PageColumn *column);
    void details(PageColumn *column);
    struct LoadSide;
    void addLoadSide(Section *section, const LoadSide &kind);
    void showCatalogue();
    void browse();

    // Where a field finds a value of the shown zone's heat pump; null without a zone.
    template <class T> auto pumpValue(T MiniPump::*value) const
    {
        return [this, value] { return m_model.zone() ? &(m_model.zone()->pump.*value) : nullptr; };
    }
    auto pumpValue(Sides<double> MiniPump::*value, int side) const
    {
        return [this, value, side] { return m_model.zone() ? &(m_model.zone()->pump.*value)[side] : nullptr; };
    }

    LoadsModel &m_model;
    FieldSet &m_fields;
    View m_view = View::Specifications;
    SeriesChoice *m_series;
    QComboBox *m_pumps;
    QLineEdit *m_number;
    QString m_browsed; // key of the series shown last
    bool m_selectedBefore = false; // then the choice opens there, else at the active series
};
