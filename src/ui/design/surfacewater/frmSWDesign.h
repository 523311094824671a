#pragma once

#include "core/design/surfacewater/SurfaceWaterDocument.h"
#include "ui/design/DesignWindow.h"

extern const DesignKind surfaceWaterKind;

// The design of coils that lie in a lake or pond.
class frmSWDesign : public DesignWindow
{
    Q_OBJECT

public:
    frmSWDesign(Shell &shell, int slot, const QString &path = {}); // a design file, or a new document without one

    SurfaceWaterDocument &document() override { return m_document; }
    SizingResults &results() override { return m_document.results; }
    void Print_Click(int printOption) override;

protected:
    void newDocument() override;
    void readFile(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    std::vector<ResultRow> resultRows(Units units) override;
    int governingSide() override;
    Work run(const HybridShare &share) override;

private:
    SurfaceWaterDocument m_document;
};
