#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

struct PipeParametersOptions {
    std::function<double()> resistance;      // calculates the thermal resistance of the present pipe
    int smallestSize = threeQuarterInchPipe, largestSize = oneAndAHalfInchPipe; // the limits of the list of pipe sizes
    // Called after another type, size or diameter was entered. If it returns false, the former pipe is restored. It may
    // show the reason.
    Condition accepts = [] { return true; };
    std::function<void()> changed = [] {}; // called after every change, also of the resistance
    // Whether diameters and resistance are always visible. Otherwise such a box is visible only while its value differs
    // from the catalogue's value for the chosen pipe, or while the user is typing there.
    Condition showsNumbers = [] { return true; };
};

// Adds the rows for the pipe's type, flow, size, diameters and thermal resistance to a section.
void addPipeParameters(Rows rows, Shell &shell, PipeInputs &pipe, const PipeParametersOptions &options);
