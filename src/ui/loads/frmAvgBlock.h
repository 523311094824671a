#pragma once

#include "LoadsWindow.h"

class MonthlyPanel;
class QLabel;

// The window Average Block Loads, which describes a whole building as one zone. Its loads can be entered month by
// month.
class frmAvgBlock : public LoadsWindow
{
    Q_OBJECT

public:
    explicit frmAvgBlock(Shell &shell);

    void showDocument(int selectedZone) override;
    void showAll() override;
    Sides<bool> outOfRange() const override { return m_outOfRange; }

private:
    bool showsZone() const override { return LoadsWindow::showsZone() && !m_model.document().openMonths; }
    void markEnteredTempsOutOfRange() override;
    void removeUnsupportedZoneData(QStringList &messages) override;
    void adaptToImportedLoads(QStringList &messages) override;
    void openMonths();
    void closeMonthsAndShowMessages(const QStringList &messages);
    enum class RangeCheck { CriticalEnd, BothEnds };
    void markTempsOutOfRange(RangeCheck check);

    MonthlyPanel *LOMonthlyLoadsFrame;
    QLabel *rangeErrorLbl;
    Sides<bool> m_outOfRange{};
};
