#pragma once

#include "core/heatpumps/CatalogueDocument.h"
#include "ui/base/ChildWindow.h"

class PumpTabs;
class QComboBox;
class QLabel;
class QListWidget;
class QStackedWidget;
class QToolButton;
class SeriesForm;

// The catalogue editor: chooses a series of a maker or makes a new one, lists its pumps and shows the selected one.
class frmHPEdit : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmHPEdit(Shell &shell);

    void MetricCheck_Click() override;
    bool mayClose() override { return leaveSeries(); }
    bool asksBeforeClosing() const override { return true; }
    void settle() override;

private:
    QWidget *seriesPage();

    void FillManufacturerCombo(); // reads the list anew
    void fillCombos(int maker);   // and offers the series of that maker, -1 for none
    void MfgCombo_Click();
    void SeriesCombo_Click();
    void warnOfMissingSeries(int maker);
    void reachOpenWindows(); // after a change of the catalogue's files
    void tellNewNames(const std::vector<RenamedSeries> &renamed); // to them, before that
    void warnOfUnfittedPumps();
    bool leaveSeries(); // asks for unsaved changes; false: stay
    bool mayOverwrite();

    void NewCommand_Click();
    void CopyCommand_Click();
    void RemoveCommand_Click();
    void ReorderCommand_Click();
    void ClearCommand_Click();
    bool SaveCommand_Click();
    void EditSeriesCommand_Click();
    void DeleteSeriesCommand_Click();
    void ExitCommand_Click();
    void ProceedCommand_Click();
    void CancelCommand_Click();

    void showSeries(int row);
    void listPumps(int selected);
    void selectPump(int row);
    void changed();
    void showName(); // of the selected pump, in the list
    void refresh() override;

    CatalogueDocument m_document;
    int m_maker = -1; // whose series are offered
    int m_row = -1;   // the selected pump
    QComboBox *MfgCombo, *SeriesCombo;
    QStackedWidget *m_pages, *m_details; // nothing, a series or the form; the pump or that there is none
    QWidget *NoInfoPicture, *PumpDataPicture;
    SeriesForm *PumpInfoPicture;
    QListWidget *PumpNamesList;
    PumpTabs *PumpDataTabs;
    QLabel *PumpDataNoPumpsLabel;
    QToolButton *CopyCommand, *RemoveCommand, *ReorderCommand, *ClearCommand, *SaveCommand;
};
