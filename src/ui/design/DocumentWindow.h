#pragma once

#include "DesignWindow.h"
#include "LoadsLink.h"

#include "core/design/DesignFile.h"
#include "ui/base/Shell.h"

#include <QAction>

// A design window with a document of a certain type. This template has the functions that all types share, such as
// those that read and write files, make reports and store results.
template <class Document> class DocumentWindow : public DesignWindow
{
public:
    DocumentWindow(Shell &shell, const DesignKind &kind, int slot) : DesignWindow(shell, kind, slot)
    {
        fields.onRefusedEntryRestore(m_document);
    }
    ~DocumentWindow() override { loads().detachDocument(); } // the loads window may still show this document

    Document &document() override { return m_document; }
    const SizingResults &results() const override { return m_document.results; }
    bool simulates() const override
    {
        if constexpr (requires { m_document.timeModeValue; })
            return m_document.timeModeValue != TimeMode::DesignDay;
        return false;
    }
    GroundLoop groundLoop() const override { return ::groundLoop(m_document); }
    void renamePumps(const std::vector<RenamedSeries> &series) override
    {
        ::renamePumps(m_document, series);
        emit pumpsRenamed();
    }

protected:
    void resetDocumentExceptKind() override { m_document = Document(); }
    void readFile(const QString &path) override { ::openKVNFile(m_document, path); }
    void addResultsMissingInFile() override
    {
        const LoadsDocument &presentLoads = m_document;
        const bool areMissing = m_document.results.totalCapacity == Sides<double>{};
        if (!areMissing || !wasCalculatedWith(m_document, presentLoads))
            return;
        auto results = m_document.results;
        restoreCapacityAndAnnualLoad(results, m_document.ZoneList);
        m_document.replaceResults(std::move(results));
    }
    void writeFile(const QString &path) override
    {
        Document saved = m_document;
        // The design will be opened without its new loads. Without the checksum of the loads, its results are out of
        // date then, as they are now.
        if (hasNewLoadsWithoutFile())
            saved.calculatedWith.loads.clear();
        ::saveKVNFile(saved, path);
    }
    void writeLink(const QString &path) override { ::saveLink(m_document, path); }
    void readDefaults(const QString &path) override { ::readINIFile(m_document, path); }
    void writeDefaults(const QString &path) override { ::saveINIFile(m_document, path); }
    void resetHiddenInputs() override { ::resetHiddenInputs(m_document); }
    report::Report projectReport(ProjectForm form, const PrintContext &context) const override
    {
        return ::projectReport(m_document, form, context);
    }

    // Returns the checksums of the design's inputs and of its own loads.
    static Basis basisOfDesign(const Document &design) { return basisOf(design, design); }
    Basis basis() override { return basisOfDesign(m_document); }

    // Shows the notices of a calculation and stores its results in the document. Returns false if they may not
    // be stored.
    template <class Run> bool takeResults(Run &&run)
    {
        showNotices(run.notices);
        if (!run.mayBeStored)
            return false;
        storeRunAndUpdateInputs(m_document, std::forward<Run>(run));
        // The order matters: the heat pumps are rated at the new temperatures first, because the results belong to
        // these ratings.
        if (m_document.fixedLengthMode)
            loads().ratePumpsAndWarn();
        markCurrent();
        return true;
    }

    // Returns work that stores the results of `calculate`. This function runs in another thread, so it must use copies
    // of the document only.
    template <class Calculation> LongWork sizingWork(Calculation calculate)
    {
        return {[calculate](RunControl &) { return calculate(); },
                [this](auto &&run) { takeResults(std::move(run)); }};
    }

    // Calculates the entering water temperatures for each year of the prediction time and shows them in a graph.
    void showInletTempsOverYears()
    {
        startUnlessBusy({[design = m_document, rating = pumpRating()](RunControl &control) {
                             return inletTempsOverYears(design, *rating, control);
                         },
                         [this](const InletTempsOverYears &curve) { openInletTempsGraph(curve); }});
    }

    Document m_document;
};
