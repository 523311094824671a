#pragma once

#include <vector>

struct RenamedSeries;

// A window that refers to heat pumps of the catalogue by the names of maker and series.
class CatalogueUser
{
public:
    virtual ~CatalogueUser() = default;
    virtual void renamePumps(const std::vector<RenamedSeries> &renamed) = 0;
};
