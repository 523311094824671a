#include "Soils.h"

#include "core/base/Texts.h"

std::vector<Soil> modSoils::InitSoilList(int soilListCount)
{
    std::vector<Soil> soils;
    for (int i = 0; i <= soilListCount; ++i)
        soils.push_back({i, i == 0 ? modResource::GetResString(Text::Other) : "Empty " + QString::number(i)});
    if (soilListCount >= 1)
        soils[1] = {1, "Dry Earth", 0.5, 0.48, 25, 125};
    return soils;
}
