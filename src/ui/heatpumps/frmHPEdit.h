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

// The editor for the catalogue of heat pumps. The user opens or creates a manufacturer's series and edits its heat
// pumps.
class frmHPEdit : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmHPEdit(Shell &shell);

    void MetricCheck_Click() override;
    bool mayClose() override { return closeSeriesUnlessCancelled(); }
    bool asksBeforeClosing() const override { return true; }
    void settle() override;

private:
    QWidget *makeSeriesPage();
    QLayout *makeCommandRow();

    void FillManufacturerCombo(); // reads the catalogue again and selects no manufacturer
    static constexpr int noMaker = -1;
    // Fills the lists of manufacturers and series. `maker` is the manufacturer whose series are listed, or noMaker.
    void fillMakerAndSeriesLists(int maker);
    void selectOpenSeriesInLists(); // selects the open series and its manufacturer in the two lists
    void MfgCombo_Click();
    void SeriesCombo_Click();
    void warnIfFirstSeriesIsMissing(int maker);
    void refreshOtherWindows();
    void letDesignsReadZoneFiles();
    // Updates the names of series and heat pumps in all windows that use them. Call this before refreshOtherWindows().
    void renamePumpsInOpenWindows(const std::vector<RenamedSeries> &renamed);
    void warnOfUnfittedPumps();
    // Closes the open series. If there are unsaved changes, asks first whether to save them. Returns false if the user
    // cancels or saving fails; then the series stays open.
    bool closeSeriesUnlessCancelled();
    bool confirmOverwriting();

    void leaveBoxOfPump();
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

    void showSavedSeriesAndSelectPump(int row);
    void listPumpsAndSelect(int selected);
    void selectPumpAndMarkTypeChange(int row);
    void markModified();
    void updateNameInList(); // shows the present name of the selected heat pump in the list
    void refresh() override;

    CatalogueDocument m_document;
    int m_maker = noMaker; // index of the manufacturer whose series are listed, or noMaker
    int m_row = -1;        // index of the selected heat pump, or -1
    QComboBox *MfgCombo, *SeriesCombo;
    QStackedWidget *m_pages;
    // The three pages: an empty one, the open series, and the form for manufacturer and series.
    QWidget *NoInfoPicture, *PumpDataPicture;
    SeriesForm *PumpInfoPicture;
    QStackedWidget *m_details; // shows the selected heat pump, or a note that there is none
    QListWidget *PumpNamesList;
    PumpTabs *PumpDataTabs;
    QLabel *PumpDataNoPumpsLabel;
    QToolButton *CopyCommand, *RemoveCommand, *ReorderCommand, *ClearCommand, *SaveCommand;
};
