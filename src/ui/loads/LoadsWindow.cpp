#include "LoadsWindow.h"

#include "LoadsRules.h"
#include "ZonePane.h"
#include "frmImport1.h"

#include "core/base/Folders.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceFit.h"
#include "core/loads/DailyLoad.h"
#include "core/loads/LoadsImport.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFile.h"
#include "core/loads/ZoneFileOwner.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/CommandRow.h"
#include "ui/base/LinkLamp.h"
#include "ui/base/LoadsSource.h"
#include "ui/base/OptionDialog.h"
#include "ui/base/SaveQuestion.h"
#include "ui/base/Shell.h"
#include "ui/reports/ReportOptions.h"
#include "ui/reports/ReportWindow.h"

#include <QAction>
#include <QFileInfo>
#include <QHBoxLayout>
#include <QListWidget>
#include <QPushButton>
#include <QSignalBlocker>
#include <QToolButton>

using modResource::GetResString;

// Makes the controls that both loads windows have. The constructors of the two windows add the others, such as the pane
// with the values of the selected zone.
LoadsWindow::LoadsWindow(Shell &shell, const QString &name, Text caption, const QString &icon, LoadsWindowKind kind)
    : ChildWindow(shell, name), m_model(kind), LOZoneList(new QListWidget(this)), m_caption(caption),
      m_lamp(new LinkLamp)
{
    setWindowIcon(QIcon(":/icons/" + icon + ".svg"));
    LOZoneList->setObjectName("LOZoneList");
    LOZoneList->setSelectionMode(QAbstractItemView::ExtendedSelection);
    LOZoneList->setUniformItemSizes(true);
    connect(LOZoneList, &QListWidget::itemSelectionChanged, this, &LoadsWindow::showZonePickedInList);

    LONewCommand = iconCommand("LONewCommand", "add", Text::AddZone, [this] { LONewCommand_Click(); });
    LOClearCommand = iconCommand("LOClearCommand", "clear", Text::ClearZones, [this] { ClearZonesAfterSavePrompt(); });
    LOOpenCommand = iconCommand("LOOpenCommand", "open", Text::OpenZoneFile, [this] { LOOpenCommand_Click(); });
    LOSaveCommand = iconCommand("LOSaveCommand", "save", Text::SaveZoneFile, [this] { LOSaveCommand_Click(); });
    LOPrintCommand = iconCommand("LOPrintCommand", "print", Text::Print, [this] { LOPrintCommand_Click(); });
    LOImportCommand = iconCommand("LOImportCommand", "import", Text::ImportLoads, [this] { LOImportCommand_Click(); });
    fields.controls({LOPrintCommand, LOImportCommand}).enabledWhile([this] { return !document().ZoneList.empty(); });
    fields.control(LOSaveCommand).enabledWhile([this] { return hasUnsavedZones(document()); });
    connect(&fields, &FieldSet::inputChanged, this, &LoadsWindow::markUnsaved);
    connect(&fields, &FieldSet::aboutToShow, this, [this] { m_model.rateZones(); });
    fields.onShow([this] { emit shown(); });
    // Typing changes the document digit by digit. If the finished entry isn't valid, these changes are undone.
    fields.onRefusedEntryRestore([this] { return makeUndoOfEntry(); });
    showNameOfDesign();
}

// Called when the user selects zones in the list. If there are several, the window shows the values of the first one.
void LoadsWindow::showZonePickedInList()
{
    m_model.selected.clear();
    for (const QModelIndex &index : LOZoneList->selectionModel()->selectedRows())
        m_model.selected.append(index.row());
    std::sort(m_model.selected.begin(), m_model.selected.end());
    document().selectedZone = std::max(selectedZone(), 0);
    LOZoneFrame->pump->resetView();
    fields.show();
}

// Remembers the values of the document before the user types. Returns a function that restores them if the entry is
// refused. This function does nothing if the window shows another document by then.
FieldSet::Restore LoadsWindow::makeUndoOfEntry()
{
    return [this, edited = &document(), former = document()] {
        if (edited == &document())
            document() = former;
    };
}

QPoint LoadsWindow::initialPosition(int others, QSize) const
{
    const QPoint first(m_model.isZoneManager() ? 333 : 400, 33); // to the right of where design windows open
    return first + QPoint(20, 20) * cascadeStep(others + 1);
}

