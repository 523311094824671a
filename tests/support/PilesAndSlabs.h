#pragma once

#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "core/design/horizontal/HorizontalDocument.h"

// The examples are bores and trenches. These save one as energy piles, or as an energy slab.

inline void saveAsPiles(const QString &path)
{
    BoreholeDocument design;
    openKVNFile(design, path);
    design.energyPileMode = true;
    updateBoreholeResistance(design, false);
    saveKVNFile(design, path);
}

inline void saveAsSlab(const QString &path)
{
    HorizontalDocument design;
    openKVNFile(design, path);
    design.energySlabMode = true;
    saveKVNFile(design, path);
}
