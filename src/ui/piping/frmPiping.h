#pragma once

#include "core/piping/LayoutSettings.h"
#include "core/piping/PipingDocument.h"
#include "ui/base/SingleDocumentWindow.h"

struct PipingRun;

// The window for piping designs. It holds the document and remembers which element and which pump are selected. After a
// command has changed the document, the tabs call edited().
class frmPiping : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmPiping(Shell &shell);

    // The reference stays valid when the user opens another file.
    PipingDocument &document() { return m_document; }
    LayoutSettings &settings() { return m_settings; }

    // Elements are identified by their keys. An empty key means that no element is selected.
    QString selectedKey() const { return m_selectedKey; } // the element to which the commands of the tree apply
    // The element that the property window shows. It is still shown after a click on the empty space of the tree, when
    // no element is selected any more.
    QString keyInPropertyWindow() const { return m_keyInPropertyWindow; }
    void select(const QString &key);
    // Shows the results of this flow case in the whole window. The property window then shows the selected element.
    // Auto-Flow and Auto-Size are only on while the purge case is shown.
    void chooseFlowCase(FlowCase flowCase);
    void setPurgeAutomation(PurgeAutomation automation);
    // Unlike a change to another flow case: choosing the purge case doesn't bring Auto-Flow and Auto-Size back.
    void switchPurgeAutomationOffForGood() { setPurgeAutomation(PurgeAutomation::None); }
    // Returns the index of the selected pump, or -1 if there are no pumps. If pumps at the end of the list were
    // removed, the last remaining one is selected.
    int selectedPump() const;
    void selectPump(int place) { m_selectedPump = place; }

    // Registers a function that stores what the user is typing. Editors need this if they don't belong to `fields`.
    // settle() calls all registered functions.
    void onSettle(std::function<void()> commit);
    void settle() override;
    void refresh() override;
    void markStale() override; // does nothing if Calculate would return the same results
    // Call this when some of the results were deleted, and then markStale() or edited(). All results are then marked as
    // out of date, even if no input has changed.
    void markResultsIncomplete() { m_calculated.reset(); }
    // Returns whether any circulation pump belongs to an element of the network. Calculate determines the flow and the
    // head of these pumps.
    bool hasLinkedPumps() const;
    // Returns the remarks to export with a table: a note if the results are out of date, and the flow case unless it is
    // the peak load.
    QStringList remarksOnResults() const;
    QSize sizeHint() const override { return SingleDocumentWindow::sizeHint().expandedTo({1050, 650}); }

signals:
    // Emitted when Open or Clear has replaced all elements. Keys that were remembered before can now belong to other
    // elements.
    void networkReplaced();

protected:
    bool readFile(const QString &path) override;
    bool confirmWrite(const QString &path) override;
    void opened() override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    void calculate() override;
    bool hasAnythingToSave() override { return hasContent(); }

private:
    bool hasContent() const;
    void PIClearCommand_Click() { deleteNetworkAfterPrompt(); }
    void deleteNetworkAfterPrompt();
    void resetForNewNetwork();
    void resumePurgeAutomation();
    void suspendPurgeAutomation();
    void applyResultsAndShowNotices(const PipingRun &run);

    PipingDocument m_document;
    // The document at the time of its last complete calculation. Empty if some results of this calculation were
    // deleted.
    std::optional<PipingDocument> m_calculated;
    // The setting of Auto-Flow and Auto-Size from before the user left the purge case. The setting is restored when the
    // user selects the purge case again.
    PurgeAutomation m_suspendedAutomation = PurgeAutomation::None;
    LayoutSettings m_settings;
    QString m_selectedKey, m_keyInPropertyWindow;
    int m_selectedPump = 0;
    std::vector<std::function<void()>> m_commits;
};
