/*
 * Builds a list in which every soil's ID equals its index; a negative lastID gives an empty list.
 */
#include "Soils.h"

#include "core/base/Texts.h"

std::vector<Soil> modSoils::InitSoilList(int lastID)
{
    std::vector<Soil> soils;
    for (int i = 0; i <= lastID; ++i)
        soils.push_back({i, i == 0 ? modResource::GetResString(Text::Other) : "Empty " + QString::number(i)});
    if (lastID >= 1)
        soils[1] = {1, "Dry Earth", 0.5, 0.48, 25, 125};
    return soils;
}
