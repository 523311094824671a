#include "frmHPEdit.h"

#include "PumpTabs.h"
#include "SeriesForm.h"

#include "core/base/Names.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "core/heatpumps/CatalogueFile.h"
#include "platform/Dialogs.h"
#include "ui/base/CatalogueUser.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"

#include <QComboBox>
#include <QFile>
#include <QListWidget>
#include <QSignalBlocker>
#include <QStackedWidget>
#include <QToolButton>
#include <QVBoxLayout>

using modResource::GetResString;

frmHPEdit::frmHPEdit(Shell &shell)
    : ChildWindow(shell, "frmHPEdit"), MfgCombo(listBox("MfgCombo")), SeriesCombo(listBox("SeriesCombo")),
      m_pages(new QStackedWidget), NoInfoPicture(new QFrame), PumpInfoPicture(new SeriesForm)
{
    setWindowTitle(GetResString(Text::EditAddHeatPumps));
    setWindowIcon(QIcon(":/icons/heat-pumps.svg"));

    auto *strip = new QHBoxLayout;
    strip->setSpacing(8);
    for (QComboBox *list : {MfgCombo, SeriesCombo}) {
        // Keeps the lists narrow, even if names are long.
        list->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
        strip->addWidget(list, 1);
    }
    SeriesCombo->setPlaceholderText(listEntry(GetResString(Text::SeriesName)));

    // Below the two lists, the window shows one of three pages. The first only has a note that no series is open.
    NoInfoPicture->setObjectName("NoInfoPicture");
    NoInfoPicture->setProperty("sheet", true);
    auto *empty = new QVBoxLayout(NoInfoPicture);
    empty->setContentsMargins(16, 16, 16, 16);
    empty->addWidget(mutedLabel("NoPumpInfoLabel", GetResString(Text::NoPumpInformation)), 0, Qt::AlignTop);
    PumpInfoPicture->setProperty("sheet", true);
    PumpDataPicture = makeSeriesPage(); // this also makes PumpDataTabs
    m_pages->addWidget(NoInfoPicture);
    m_pages->addWidget(PumpDataPicture); // the heat pumps of the open series
    m_pages->addWidget(PumpInfoPicture); // the form for the names of a manufacturer and a series

    auto *layout = new QVBoxLayout(this);
    layout->addLayout(strip);
    layout->addWidget(m_pages, 1);

    connect(MfgCombo, &QComboBox::activated, this, &frmHPEdit::MfgCombo_Click);
    connect(SeriesCombo, &QComboBox::activated, this, &frmHPEdit::SeriesCombo_Click);
    connect(PumpInfoPicture, &SeriesForm::makerChosen, this, &frmHPEdit::warnIfFirstSeriesIsMissing);
    connect(PumpInfoPicture, &SeriesForm::proceed, this, &frmHPEdit::ProceedCommand_Click);
    connect(PumpInfoPicture, &SeriesForm::cancelled, this, &frmHPEdit::CancelCommand_Click);
    FillManufacturerCombo();
    PumpDataTabs->showInUnits(units());
}

// Makes the row of icon buttons above the open series.
QLayout *frmHPEdit::makeCommandRow()
{
    QToolButton *add = iconCommand("NewCommand", "add", Text::AddPump, &frmHPEdit::NewCommand_Click);
    CopyCommand = iconCommand("CopyCommand", "copy", Text::CopyPump, &frmHPEdit::CopyCommand_Click);
    RemoveCommand = iconCommand("RemoveCommand", "remove", Text::RemovePump, &frmHPEdit::RemoveCommand_Click);
    ReorderCommand = iconCommand("ReorderCommand", "renumber", Text::ReorderPumps, &frmHPEdit::ReorderCommand_Click);
    ClearCommand = iconCommand("ClearCommand", "clear", Text::ClearPumps, &frmHPEdit::ClearCommand_Click);
    // This is no iconCommand(), because SaveCommand_Click() stores what is being typed and shows errors by itself.
    SaveCommand = iconButton("SaveCommand", "save", GetResString(Text::SavePumpData));
    connect(SaveCommand, &QToolButton::clicked, this, &frmHPEdit::SaveCommand_Click);
    QToolButton *edit =
        iconCommand("EditSeriesCommand", "edit", Text::EditSeries, &frmHPEdit::EditSeriesCommand_Click);
    QToolButton *remove =
        iconCommand("DeleteSeriesCommand", "delete", Text::DeleteSeries, &frmHPEdit::DeleteSeriesCommand_Click);
    QToolButton *exit = iconCommand("ExitCommand", "exit", Text::Close, &frmHPEdit::ExitCommand_Click);

    auto *commands = new QHBoxLayout;
    commands->setSpacing(2);
    for (QToolButton *button : {add, CopyCommand, RemoveCommand, ReorderCommand, ClearCommand})
        commands->addWidget(button);
    commands->addSpacing(14);
    commands->addWidget(SaveCommand);
    commands->addStretch();
    for (QToolButton *button : {edit, remove, exit})
        commands->addWidget(button);
    return commands;
}

