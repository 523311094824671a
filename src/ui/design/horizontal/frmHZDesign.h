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
    frmHZDesign(Shell &shell, int slot, const QString &path = {}); // a design file, or a new document without one

    void setFixedLength(bool on); // the field is given, or the fluid temperatures are
    void showTimeGraph();         // how the design behaves over the years
    // For a field's event: the rule corrects other values too, and what the user must know is said.
    std::function<void()> applied(TrenchRule rule)
    {
        return [this, rule] { showNotices(rule(document())); };
    }

protected:
    void newDocument() override;
    Text caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    Work run(const HybridShare &share) override;
};
