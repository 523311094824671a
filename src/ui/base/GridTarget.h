#pragma once

#include <QString>

// A design window that can take a field of bores from the grid builder.
class GridTarget
{
public:
    virtual ~GridTarget() = default;
    virtual void importGridBuilder(const QString &gridFile) = 0; // a path within the folder "Grid Files"
};
