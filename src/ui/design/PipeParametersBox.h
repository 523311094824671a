#pragma once

#include "core/design/DesignDocument.h"

#include <functional>

class DesignWindow;
class Section;

struct PipeParametersOptions {
    std::function<PipeInputs &()> pipe;
    std::function<double()> resistance;      // of the pipe as it is now
    int smallestSize = 3, largestSize = 6;   // offered nominal sizes: 3/4 in. to 1 1/2 in.
    std::function<bool()> accepts = [] { return true; }; // asked about another type, size or diameter; may say why not
    std::function<void()> changed = [] {};   // after every change, the resistance included
};

// Fills a section with the pipe's type, flow, size, diameters and thermal resistance.
void addPipeParameters(DesignWindow &window, Section *section, const PipeParametersOptions &options);
