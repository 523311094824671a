#pragma once

#include "core/design/PumpRating.h"
#include "core/loads/LoadsHost.h"
#include "ui/base/ChildWindow.h"

#include <memory>

// What design windows, tools and the main window ask of the two loads windows, frmAvgBlock and frmZoneManage.
class LoadsWindow : public ChildWindow
{
    Q_OBJECT

public:
    using ChildWindow::ChildWindow;

    virtual LoadsDocument &document() = 0;
    virtual int kvnTotalSeriesCount() const = 0;         // series in the catalogue; with none the window does not open
    virtual void showDocument(int selectedZone) = 0;     // after document() was changed from outside
    virtual int selectedZone() const = 0;                // -1 for none
    virtual QList<int> selectedZones() const = 0;        // those that a transfer from a tool writes
    virtual void changed() = 0;                          // zones differ from their file now

    virtual void InitializeVariables() = 0;              // a new document's values; zones and catalogue stay
    virtual void InitializeHeatPumpLists() = 0;          // reads the catalogue list again
    virtual void SetFluidsTabbedPaneSwitchVariables() = 0; // shows design temperatures and flow
    virtual void LOUpdatePumpsCommand_Click() = 0;       // rates every zone's catalogue pump anew
    virtual bool LOSaveCommand_Click() = 0;              // false: not saved
    virtual bool openZoneFile(const QString &path) = 0;  // without a dialog: a design file names it
    virtual int PromptSaveZoneFile() = 0;                // 0 go on, -1 stop
    virtual void ClearZones() = 0;
    virtual void ClearZonesAfterSavePrompt() = 0;

    virtual Sides<bool> outOfRange() const = 0;          // design temperature outside the pump's rating range
    virtual std::unique_ptr<PumpRating> pumpRating() const = 0; // for calculations; works on a copy

    // The design that the window serves, by its caption; empty for none. The title and the lamp follow.
    virtual void showLink(const QString &designCaption) = 0;
    virtual void showHours(bool shown) = 0;              // full-load hours and days a week, which some designs don't use
    virtual void flashTransfer() = 0;                    // the lamp of a transfer, beside the work

    // Before another design takes the window over: the one it served takes in what it holds.
    void TransferCall(int incomingID)
    {
        if (const int served = document().designLinkID; served != 0 && served != incomingID)
            emit takeLoads(served);
    }

signals: // a linked design listens to these and to closed()
    void takeLoads(int designID); // that design is to transfer the loads in now
    void unitsSwitched();         // the design that the window serves follows
};