QWidget *LoadsWindow::makeCommandRowWithFile(const QList<QList<QWidget *>> &groups)
{
    auto *row = new CommandRow(this);
    for (const QList<QWidget *> &group : groups)
        row->addGroup(group);
    fields.output(row->addFileNameDisplay("LOWorkingZoneText"), [this] { return shownZoneFileName(document()); });
    return row;
}

// Makes the row with the boxes for the inlet temperatures and the flow rate. The heat pumps are rated at these values.
QWidget *LoadsWindow::makeConditionsRow()
{
    auto *widget = new QWidget(this);
    auto *row = new QHBoxLayout(widget);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    const auto bind = [&](QLineEdit *box, const FieldValue &value, const FieldRule &rule) {
        m_conditions.append(box);
        // Other boxes emit inputChanged, which marks the zones as unsaved. An entry here doesn't always do so: a design
        // that uses the zones of another design saves its temperatures and flow rate in its own file.
        return fields.bind(box, value, rule).withoutInputChanged().onEachChange([this] { markUnsavedUnlessShared(); });
    };
    const auto rateAndCheckPumps = [this] {
        updatePumpsForConditions();
        markEnteredTempsOutOfRange();
    };
    row->addWidget(fields.output(label({}), unitOf(quantity::inletTemp)));
    for (const Side side : {cooling, heating}) {
        QLineEdit *box = numberBox(elementName("LOInletTempText", side), side);
        const auto temperature = [this, side] { return &document().ratingTemps()[side]; };
        // If the user has fixed the length of the ground loop, givenFieldTemps has the temperatures that follow from
        // it.
        const auto canBeTyped = [this] { return !document().givenFieldTemps; };
        row->addWidget(bind(box, temperature, rules::inletTemp[side]).editableWhile(canBeTyped).onFinished([=, this] {
            // When a design is linked to these zones later, it takes over only values that were typed in this row.
            document().inletFromLoadsWindow[side] = true;
            rateAndCheckPumps();
        }));
    }
    row->addSpacing(20);
    row->addWidget(label({}, GetResString(Text::FlowRate)));
    const auto flowRate = [this] { return &document().flowRate; };
    row->addWidget(bind(numberBox("FLFlowRateText"), flowRate, rules::flowRate).onFinished([=, this] {
        document().flowFromLoadsWindow = true; // as for the temperatures
        rateAndCheckPumps();
    }));
    row->addWidget(fields.output(mutedLabel("FLFlowRateText.unit"), unitOf(quantity::flowPerTon)));
    row->addStretch();
    return widget;
}

QHBoxLayout *LoadsWindow::makeStatusStrip()
{
    auto *strip = new QHBoxLayout;
    strip->setSpacing(20);
    strip->addStretch();
    strip->addWidget(m_lamp);
    return strip;
}

// The last step of making a loads window. The derived classes frmAvgBlock and frmZoneManage call it at the end of their
// constructors, because it needs controls that only they create.
void LoadsWindow::connectAndShowControls()
{
    connect(LOZoneFrame->pump, &PumpPane::pumpsChanged, this, [this] {
        markUnsaved();
        showAll();
    });
    connectButtonsForTools();
    fields.control(LOZoneFrame).shownWhile([this] { return showsZone(); });
    InitializeHeatPumpLists(); // reads the catalogue of heat pumps
    InitializeVariables();     // begins with an empty document
    showAll();
    keepPlaceWhileHidden(LOZoneFrame);
    // Some controls were hidden just now. The layouts notice this only in a window that is shown already, so they are
    // told here to calculate the window's size again.
    for (QWidget *widget : findChildren<QWidget *>())
        widget->updateGeometry();
}

// Connects the zone's buttons for two other windows, the hours calculator and the importer of monthly loads. One button
// opens the calculator. The other one, Transfer, copies the loads of either window to the selected zones.
void LoadsWindow::connectButtonsForTools()
{
    m_shell.connectButtonToCommand(LOZoneFrame->calculateHours, "mnuEqvHours");
    connect(LOZoneFrame->transfer, &QAbstractButton::clicked, this, &LoadsWindow::transferLoadsToSelectedZones);
    fields.control(LOZoneFrame->transfer).enabledWhile([this] {
        return m_shell.window("frmImport1") || m_shell.window("frmEqvHoursCalc");
    });
    // These menu commands open the two windows. Showing the values again then enables Transfer.
    for (const char *tool : {"mnuMonthlyLoadsImport", "mnuEqvHours"})
        connect(m_shell.command(tool), &QAction::triggered, this, [this] { fields.show(); });
}

