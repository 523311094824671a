#pragma once

#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/design/DocumentWindow.h"

using TrenchRule = std::function<Notices(HorizontalDocument &)>;

extern const DesignKind horizontalKind;

// The design of pipes in trenches, or of an energy slab below a building.
class frmHZDesign : public DocumentWindow<HorizontalDocument>
{
    Q_OBJECT

public:
    frmHZDesign(Shell &shell, int slot, const QString &path = {}); // path: the design file; empty for a new design

    void setFixedArea(bool on);   // true: Fixed Area, false: Fixed Temperature
    void showUpToDateTimeGraph(); // opens a graph of the fluid temperatures over the years
    // Returns a function that applies the rule to the document and shows the rule's notices. Pass this function to
    // onEachChange or onFinished of a box whose value affects other values.
    std::function<void()> ruleEvent(TrenchRule rule)
    {
        return [this, rule] { showNotices(rule(document())); };
    }

protected:
    void resetDocument() override;
    Text caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    Work run(const HybridShare &share) override;
};
