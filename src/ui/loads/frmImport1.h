#pragma once

#include "core/loads/LoadsImport.h"
#include "core/loads/MonthlyLoads.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/base/LoadsSource.h"

class QGridLayout;

// The importer for a building's monthly loads. They come from a file, from the clipboard or from entries. The window
// shows one side at a time, cooling or heating.
class frmImport1 : public ChildWindow, public LoadsSource
{
    Q_OBJECT

public:
    explicit frmImport1(Shell &shell);

    void showLoads(const ImportedLoads &loads);
    // Shows these loads in the importer. The importer is opened or, if it is open already, comes to the front.
    static void show(Shell &shell, const ImportedLoads &loads);
    using ChildWindow::show;

    void MetricCheck_Click() override { fields.show(units()); }
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }
    QPoint initialPosition(int, QSize room) const override { return {room.width() * 7 / 8, room.height() * 2 / 5}; }
    bool hasLoads() const override { return m_loads.hasMonths(cooling) || m_loads.hasMonths(heating); }
    std::optional<int> sideOfLoads() const override { return std::nullopt; }
    [[nodiscard]] QStringList copyLoadsTo(Zone &zone, int side) override;

private:
    QWidget *monthTable();
    QList<QWidget *> addMonths(QGridLayout *grid, int column, Text title, const char *boxes,
                               std::array<Sides<double>, 12> &loads, const Quantity &quantity);
    void addLoadFactors(QGridLayout *grid, const QList<QWidget *> &peakBoxes);
    void addYearResults(QGridLayout *grid);
    QString loadFactorText(int month) const;
    YearSummary shownYear() const { return summariseYear(m_loads, m_side); }
    void ReadImportFile();
    void importFromClipboard();
    void openInHoursCalculator(); // opens the loads of the shown side in the hours calculator
    void showSide(int side);
    void updateHours(); // calculates the full-load hours from the monthly loads, in place of hours from a file

    ImportedLoads m_loads;
    int m_side = 0;
    FieldSet fields{this};
};
