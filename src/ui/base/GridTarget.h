#pragma once

#include <QString>
#include <array>
#include <vector>

// A design window that the grid builder hands a field of bores to.
class GridTarget
{
public:
    virtual ~GridTarget() = default;
    // The file below "Grid Files" and the points that it should hold, x and y in metres.
    virtual void importGridBuilder(const QString &gridFile, const std::vector<std::array<double, 2>> &points) = 0;
};
