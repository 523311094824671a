#pragma once

#include "core/design/HybridShare.h"

struct DesignDocument;
struct GroundLoop;
struct SizingResults;

// A design window, as finance and the reports read it.
class DesignSource
{
public:
    virtual ~DesignSource() = default;
    virtual DesignDocument &document() = 0;
    virtual SizingResults &results() = 0;
    virtual GroundLoop groundLoop() const = 0;
    virtual HybridShare hybridShare() const = 0; // of tower and boiler in the results
    virtual bool resultsCurrent() = 0; // they belong to the inputs and the linked loads as these are now
};