void LoadsWindow::markUnsaved()
{
    if (document().ZoneList.empty())
        return;
    document().modified = true;
    LOSaveCommand->setEnabled(true); // at once, even if the values aren't shown again now
}

void LoadsWindow::markUnsavedUnlessShared()
{
    if (document().modified)
        return;
    // A design that uses the zones of another design saves its inlet temperatures and flow rate only in its own file.
    // So its zones aren't marked as unsaved. Unsaved zones wouldn't be updated when the other design saves new loads.
    const LoadsDocument &loads = document();
    const bool sharesZones = m_model.servesDesign() && (loads.fromOtherDesign || usesFileOfAnotherDesign(loads));
    if (!sharesZones)
        markUnsaved();
}

void LoadsWindow::showDocument(int selectedZone)
{
    const std::vector<Zone> &zones = document().ZoneList;
    const QSignalBlocker blocked(LOZoneList);
    // Only what differs is changed, so the list keeps its scroll position.
    while (LOZoneList->count() > int(zones.size()))
        delete LOZoneList->takeItem(LOZoneList->count() - 1);
    for (int i = 0; i < int(zones.size()); ++i) {
        if (i == LOZoneList->count())
            LOZoneList->addItem(zones[i].name);
        else if (LOZoneList->item(i)->text() != zones[i].name)
            LOZoneList->item(i)->setText(zones[i].name);
    }
    select(std::min(selectedZone, int(zones.size()) - 1));
}

void LoadsWindow::select(int zone)
{
    const QSignalBlocker blocked(LOZoneList);
    LOZoneList->setCurrentRow(zone, QItemSelectionModel::ClearAndSelect);
    m_model.selected = zone < 0 ? QList<int>() : QList<int>{zone};
    document().selectedZone = std::max(zone, 0);
    LOZoneFrame->pump->resetView();
    showAll();
}

void LoadsWindow::InitializeVariables()
{
    m_model.own = {};
    m_model.own.workingZoneDirectory = programPath("zones");
    if (const auto first = firstSeries(m_model.catalogue()))
        m_model.own.activeSeries = seriesKey(m_model.catalogue(), *first);
}

void LoadsWindow::InitializeHeatPumpLists()
{
    runAndShowError([this] { m_model.readCatalogue(); });
    storeAndShowSeries();
    emit catalogueRead();
}

void LoadsWindow::storeAndShowSeries()
{
    if (const auto first = firstSeries(m_model.catalogue()); first && !m_model.activeSeries())
        document().activeSeries = seriesKey(m_model.catalogue(), *first);
    LOZoneFrame->pump->refreshListsFromCatalogue();
}

void LoadsWindow::showAll()
{
    fields.show(units());
}

void LoadsWindow::Form_Activate()
{
    refresh();
}

void LoadsWindow::refresh()
{
    if (m_model.catalogueChanged())
        InitializeHeatPumpLists();
    showAll();
}

void LoadsWindow::MetricCheck_Click()
{
    showAll();
}

// Shows all messages in one message box. There can be a message for each zone, so only the first twelve are shown.
void LoadsWindow::showMessages(QStringList messages)
{
    constexpr int limit = 12;
    if (messages.size() > limit)
        messages = messages.mid(0, limit) << "...";
    if (!messages.isEmpty())
        message(messages.join('\n'));
}

// Returns whether the temperatures and the flow are equal in a file. The exact values aren't compared, because a value
// that was typed in metric units has more digits than a file stores.
static bool areEqualInFiles(const EnteringFluid &conditions, const EnteringFluid &others)
{
    const auto isEqual = [](double value, double other) {
        return formatForFileOrThrow(value) == formatForFileOrThrow(other);
    };
    return std::ranges::equal(conditions.inletTemp, others.inletTemp, isEqual)
        && isEqual(conditions.flowRate, others.flowRate);
}

