#pragma once

#include "core/heatpumps/CatalogueEdits.h"
#include "ui/base/FieldSet.h"

#include <QFrame>

class PageColumn;
class QComboBox;
class QLineEdit;
class QPushButton;

// Positions in a list of manufacturers. A prompt comes first, then the entry for a new manufacturer or series, then the
// manufacturers.
enum MakerEntry { promptEntry, newEntry, firstMakerEntry };

// Returns the text for an entry in a list of manufacturers or series. A space keeps it off the edge of the box.
inline QString listEntry(const QString &text)
{
    return ' ' + text;
}

// The form for the names and addresses of a manufacturer and a series. The user enters both, adds a series to a known
// manufacturer, or changes the series that is open.
class SeriesForm : public QFrame
{
    Q_OBJECT

public:
    SeriesForm();

    void startNewSeries(const Catalogue &catalogue);
    void edit(const Catalogue &catalogue, SeriesPlace place);
    void settle() { m_fields.acceptOrUndoEntryInFocusedBox(); }

    const SeriesEntry &entry() const { return m_entry; }
    SeriesChange change() const { return m_change; }

signals:
    void makerChosen(int maker);
    void proceed();
    void cancelled();

private:
    void addMakerBoxes(PageColumn *column);
    void addSeriesBoxesAndButtons(PageColumn *column);
    void SelectMfgCombo_Click();
    void listMakers(const Catalogue &catalogue);
    void showEntry(SeriesChange change, const PumpManufacturerInfo &maker, const PumpSeriesInfo &series);

    FieldSet m_fields{this};
    SeriesEntry m_entry;
    SeriesChange m_change = SeriesChange::NewManufacturer;
    std::vector<PumpManufacturerInfo> m_makers;
    QComboBox *SelectMfgCombo;
    QWidget *InsidePumpInfoPicture;
    QPushButton *ProceedCommand; // adds the series, or returns to it after its entry was changed
    QList<QLineEdit *> m_makerBoxes;
    QWidget *m_seriesName;
};
