#pragma once

#include "LoadsWindow.h"

class HeatPumpPane;
class QTabWidget;
class ZoneSummary;

// The Zone Manager: any number of zones, heat pumps chosen by hand or by the program, and a summary of them all.
class frmZoneManage : public LoadsWindow
{
    Q_OBJECT

public:
    explicit frmZoneManage(Shell &shell);

    void showDocument(int selectedZone) override;
    void showSeries() override;
    void Form_Activate() override;

private:
    bool showsZone() const override { return LoadsWindow::showsZone() && !m_summary; }
    void zonesRead() override;
    void LOAutoSelectCommand_Click();
    void LOAutoSelectAllCommand_Click();
    void LOSummaryCommand_Click();
    void pasteResidentialLoads();

    QTabWidget *tabLoads;
    HeatPumpPane *HPFrame;
    ZoneSummary *LOSummaryPicture;
    bool m_summary = false; // stands in place of the zones
};