bool LoadsWindow::applyDesignConditionsIfDifferent(const EnteringFluid &conditionsOfDesign)
{
    const EnteringFluid former = document();
    document().setEnteringFluid(conditionsOfDesign);
    if (areEqualInFiles(former, conditionsOfDesign))
        return false;
    showAll();
    return true;
}

void LoadsWindow::LOUpdatePumpsCommand_Click()
{
    markUnsaved();
    // With EachZone, new heat pumps are chosen. In the Zone Manager this command does so even for an average block, for
    // which ratingMethod() returns WholeBuilding.
    updatePumpsAndShowMessages(m_model.isZoneManager() ? RatingMethod::EachZone : RatingMethod::WholeBuilding);
}

void LoadsWindow::updatePumpsForConditions()
{
    updatePumpsAndShowMessages(m_model.ratingMethod());
}

void LoadsWindow::updatePumpsAndShowMessages(RatingMethod method)
{
    const QStringList messages = rateOrReplacePumps(document(), m_model.pumpCache(), method);
    markUnsavedUnlessShared();
    showAll();
    showMessages(messages);
}

void LoadsWindow::updatePumpsIfAccepted(const std::function<bool(const LoadsDocument &)> &acceptsUpdatedZones)
{
    if (!tryPumpsUntilAccepted(document(), m_model.pumpCache(), m_model.ratingMethod(), acceptsUpdatedZones))
        return;
    markUnsavedUnlessShared();
    showAll();
}

// Adds a zone and selects it.
void LoadsWindow::LONewCommand_Click()
{
    const pump *first = nullptr;
    runAndShowError(
        [&] { // if the file of the series can't be read, the user sees a message, and the zone is added anyway
            if (const auto &pumps = m_model.pumpsOfSeriesOrNone(m_model.activeSeries()); !pumps.empty())
                first = &pumps.front();
        });
    showDocument(NewZone(document(), first));
    requireControl(this, "LOZoneReferenceText")->setFocus();
}

static const char *const zoneFiles = "All Files (*.*)|*.*|Text Files(*.txt)|*.txt|Zone Files (*.zon)|*.zon";

// Returns the folder of the document's zone file. Without such a file, returns the usual folder for zone files.
static QString zoneFolder(const LoadsDocument &document)
{
    return document.hasZoneFile() ? document.workingZoneDirectory : programPath("zones");
}

bool LoadsWindow::PromptSaveZoneFile(const QString &extraText)
{
    settle();
    if (!hasUnsavedZones(document()))
        return true;
    const QString file = QFileInfo(proposedZoneFile(document())).fileName();
    const QString gone = isZoneFileMissing(document()) ? GetResString(Text::LoadsFileGone) + "\n\n" : QString();
    const auto save = [this] {
        constexpr bool afterQuestion = true;
        return chooseFileAndSaveZones({}, afterQuestion);
    };
    return askToSaveBeforeClosing(file, save, (gone + extraText).trimmed()) != SaveAnswer::Cancelled;
}

bool LoadsWindow::askBeforeClosing()
{
    const QString file = document().designFileName(), design = file.isEmpty() ? document().designName : file;
    return PromptSaveZoneFile(design.isEmpty() ? QString() : GetResString(Text::LoadsBelongTo).arg(design));
}

// Asks whether to save unsaved zones: first those that the window shows, then those of the other linked designs.
// Returns false if the user cancels, so that the window stays open.
bool LoadsWindow::mayClose()
{
    LoadsDocument *served = servedDesign();
    bool may = askBeforeClosing();
    if (may)
        emit closing(served, may);
    // While other designs asked about their zones, the window showed these.
    if (!may && servedDesign() != served)
        showLoadsOf(served);
    return may;
}

void LoadsWindow::LOOpenCommand_Click()
{
    if (!PromptSaveZoneFile())
        return;
    const QString path =
        openFileDialog({zoneFolder(document()), document().workingZoneFile, zoneFiles, FileChoice::lastFilter});
    if (path.isEmpty())
        return;
    const EnteringFluid conditionsOfDesign = document();
    openZoneFile(path);
    if (m_model.servesDesign())
        applyDesignConditionsIfDifferent(conditionsOfDesign);
}

