#pragma once

#include "ui/base/ChildWindow.h"

struct BoreholeDocument;
class SurfaceMap;

// "frmEcGraph3DForm": the g-function of a borehole field as a landscape.
class MapWindow : public ChildWindow
{
    Q_OBJECT

public:
    MapWindow(Shell &shell, const BoreholeDocument &document, Units units);

    bool followsUnitsMenu() const override { return false; }

private:
    SurfaceMap *ecGraph3D1;
};
