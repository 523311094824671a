#pragma once

struct DesignDocument;
struct GroundLoop;
struct SizingResults;

// A design window, as finance and the reports read it.
class DesignSource
{
public:
    virtual ~DesignSource() = default;
    virtual DesignDocument &document() = 0;
    virtual const SizingResults &results() const = 0;
    virtual GroundLoop groundLoop() const = 0;
    virtual bool resultsCurrent() = 0; // they belong to the inputs and the linked loads as these are now
};