// Makes the page with the heat pumps of the open series: a list, and the values of the selected heat pump.
QWidget *frmHPEdit::makeSeriesPage()
{
    QLayout *commands = makeCommandRow();
    PumpNamesList = new QListWidget;
    PumpNamesList->setObjectName("PumpNamesList");
    PumpNamesList->setFixedWidth(fontMetrics().averageCharWidth() * 22);
    connect(PumpNamesList, &QListWidget::currentRowChanged, this, &frmHPEdit::selectPumpAndMarkTypeChange);
    // PumpTabs checks the name only while a heat pump is selected.
    PumpDataTabs = new PumpTabs([this] { return m_row < 0 ? nullptr : &m_document.pumps[m_row]; },
                                [this] { return hasUniqueName(m_document.pumps, m_document.pumps[m_row]); });
    connect(PumpDataTabs, &PumpTabs::edited, this, &frmHPEdit::markModified);
    connect(PumpDataTabs, &PumpTabs::nameEntered, this, &frmHPEdit::updateNameInList);
    PumpDataNoPumpsLabel = mutedLabel("PumpDataNoPumpsLabel", GetResString(Text::NoPumpInformation));
    PumpDataNoPumpsLabel->setAlignment(Qt::AlignTop);
    m_details = new QStackedWidget;
    m_details->addWidget(PumpDataTabs);
    m_details->addWidget(PumpDataNoPumpsLabel);

    auto *page = new QWidget;
    page->setObjectName("PumpDataPicture");
    auto *content = new QHBoxLayout;
    content->setSpacing(12);
    content->addWidget(PumpNamesList);
    content->addWidget(m_details, 1);
    auto *layout = new QVBoxLayout(page);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addLayout(commands);
    layout->addLayout(content, 1);
    return page;
}

void frmHPEdit::settle()
{
    PumpDataTabs->settle();
    PumpInfoPicture->settle();
}

void frmHPEdit::MetricCheck_Click()
{
    PumpDataTabs->showInUnits(units());
}

void frmHPEdit::FillManufacturerCombo()
{
    runAndShowError([this] { readCatalogue(m_document); });
    fillMakerAndSeriesLists(noMaker);
    m_pages->setCurrentWidget(NoInfoPicture);
}

void frmHPEdit::fillMakerAndSeriesLists(int maker)
{
    m_maker = maker;
    MfgCombo->clear();
    MfgCombo->addItems({listEntry(GetResString(Text::SelectManufacturerOrNewSeries)),
                        listEntry(GetResString(Text::NewSeries))});
    for (const CatalogueManufacturer &manufacturer : m_document.catalogue)
        MfgCombo->addItem(listEntry(manufacturer.mfgInfo.mfgName));
    MfgCombo->setCurrentIndex(maker == noMaker ? promptEntry : firstMakerEntry + maker);
    SeriesCombo->clear();
    if (maker == noMaker)
        return;
    SeriesCombo->addItem(listEntry(GetResString(Text::SelectSeries)));
    for (const PumpSeriesInfo &series : m_document.catalogue[maker].seriesInfo)
        SeriesCombo->addItem(listEntry(series.seriesName));
    SeriesCombo->setCurrentIndex(0);
}

// Called when the user has chosen an entry in the list of manufacturers. The list begins with two other entries: a
// prompt, and one that opens the form for a new series.
void frmHPEdit::MfgCombo_Click()
{
    const int entry = MfgCombo->currentIndex();
    if (!closeSeriesUnlessCancelled())
        return selectOpenSeriesInLists();
    const bool isMaker = entry >= firstMakerEntry;
    fillMakerAndSeriesLists(isMaker ? entry - firstMakerEntry : noMaker);
    MfgCombo->setCurrentIndex(entry); // selects the entry again, because the list was filled anew
    if (entry == newEntry) {
        m_pages->setCurrentWidget(PumpInfoPicture);
        PumpInfoPicture->startNewSeries(m_document.catalogue);
        return;
    }
    m_pages->setCurrentWidget(NoInfoPicture);
    if (isMaker) {
        SeriesCombo->setFocus();
        warnIfFirstSeriesIsMissing(m_maker);
    }
}

// Warns if the file of the manufacturer's first series is missing. The file of any other series is read only when the
// user chooses this series.
void frmHPEdit::warnIfFirstSeriesIsMissing(int maker)
{
    const auto &series = m_document.catalogue[maker].seriesInfo;
    if (!series.empty() && !QFile::exists(seriesPath(series[0].FileName)))
        message(missingPumpFileMessage(seriesPath(series[0].FileName)), QMessageBox::Warning);
}

