#pragma once

struct DesignDocument;
struct GroundLoop;
struct SizingResults;

// What the finance window needs from a design window to import its design.
class DesignSource
{
public:
    virtual ~DesignSource() = default;
    virtual DesignDocument &document() = 0;
    virtual const SizingResults &results() const = 0;
    virtual GroundLoop groundLoop() const = 0;
    virtual bool resultsCurrent() = 0; // whether the results belong to the present inputs and loads
};
