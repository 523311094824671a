#pragma once

#include "core/design/borehole/BoreholeDocument.h"
#include "ui/design/DesignWindow.h"

extern const DesignKind boreholeKind;

// The design of a field of vertical boreholes, or of energy piles.
class frmBHDesign : public DesignWindow
{
    Q_OBJECT

public:
    frmBHDesign(Shell &shell, int slot, const QString &path = {}); // a design file, or a new document without one

    BoreholeDocument &document() override { return m_document; }
    void Print_Click(int printOption) override;

protected:
    void newDocument() override;
    void readFile(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    int caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    int governingSide() override;
    void run(const HybridShare &share) override;

private:
    BoreholeDocument m_document;
};
