#pragma once

#include <QString>

// A design window that can use a field of bores from the grid builder.
class GridTarget
{
public:
    virtual ~GridTarget() = default;
    // Reads the bores from a grid file. gridFile: the path of the file within the folder "Grid Files".
    virtual void importGridBuilder(const QString &gridFile) = 0;
};