bool LoadsWindow::openZoneFile(const QString &path)
{
    QStringList messages;
    const bool opened = runAndShowError([&] { messages = OpenZoneFile(document(), path, m_model.catalogue()); });
    // Even after a failure, the document may have new zones: those before the damage.
    removeUnsupportedZoneData(messages);
    InitializeHeatPumpLists(); // selects another series if the catalogue doesn't have the series of the file
    showDocument(0);
    for (const QString &text : messages)
        message(text, QMessageBox::Information);
    return opened;
}

// Chooses heat pumps for a design whose zones were read again from their changed file. The heat pumps in the file were
// chosen for other temperatures or another flow than those of the design, so they may not fit.
//
// If possible, the zones keep or get the heat pumps with which the design was calculated, so that its results stay
// current. Otherwise they get their former heat pumps, and larger ones where these are too small for the new loads.
void LoadsWindow::useCalculatedOrFormerPumps(LoadsDocument &read, const std::vector<Zone> &former,
                                             const std::function<bool(const LoadsDocument &)> &wasCalculatedWith)
{
    if (wasCalculatedWith(read))
        return;
    const RatingMethod method = m_model.ratingMethodFor(read);
    const bool found = tryPumpsUntilAccepted(read, m_model.pumpCache(), method, wasCalculatedWith);
    if (!found)
        restorePumpsOrReplaceTooSmall(read, former, m_model.pumpCache(), method);
}

// Call this after the zones of a design were read again from their file. Gives `read` the inlet temperatures, the flow
// rate and the series of the design, and chooses other heat pumps if those in the file don't fit them. `former`
// contains the zones whose heat pumps the design may keep.
void LoadsWindow::applyConditionsAndChoosePumps(LoadsDocument &read, const LoadsDocument &design,
                                                const std::vector<Zone> &former,
                                                const std::function<bool(const LoadsDocument &)> &wasCalculatedWith)
{
    const bool fileHasConditionsOfDesign = areEqualInFiles(read, design); // the inlet temperatures and the flow rate
    read.setEnteringFluid(design);
    read.activeSeries = design.activeSeries;
    read.fromOtherDesign = design.fromOtherDesign;
    const RatingMethod method = m_model.ratingMethodFor(read);
    rateZones(read, m_model.pumpCache(), method);
    // The heat pumps of an average block aren't chosen for certain temperatures, so those in the file fit any design.
    const bool isAverageBlock = method == RatingMethod::WholeBuilding;
    if (!isAverageBlock && !fileHasConditionsOfDesign)
        useCalculatedOrFormerPumps(read, former, wasCalculatedWith);
}

void LoadsWindow::rereadChangedZoneFile(LoadsDocument &design,
                                        const std::function<bool(const LoadsDocument &)> &wasCalculatedWith)
{
    if (!design.hasZoneFile() || design.modified || design.knownZoneFile.state() != KnownFile::Changed)
        return;
    try {
        readZonesOfDesign(design, zoneFileOf(design), design.ZoneList, wasCalculatedWith);
    } catch (const RuntimeError &) {
        // If the file is damaged or gone, the design keeps its zones.
    }
}

void LoadsWindow::readZonesOfDesign(LoadsDocument &design, const QString &zoneFile, const std::vector<Zone> &former,
                                    const std::function<bool(const LoadsDocument &)> &wasCalculatedWith)
{
    LoadsDocument read = design;
    // OpenZoneFile returns messages for a user who opens a file. They aren't shown here, because the program reads the
    // file by itself.
    OpenZoneFile(read, zoneFile, m_model.catalogue());
    // If the file has several zones now, Average Block Loads can't show them. The design then keeps its present zone,
    // which has no file any more.
    if (!m_model.isZoneManager() && read.zoneNumber() > 1)
        return detachFromFile(design);
    if (m_model.isZoneManager())
        read.includesHourlyData = false; // the Zone Manager doesn't use hourly loads
    applyConditionsAndChoosePumps(read, design, former, wasCalculatedWith);
    design = std::move(read);
    if (servedDesign() == &design)
        showDocument(design.selectedZone);
}

bool LoadsWindow::LOSaveCommand_Click(const QString &newDesign, bool afterQuestion)
{
    settle();
    return chooseFileAndSaveZones(newDesign, afterQuestion);
}