void frmHPEdit::SeriesCombo_Click()
{
    const int series = SeriesCombo->currentIndex() - 1;
    if (!closeSeriesUnlessCancelled())
        return selectOpenSeriesInLists();
    m_pages->setCurrentWidget(NoInfoPicture);
    if (series < 0)
        return;
    if (runAndShowError([&] { openSeries(m_document, {m_maker, series}); }))
        showSavedSeriesAndSelectPump(0);
    else
        SeriesCombo->setCurrentIndex(0);
}

void frmHPEdit::selectOpenSeriesInLists()
{
    const SeriesPlace place = *m_document.currentSeries;
    fillMakerAndSeriesLists(place.maker);
    SeriesCombo->setCurrentIndex(place.series + 1);
}

void frmHPEdit::showSavedSeriesAndSelectPump(int row)
{
    selectOpenSeriesInLists();
    m_pages->setCurrentWidget(PumpDataPicture);
    if (row == 0)
        PumpDataTabs->setCurrentIndex(0);
    listPumpsAndSelect(std::min(row, int(m_document.pumps.size()) - 1));
    // selectPumpAndMarkTypeChange() has set `modified` if the heat pump shown before had another type. But opening a
    // series changes nothing in it.
    m_document.modified = false;
    refresh();
}

bool frmHPEdit::closeSeriesUnlessCancelled()
{
    if (m_document.modified) {
        const auto answer =
            message(GetResString(Text::SavePumpSetQuestion), QMessageBox::Question,
                    QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel, GetResString(Text::SaveDialog));
        bool mayClose = answer == QMessageBox::No;
        if (answer == QMessageBox::Yes)
            mayClose = SaveCommand_Click();
        if (!mayClose)
            return false;
    }
    m_row = -1;
    closeSeries(m_document);
    return true;
}

bool frmHPEdit::confirmOverwriting()
{
    return confirmReplacing(m_document.file, Text::PumpSetChangedElsewhere);
}

// Saves the open series. Returns false if the user doesn't want to replace a changed file, or if saving fails.
bool frmHPEdit::SaveCommand_Click()
{
    settle();
    // Renamed heat pumps must be found before saving, because then their new names become the known ones.
    const SeriesEntry present = entryAt(m_document.catalogue, *m_document.currentSeries);
    const std::vector<RenamedSeries> renamed = findRenamedSeries(m_document, present);
    letDesignsReadZoneFiles();
    const bool saved = confirmOverwriting() && runAndShowError([this] { saveSeries(m_document); });
    refresh();
    if (saved) {
        renamePumpsInOpenWindows(renamed);
        refreshOtherWindows();
        warnOfUnfittedPumps();
    }
    return saved;
}

// Call this after writing files of the catalogue, so that the loads windows calculate with the new data of their heat
// pumps.
void frmHPEdit::refreshOtherWindows()
{
    for (ChildWindow *window : m_shell.windows()) {
        if (window != this)
            window->refresh();
    }
}

// Call this before the catalogue is changed. Designs whose zone file was changed by another design read it again.
// Later, the heat pumps in this file might have names that the catalogue doesn't know any more.
void frmHPEdit::letDesignsReadZoneFiles()
{
    refreshOtherWindows();
}

void frmHPEdit::renamePumpsInOpenWindows(const std::vector<RenamedSeries> &renamed)
{
    for (ChildWindow *window : m_shell.windows()) {
        if (auto *user = dynamic_cast<CatalogueUser *>(window))
            user->renamePumps(renamed);
    }
}

void frmHPEdit::warnOfUnfittedPumps()
{
    if (const QStringList names = pumpsNeedingFit(m_document); !names.isEmpty())
        message(notFittedMessage(names), QMessageBox::Warning);
}

// Closes the series, but not the window.
void frmHPEdit::ExitCommand_Click()
{
    if (closeSeriesUnlessCancelled())
        FillManufacturerCombo();
}

void frmHPEdit::EditSeriesCommand_Click()
{
    m_pages->setCurrentWidget(PumpInfoPicture);
    PumpInfoPicture->edit(m_document.catalogue, *m_document.currentSeries);
}

