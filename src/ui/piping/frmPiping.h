#pragma once

#include "core/piping/LayoutSettings.h"
#include "core/piping/PipingDocument.h"
#include "ui/base/SingleDocumentWindow.h"

struct PipingRun;

// The piping designer. It holds the document and what is selected in it; its tabs show both at each `fields.show`,
// and call edited() when a command has changed the document.
class frmPiping : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmPiping(Shell &shell);

    PipingDocument &document() { return m_document; } // stays at its place, also through Open
    LayoutSettings &settings() { return m_settings; }

    // Elements are known by key; an empty one stands for none.
    QString selectedKey() const { return m_selectedKey; } // the tree's commands act on it
    QString workingKey() const { return m_workingKey; }   // in the property window; it outlasts a click on empty space
    void select(const QString &key);
    void chooseFlowCase(FlowCase flowCase);
    void automate(PurgeAutomation automation);
    int selectedPump() const; // its place; -1 without pumps
    void selectPump(int place) { m_selectedPump = place; }

    void onSettle(std::function<void()> commit); // of an editor that is no field
    void settle() override;
    void refresh() override;
    void markStale() override;                   // unless Calculate would find the same
    void dropResults() { m_calculated.reset(); } // some are gone: the next change marks the rest stale
    bool hasLinkedPumps() const;                 // their duty is a result
    QStringList remarksOnResults() const;        // what a table of them must say outside this window
    QSize sizeHint() const override { return {1050, 650}; }

signals:
    void networkReplaced(); // by Open or Clear: former keys now mean other elements

protected:
    bool readFile(const QString &path) override;
    bool mayWrite(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    void calculate() override;
    bool asksOnClosing() override { return hasContent(); }

private:
    bool hasContent() const;
    void PIClearCommand_Click();
    void forgetElements();
    void takeResults(const PipingRun &run);

    PipingDocument m_document;
    std::optional<PipingDocument> m_calculated; // as it was when its results were found
    PurgeAutomation m_automationOfPurge = PurgeAutomation::None; // comes back with that flow case
    LayoutSettings m_settings;
    QString m_selectedKey, m_workingKey;
    int m_selectedPump = 0;
    std::vector<std::function<void()>> m_commits;
};