// Returns whether the user saves the zones to another file than the proposed one because somebody else has changed it.
// The proposed file must be the one from which the zones were read.
static bool avoidsChangedFile(const QString &chosen, const QString &proposed, const KnownFile &former)
{
    const bool formerWasProposed = isSameFile(proposed, former.path());
    const bool choseOtherFile = formerWasProposed && !isSameFile(chosen, former.path());
    return choseOtherFile && former.state() == KnownFile::Changed;
}

// Asks for a file name and saves the zones there. Returns false if they weren't saved. newDesign: the path that Save As
// gives the design. afterQuestion: whether the user has just answered a question about saving. If the zones' file was
// gone, this question has said so.
bool LoadsWindow::chooseFileAndSaveZones(const QString &newDesign, bool afterQuestion)
{
    const QFileInfo proposed(proposedZoneFile(document(), newDesign));
    // The file from which the zones were read. If the user chooses it again, the save dialog warns if it was changed
    // elsewhere or is gone. Without a file here, the dialog doesn't warn.
    KnownFile former;
    const bool wasToldFileIsGone = afterQuestion && isZoneFileMissing(document());
    if (document().hasZoneFile() && !wasToldFileIsGone)
        former = document().knownZoneFile;
    const QString path =
        saveFileDialog({proposed.path(), proposed.fileName(), zoneFiles, FileChoice::lastFilter, former});
    if (path.isEmpty()) {
        fields.show(); // enables Save if the file is gone
        return false;
    }

    // If the former file was changed elsewhere, the user may save the zones under a new name to keep both files. The
    // design must know this: its own file goes on naming the former zone file until the design is saved, too.
    const bool avoidedChangedFile = avoidsChangedFile(path, proposed.filePath(), former);
    const bool saved = runAndShowError([&] { m_model.saveWithRatingsAtTypedTemps(path, newDesign); });
    if (saved)
        emit zonesSaved(newDesign.isEmpty() ? document().designFile : newDesign, avoidedChangedFile);
    fields.show();
    if (saved)
        warnOfEditedMonths();
    return saved;
}

// Asks which report of the loads to make, and opens its preview.
void LoadsWindow::LOPrintCommand_Click()
{
    static constexpr QSize previewSize{900, 767};
    LOPrintOption = askZoneReportForm(LOPrintOption, !m_model.isZoneManager());
    if (!LOPrintOption)
        return;
    const PrintContext context{units(), m_shell.reportLogo()};
    ReportWindow::open(this, zoneReport(document(), *LOPrintOption, !m_model.isZoneManager(), context), previewSize);
}

DefaultPumps LoadsWindow::defaultPumps() const
{
    DefaultPumps defaults{.airTemp = m_model.document().inletLoadAirTemp,
                          .waterTemp = m_model.document().inletLoadWaterTemp,
                          .averageBlock = !m_model.isZoneManager()};
    if (const std::optional<SeriesPlace> place = m_model.activeSeries()) {
        const CatalogueManufacturer &maker = m_model.catalogue()[place->maker];
        defaults.manufacturer = maker.mfgInfo.mfgName;
        defaults.series = maker.seriesInfo[place->series].seriesName;
    }
    return defaults;
}

// Tells the user which columns and units were taken for the loads, if the file left this open.
static void warnOfAssumptions(const ImportedLoads &loads)
{
    QStringList assumed;
    if (!loads.columnDoubts.isEmpty())
        assumed.append(GetResString(Text::LoadsTakenFrom).arg(loads.columnDoubts.join('\n')));
    if (loads.unitAssumed)
        assumed.append(GetResString(Text::LoadsTakenAsEnglish));
    if (!assumed.isEmpty())
        message(assumed.join("\n\n"), QMessageBox::Warning);
}

// Reads the loads of a file that the user chooses into the selected zones. For a Trane file, also opens the window
// Import Loads, which shows the months of such files.
void LoadsWindow::LOImportCommand_Click()
{
    const QString path = openFileDialog({programPath("Loads Files"), {},
                                         "All Files (*.*)|*.*|Trane Files (*.gt*)|*.gt*|Trane 700 Files (*.gt1)|*.gt1|"
                                         "Trane System Analyzer Files (*.gth)|*.gth|CSV Files (*.csv)|*.csv"});
    if (path.isEmpty() || m_model.selected.isEmpty())
        return;
    const ImportedLoads loads = readLoadsFile(path);
    QStringList messages;
    for (const int zone : m_model.selected)
        messages += setZoneLoads(document().ZoneList[zone], loads);
    document().includesHourlyData = !loads.hourlyLoads.empty();
    adaptToImportedLoads(messages);
    markUnsaved();
    showAll();

    const bool isTraneFile = loads.type == LoadsFileType::SystemAnalyzer || loads.type == LoadsFileType::Trace700;
    if (isTraneFile)
        frmImport1::show(m_shell, loads);
    showMessages(messages);
    warnOfAssumptions(loads);
}

