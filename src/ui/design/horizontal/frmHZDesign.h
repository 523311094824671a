#pragma once

#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/design/DocumentWindow.h"

extern const DesignKind horizontalKind;

// The design of pipes in trenches, or of an energy slab below a building.
class frmHZDesign : public DocumentWindow<HorizontalDocument>
{
    Q_OBJECT

public:
    frmHZDesign(Shell &shell, int slot, const QString &path = {}); // path: the design file; empty for a new design

    void setFixedArea(bool on);   // true: Fixed Area, false: Fixed Temperature
    void openTimeGraph(); // calculates the fluid temperatures over the years and shows them in a graph

protected:
    void resetDocumentExceptKind() override;
    Text caption() const override;
    std::vector<ResultRow> resultRows(Units units) override;
    LongWork prepareRun(const HybridShare &share) override;
};
