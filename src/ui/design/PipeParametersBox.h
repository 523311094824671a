#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

struct PipeParametersOptions {
    std::function<double()> resistance; // calculates the thermal resistance of the present pipe
    int smallestSize = threeQuarterInchPipe, largestSize = oneAndAHalfInchPipe; // the pipe sizes that the list offers
    // Called after another type, size or diameter was entered. It may change the pipe, for example to one that fits.
    std::function<void()> adaptPipe = [] {};
    // Called next. If it returns false, the former pipe is restored. It may show the reason.
    Condition accepts = [] { return true; };
    std::function<void()> changed = [] {}; // called after each change of the pipe or of its resistance
    // Returns whether the boxes for diameters and resistance are always visible. Otherwise each of them is visible only
    // while its value differs from the usual one for the chosen pipe, or while the user is typing there.
    Condition showsNumbers = [] { return true; };
};

// Adds the rows for the pipe's type, flow, size, diameters and thermal resistance to a section.
void addPipeParameters(Rows rows, Shell &shell, PipeInputs &pipe, const PipeParametersOptions &options);
