#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

struct PipeParametersOptions {
    std::function<double()> resistance;      // of the pipe as it is now
    int smallestSize = threeQuarterInchPipe, largestSize = oneAndAHalfInchPipe; // that are offered
    Condition accepts = [] { return true; }; // asked about another type, size or diameter; may say why not
    std::function<void()> changed = [] {};   // after every change, the resistance included
    // The diameters and the resistance. Else each is shown while it isn't that of the pipe chosen, or is being typed.
    Condition showsNumbers = [] { return true; };
};

// Fills a section with the pipe's type, flow, size, diameters and thermal resistance.
void addPipeParameters(Rows rows, Shell &shell, PipeInputs &pipe, const PipeParametersOptions &options);
