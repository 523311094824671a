#pragma once

#include "core/piping/LayoutSettings.h"
#include "core/piping/PipingDocument.h"
#include "ui/base/SingleDocumentWindow.h"

struct PipingRun;

// The window of the piping designer. It holds the document and remembers what is selected. Its tabs show both whenever
// `fields.show` is called. They call edited() when a command has changed the document.
class frmPiping : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmPiping(Shell &shell);

    // The reference stays valid when the user opens another file.
    PipingDocument &document() { return m_document; }
    LayoutSettings &settings() { return m_settings; }

    // Elements are identified by their keys. An empty key means that no element is selected.
    QString selectedKey() const { return m_selectedKey; } // the tree's commands apply to this element
    // The element in the property window. It stays there when the user clicks on the empty space of the tree.
    QString keyInPropertyWindow() const { return m_keyInPropertyWindow; }
    void select(const QString &key);
    void chooseFlowCase(FlowCase flowCase);
    void setPurgeAutomation(PurgeAutomation automation);
    int selectedPump() const; // index of the selected pump; -1 if there are none
    void selectPump(int place) { m_selectedPump = place; }

    // Registers a function that stores what is being typed in an editor outside `fields`. settle() calls this function.
    void onSettle(std::function<void()> commit);
    void settle() override;
    void refresh() override;
    void markStale() override; // does nothing if Calculate would give the same results
    // Call this when some of the results were deleted. The next markStale() then marks all results as out of date.
    void markResultsIncomplete() { m_calculated.reset(); }
    // Returns whether a pump serves an element of the network. The flow and head of such a pump are results.
    bool hasLinkedPumps() const;
    // Returns remarks for exported tables: that the results are out of date, and the flow
    // case unless it is the peak load.
    QStringList remarksOnResults() const;
    QSize sizeHint() const override { return {1050, 650}; }

signals:
    // Emitted when Open or Clear has replaced all elements. Keys from before now belong to other elements.
    void networkReplaced();

protected:
    bool readFile(const QString &path) override;
    bool confirmWrite(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    void calculate() override;
    bool asksOnClosing() override { return hasContent(); }

private:
    bool hasContent() const;
    void PIClearCommand_Click();
    void resetForNewNetwork();
    void applyResults(const PipingRun &run);

    PipingDocument m_document;
    // The document at the time of its last complete calculation. Empty if some of these results were deleted.
    std::optional<PipingDocument> m_calculated;
    // The automation that was on when the user left the purge case. It returns when this case is selected again.
    PurgeAutomation m_suspendedAutomation = PurgeAutomation::None;
    LayoutSettings m_settings;
    QString m_selectedKey, m_keyInPropertyWindow;
    int m_selectedPump = 0;
    std::vector<std::function<void()>> m_commits;
};
