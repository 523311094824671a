#pragma once

#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "core/design/horizontal/HorizontalDocument.h"

// The example designs have boreholes and trenches. These functions change an example's file to energy piles, or to an
// energy slab.

inline void saveAsPiles(const QString &path)
{
    BoreholeDocument design;
    openKVNFile(design, path);
    design.energyPileMode = true;
    updateBoreholeResistance(design);
    saveKVNFile(design, path);
}

inline void saveAsSlab(const QString &path)
{
    HorizontalDocument design;
    openKVNFile(design, path);
    design.energySlabMode = true;
    saveKVNFile(design, path);
}
