#pragma once

#include "LoadsWindow.h"

class HeatPumpPane;
class QTabWidget;
class ZoneSummary;

// The Zone Manager, for any number of zones. It can choose their heat pumps and show a summary of all zones.
class frmZoneManage : public LoadsWindow
{
    Q_OBJECT

public:
    explicit frmZoneManage(Shell &shell);

    void showDocument(int selectedZone) override;
    void storeAndShowSeries() override;
    void Form_Activate() override;

private:
    struct Commands {
        QList<QWidget *> ofList, ofFile, ofPumps; // the groups of icon buttons above the zones
    };
    Commands makeCommands();
    QWidget *zonesPage(const Commands &commands);
    bool showsZone() const override { return LoadsWindow::showsZone() && !m_showsSummary; }
    void removeUnsupportedZoneData(QStringList &messages) override;
    void LOAutoSelectCommand_Click();
    void LOAutoSelectAllCommand_Click();
    void LOSummaryCommand_Click();
    void pasteResidentialLoads();

    QTabWidget *tabLoads;
    HeatPumpPane *HPFrame;
    ZoneSummary *LOSummaryPicture;
    bool m_showsSummary = false; // whether the summary is shown instead of the zones
};
