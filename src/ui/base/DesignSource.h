#pragma once

struct DesignDocument;
struct GroundLoop;
struct SizingResults;

// A design window, as the finance window imports from it.
class DesignSource
{
public:
    virtual ~DesignSource() = default;
    virtual DesignDocument &document() = 0;
    virtual SizingResults &results() = 0;
    virtual GroundLoop groundLoop() const = 0;
};
