#pragma once

#include <vector>

struct RenamedSeries;

// A window that refers to heat pumps of the catalogue by the names of maker and series.
class CatalogueUser
{
public:
    virtual ~CatalogueUser() = default;
    // Called after makers, series or models were renamed in the catalogue.
    virtual void renamePumps(const std::vector<RenamedSeries> &renamed) = 0;
};