void LoadsWindow::updateHourlyDataMark()
{
    const std::vector<Zone> &zones = document().ZoneList;
    if (std::none_of(zones.begin(), zones.end(), [](const Zone &zone) { return !zone.hourlyLoads.empty(); }))
        document().includesHourlyData = false;
}

void LoadsWindow::ClearZonesAfterSavePrompt()
{
    if (!PromptSaveZoneFile())
        return;
    ClearZones(document());
    showDocument(-1);
}

static std::optional<int> askTransferOption(const QString &question, const QStringList &answers, int preselected)
{
    return askOption({.dialog = "frmTransferOptions", .option = "optMode", .title = Text::TransferControl,
                      .section = Text::TransferSelection, .texts = answers, .preselected = preselected,
                      .question = question, .usesSelectButton = true});
}

// Returns the tool with loads that was used last, or null if no open tool has loads.
static LoadsSource *lastUsedToolWithLoads(const Shell &shell)
{
    for (ChildWindow *window : shell.windowsByUse()) {
        if (auto *tool = dynamic_cast<LoadsSource *>(window); tool && tool->hasLoads())
            return tool;
    }
    return nullptr;
}

// Returns the open tool from which loads can be copied: the hours calculator or the importer. If both are open, asks
// the user which one to use. Returns null if none is open or if the user cancels.
LoadsSource *LoadsWindow::chooseTransferTool()
{
    auto *calculator = dynamic_cast<LoadsSource *>(m_shell.window("frmEqvHoursCalc"));
    auto *importer = dynamic_cast<LoadsSource *>(m_shell.window("frmImport1"));
    if (!calculator || !importer)
        return importer ? importer : calculator;
    const QStringList names{GetResString(Text::EquivalentHoursCalculator), GetResString(Text::ImportLoads)};
    const int proposed = lastUsedToolWithLoads(m_shell) == importer ? 1 : 0;
    const std::optional<int> tool = askTransferOption(GetResString(Text::Select) + ':', names, proposed);
    if (!tool)
        return nullptr;
    return *tool == 0 ? calculator : importer;
}

// Copies the loads of the hours calculator or the importer to the selected zones. The loads of the calculator are for
// one side only. The calculator proposes a side, but the user decides whether they are for cooling or for heating.
void LoadsWindow::transferLoadsToSelectedZones()
{
    settle();
    LoadsSource *tool = chooseTransferTool();
    if (!tool)
        return;
    if (!tool->hasLoads())
        return void(message(GetResString(Text::NothingToTransfer), QMessageBox::Information));
    int side = cooling; // is ignored if the loads are for both sides
    if (const std::optional<int> proposedSide = tool->sideOfLoads()) {
        const QStringList names{GetResString(Text::Cooling), GetResString(Text::Heating)};
        const auto chosen = askTransferOption(GetResString(Text::TransferToWhichLoads), names, *proposedSide);
        if (!chosen)
            return;
        side = *chosen;
    }
    QStringList messages;
    for (const int zone : m_model.selected)
        messages += tool->copyLoadsTo(document().ZoneList[zone], side);
    updateHourlyDataMark();
    markUnsaved();
    fields.show();
    showMessages(messages);
}

// Tells a calculation what the heat pumps of these zones deliver at other inlet temperatures. The calculation runs in a
// thread of its own, while the user may change the zones. So this class works with copies of the zones and of the data
// of their heat pumps.
class PumpsForCalculation : public PumpRating
{
public:
    PumpsForCalculation(const LoadsModel &model, const LoadsDocument &loads)
        : m_loads(loads), m_pumpCache(model.pumpCache()), m_method(model.ratingMethodFor(loads)),
          m_inAverageBlock(!model.isZoneManager())
    {
    }

