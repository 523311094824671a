#pragma once

#include "core/loads/LoadsImport.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/base/LoadsSource.h"

// The importer of monthly loads: a building's twelve months, from a file, the clipboard or the keyboard, one side at a
// time.
class frmImport1 : public ChildWindow, public LoadsSource
{
    Q_OBJECT

public:
    explicit frmImport1(Shell &shell);

    void showLoads(const ImportedLoads &loads);
    static void show(Shell &shell, const ImportedLoads &loads); // in the open importer or a new one
    using ChildWindow::show;

    void MetricCheck_Click() override { fields.show(units()); }
    void settle() override { fields.settle(); }
    QPoint startPlace(int, QSize free) const override { return {free.width() * 7 / 8, free.height() * 2 / 5}; }
    bool hasLoads() const override { return !(m_loads.MonthlyLoads::operator==({})); }
    std::optional<int> oneSide() const override { return std::nullopt; }
    QStringList transferTo(Zone &zone, int side) override;

private:
    QWidget *monthTable();
    QString loadFactorText(int month) const;
    void ReadImportFile();
    void pasteTable();
    void modify();              // sends the side shown to the hours calculator
    void showSide(int side);
    void edited();              // the hours of a file hold until then

    ImportedLoads m_loads;
    int m_side = 0;
    FieldSet fields{this};
};
