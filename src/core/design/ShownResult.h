#pragma once

#include "core/base/Units.h"

#include <QString>

// A row of a results panel as text, for the window and the reports. Its labels are named after the control: (0) the
// cooling value, (1) the heating value, (2) the caption.
struct ShownResult {
    QString control, caption;
    Sides<QString> text;
    int summary = 0;        // index of the caption's copy in the results strip, the values behind it; 0: no copy
    bool simulated = false; // comes from a simulation and takes its colour
    bool applies = true;    // else shown disabled
};

namespace quantity {
inline constexpr Quantity capacity{0, 0.2931, "###0.0", "###0.0"};           // kBtu/h, kW
inline constexpr Quantity flow{0, 3.785412, "###0.0", "###0.0"};             // gpm, L/min
inline constexpr Quantity temperatureDifference{0, 5 / 9.0, "###0.0", "###0.0"};
}

// In English units the cooling side's COP is shown as an EER.
inline double shownCOP(double COP, int side, Units units)
{
    return side == 0 && units == Units::English ? COP * 3.412 : COP;
}
