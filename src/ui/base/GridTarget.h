#pragma once

#include <QString>

// A design window that the grid builder hands a field of bores to.
class GridTarget
{
public:
    virtual ~GridTarget() = default;
    virtual void importGridBuilder(const QString &gridFile) = 0; // its name below "Grid Files"
};
