#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

class DesignWindow;

struct SoilPropertiesOptions {
    double conductivity, diffusivity; // the usual values; they replace impossible entries
    bool offersOther = false;         // the list of soils has the entry "Other"
};

struct SoilRows {
    Row type, buttons;
};

// Adds the sections for the undisturbed ground temperature and for the soil's type, conductivity and diffusivity.
SoilRows addSoilProperties(DesignWindow &window, PageColumn *column, SoilInputs &soil,
                           const SoilPropertiesOptions &options);
