#pragma once

#include "core/design/surfacewater/SurfaceWaterDocument.h"
#include "ui/design/DocumentWindow.h"

extern const DesignKind surfaceWaterKind;

// The design of coils that lie in a lake or pond.
class frmSWDesign : public DocumentWindow<SurfaceWaterDocument>
{
    Q_OBJECT

public:
    frmSWDesign(Shell &shell, int slot, const QString &path = {}); // path: the design file; empty for a new design

protected:
    std::vector<ResultRow> resultRows(Units units) override;
    LongWork prepareRun(const HybridShare &share) override;
};