    const std::vector<Zone> &zonesRatedAt(const Sides<double> &inletTemp) override
    {
        m_loads.givenFieldTemps = LoopTemperatures{.inletTemp = inletTemp}; // replace the typed temperatures
        rateZones(m_loads, m_pumpCache, m_method);
        return m_loads.ZoneList;
    }
    bool hasAverageBlock() const override { return m_inAverageBlock; }
    const pump *activePump() const override
    {
        // Only simulations call this function. They need an average block, which has a single zone.
        const std::vector<Zone> &zones = m_loads.ZoneList;
        return zones.empty() ? nullptr : LOGetActivePump(zones.front().pump, m_pumpCache);
    }

private:
    LoadsDocument m_loads;
    mutable PumpCache m_pumpCache;
    const RatingMethod m_method;
    const bool m_inAverageBlock; // whether the loads come from the window Average Block Loads
};

std::unique_ptr<PumpRating> LoadsWindow::pumpRating(const LoadsDocument &zones) const
{
    return std::make_unique<PumpsForCalculation>(m_model, zones);
}

// Returns the faults that weren't reported the last time. `reported` contains those of the last time, and is replaced
// by the present ones.
template <class Faults> static Faults replaceReported(const Faults &present, Faults &reported)
{
    Faults unreported = present;
    unreported.removeIf([&reported](const auto &fault) { return reported.contains(fault); });
    reported = present;
    return unreported;
}

void LoadsWindow::warnOfNewPumpProblems()
{
    ShownWarnings &shown = document().shownWarnings;
    if (const QStringList names = replaceReported(m_model.pumpsNeedingFit(), shown.pumpsNeedingFit); !names.isEmpty())
        message(notFittedMessage(names), QMessageBox::Warning);
    const auto warn = [](Text text, const QStringList &sides) {
        if (!sides.isEmpty())
            message(GetResString(text).arg(sides.join(", ")), QMessageBox::Warning);
    };
    warn(Text::PumpWithoutCapacity, replaceReported(m_model.sidesWithoutCapacity(), shown.sidesWithoutCapacity));
    warn(Text::PumpWithoutPower, replaceReported(m_model.sidesWithoutPower(), shown.sidesWithoutPower));
    QStringList overloaded;
    for (const OverloadedSide &side : replaceReported(m_model.overloadedSides(), shown.overloadedSides))
        overloaded.append(side.name);
    warn(Text::LoadsExceedPumps, overloaded);
    showMessages(replaceReported(m_model.missingPumpMessages(), shown.missingPumpMessages));
}

void LoadsWindow::warnOfMissingHours()
{
    const QStringList sides = replaceReported(sidesWithoutFullLoadHours(document().ZoneList),
                                              document().shownWarnings.sidesWithoutFullLoadHours);
    if (!sides.isEmpty())
        message(missingHoursMessage(sides, m_model.residential), QMessageBox::Warning);
}

void LoadsWindow::warnOfEditedMonths()
{
    if (hasUnappliedMonths(document()))
        message(GetResString(Text::MonthsNotUpdated), QMessageBox::Warning);
}

QString LoadsWindow::caption() const
{
    return GetResString(m_caption);
}

void LoadsWindow::showLoadsOf(LoadsDocument *design)
{
    settle(); // stores an unfinished entry in the document for which the user typed it
    m_model.showLoadsOf(design);
    showNameOfDesign();
    storeAndShowSeries();
    showDocument(document().selectedZone);
}

bool LoadsWindow::clearOwnLoadsUnlessCancelled()
{
    if (m_model.servesDesign())
        return true;
    if (!PromptSaveZoneFile())
        return false;
    InitializeVariables(); // replaces the window's own document by an empty one
    return true;
}

void LoadsWindow::detachDocument(const LoadsDocument &design) noexcept
{
    if (servedDesign() == &design)
        m_model.showLoadsOf(nullptr);
}

void LoadsWindow::showNameOfDesign()
{
    // The name consists of the kind of design and the project: "Borehole Design Project - Library Annex".
    const QString &design = document().designName;
    const QString kind = design.section('-', 0, 0).trimmed(), project = design.section('-', 1).trimmed();
    setWindowTitle(design.isEmpty() ? caption() : caption() + " - " + (project.isEmpty() ? kind : project));
    m_lamp->showLinkedWindow(kind);
}

void LoadsWindow::flashTransfer()
{
    m_lamp->flash();
}
