#pragma once

#include "core/loads/LoadsImport.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/base/LoadsSource.h"

// The importer for a building's monthly loads. They come from a file, from the clipboard or from entries. The window
// shows one side at a time, cooling or heating.
class frmImport1 : public ChildWindow, public LoadsSource
{
    Q_OBJECT

public:
    explicit frmImport1(Shell &shell);

    void showLoads(const ImportedLoads &loads);
    // Shows these loads in the importer. Opens the importer first if it isn't open yet.
    static void show(Shell &shell, const ImportedLoads &loads);
    using ChildWindow::show;

    void MetricCheck_Click() override { fields.show(units()); }
    void settle() override { fields.settle(); }
    QPoint initialPosition(int, QSize free) const override { return {free.width() * 7 / 8, free.height() * 2 / 5}; }
    bool hasLoads() const override { return !(m_loads.MonthlyLoads::operator==({})); }
    std::optional<int> sideOfLoads() const override { return std::nullopt; }
    QStringList copyLoadsTo(Zone &zone, int side) override;

private:
    QWidget *monthTable();
    QString loadFactorText(int month) const;
    void ReadImportFile();
    void pasteTable();
    void openInHoursCalculator(); // opens the loads of the shown side in the hours calculator
    void showSide(int side);
    void updateHours(); // calculates the full-load hours from the monthly loads, in place of hours from a file

    ImportedLoads m_loads;
    int m_side = 0;
    FieldSet fields{this};
};
