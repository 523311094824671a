#pragma once

#include "DesignWindow.h"

// DesignWindow's own commands have the same names.
template <class Document> void writeDesign(const Document &document, const QString &path) { saveKVNFile(document, path); }
template <class Document> void writeStartValues(const Document &document, const QString &path) { saveINIFile(document, path); }

// A design window with the document of its kind. Whoever includes it for a kind includes the functions of that kind's
// files too.
template <class Document> class DocumentWindow : public DesignWindow
{
public:
    using DesignWindow::DesignWindow;

    Document &document() override { return m_document; }
    SizingResults &results() override { return m_document.results; }

protected:
    void readFile(const QString &path) override { openKVNFile(m_document, path); }
    void writeFile(const QString &path) override { writeDesign(m_document, path); }
    void readDefaults(const QString &path) override { readINIFile(m_document, path); }
    void writeDefaults(const QString &path) override { writeStartValues(m_document, path); }

    Document m_document;
};
