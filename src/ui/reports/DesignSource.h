#pragma once

struct DesignDocument;
struct GroundLoop;
struct SizingResults;

// The interface of a design window for the finance window, which imports designs.
class DesignSource
{
public:
    virtual ~DesignSource() = default;
    virtual DesignDocument &document() = 0;
    virtual const SizingResults &results() const = 0;
    virtual GroundLoop groundLoop() const = 0;
    virtual bool resultsCurrent() = 0; // whether the results belong to the present inputs and loads
};
