#pragma once

#include "ui/base/ChildWindow.h"

struct BoreholeDocument;
class SurfaceMap;

// A window with a three-dimensional map of a borehole field's g-function.
class frmEcGraph3DForm : public ChildWindow
{
    Q_OBJECT

public:
    frmEcGraph3DForm(Shell &shell, const BoreholeDocument &document, Units units);

    bool followsUnitsMenu() const override { return false; }

private:
    SurfaceMap *ecGraph3D1;
};