// Called when the user has filled in the form for a series. Adds this series to the catalogue and opens it, or changes
// the names of the series that is open. Then the other windows get the new names.
void frmHPEdit::ProceedCommand_Click()
{
    const SeriesChange change = PumpInfoPicture->change();
    const SeriesEntry &entry = PumpInfoPicture->entry();
    const bool editing = change == SeriesChange::EditSeries;
    if (editing && !confirmOverwriting())
        return;
    std::vector<RenamedSeries> renamed;
    if (editing)
        renamed = findRenamedSeries(m_document, entry);
    // Zones find their heat pumps in the catalogue by name, and this change can rename a series. If the zone file of an
    // open design was changed, the design must read it before, while the catalogue still has the names in this file.
    letDesignsReadZoneFiles();
    Text refused = noText;
    const bool done = runAndShowError([&] { refused = changeOrRefuseSeries(m_document, entry, change); });
    if (!done)
        return;
    if (refused != noText) {
        message(GetResString(refused), QMessageBox::Warning);
        return;
    }
    showSavedSeriesAndSelectPump(editing ? m_row : 0);
    renamePumpsInOpenWindows(renamed);
    refreshOtherWindows();
    // changeOrRefuseSeries() has also saved the heat pumps of the edited series, so the user gets the same warning as
    // after Save.
    if (editing)
        warnOfUnfittedPumps();
}

void frmHPEdit::CancelCommand_Click()
{
    if (PumpInfoPicture->change() == SeriesChange::EditSeries && m_document.currentSeries)
        m_pages->setCurrentWidget(PumpDataPicture);
    else
        FillManufacturerCombo();
}

static bool askToConfirm(Text question, Text title)
{
    const auto answers = QMessageBox::Yes | QMessageBox::No;
    return message(GetResString(question), QMessageBox::Warning, answers, GetResString(title)) == QMessageBox::Yes;
}

void frmHPEdit::DeleteSeriesCommand_Click()
{
    if (!askToConfirm(Text::DeleteSeriesQuestion, Text::SeriesDeletion))
        return;
    if (!runAndShowError([this] { removeOpenSeriesFromListFile(m_document); }))
        return;
    refreshOtherWindows();
    m_row = -1;
    fillMakerAndSeriesLists(noMaker);
    m_pages->setCurrentWidget(NoInfoPicture);
}

// Takes the focus out of the box where the user was typing. Call this before another heat pump is selected. Otherwise
// the box would be left later, and the other heat pump's coefficients would be marked as out of date.
void frmHPEdit::leaveBoxOfPump()
{
    PumpNamesList->setFocus();
}

void frmHPEdit::NewCommand_Click()
{
    leaveBoxOfPump();
    listPumpsAndSelect(addPump(m_document));
    PumpDataTabs->selectNameForTyping();
}

void frmHPEdit::CopyCommand_Click()
{
    leaveBoxOfPump();
    listPumpsAndSelect(copyPump(m_document, m_row));
    // The coefficients of the copied heat pump may be out of date, so those of the copy are calculated anew.
    for (const PumpFit fit : allFits)
        PumpDataTabs->fitCoefficients(fit);
    PumpDataTabs->selectNameForTyping();
}

void frmHPEdit::RemoveCommand_Click()
{
    if (askToConfirm(Text::DeletePumpQuestion, Text::PumpDeletion))
        listPumpsAndSelect(removePump(m_document, m_row));
}

void frmHPEdit::ReorderCommand_Click()
{
    sortPumpsByName(m_document);
    listPumpsAndSelect(0); // there is a first heat pump, because the button is disabled if the series is empty
}

void frmHPEdit::ClearCommand_Click()
{
    if (!askToConfirm(Text::DeletePumpSetQuestion, Text::PumpSetDeletion))
        return;
    clearPumps(m_document);
    listPumpsAndSelect(-1);
}

void frmHPEdit::listPumpsAndSelect(int selected)
{
    {
        const QSignalBlocker blocked(PumpNamesList);
        PumpNamesList->clear();
        for (const EditedPump &pump : m_document.pumps)
            PumpNamesList->addItem(pump.name);
        PumpNamesList->setCurrentRow(selected);
    }
    selectPumpAndMarkTypeChange(selected);
}

void frmHPEdit::selectPumpAndMarkTypeChange(int row)
{
    const int formerType = PumpDataTabs->shownType();
    m_row = row;
    PumpDataTabs->showSelectedPumpAndRestartTest();
    if (PumpDataTabs->shownType() != formerType)
        m_document.modified = true;
    refresh();
}

void frmHPEdit::markModified()
{
    m_document.modified = true;
    updateNameInList();
    refresh();
}

void frmHPEdit::updateNameInList()
{
    if (QListWidgetItem *item = PumpNamesList->item(m_row))
        item->setText(m_document.pumps[m_row].name);
}

void frmHPEdit::refresh()
{
    const bool any = !m_document.pumps.empty();
    for (QToolButton *button : {CopyCommand, RemoveCommand, ReorderCommand, ClearCommand})
        button->setEnabled(any);
    SaveCommand->setEnabled(m_document.modified);
    m_details->setCurrentIndex(any ? 0 : 1);
}
