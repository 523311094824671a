#pragma once

#include "core/design/horizontal/HorizontalRun.h"
#include "ui/design/DesignWindow.h"

extern const DesignKind horizontalKind;

// The design of pipes in trenches, or of an energy slab below a building.
class frmHZDesign : public DesignWindow
{
    Q_OBJECT

public:
    frmHZDesign(Shell &shell, int slot, const QString &path = {}); // a design file, or a new document without one

    HorizontalDocument &document() override { return m_document; }
    SizingResults &results() override { return m_document.results; }
    void Form_Activate() override;
    void Print_Click(int printOption) override;

    void setFixedLength(bool on); // the field is given, or the fluid temperatures are
    void showTimeGraph();         // how the design behaves over the years

protected:
    void newDocument() override;
    void readFile(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    int caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    int governingSide() override;
    Work run(const HybridShare &share) override;

private:
    HorizontalDocument m_document;
};
