#pragma once

#include <vector>

struct RenamedSeries;

// A window with heat pumps of the catalogue, which are known by the names of their maker and series.
class CatalogueUser
{
public:
    virtual ~CatalogueUser() = default;
    virtual void takeNewNames(const std::vector<RenamedSeries> &renamed) = 0;
};
