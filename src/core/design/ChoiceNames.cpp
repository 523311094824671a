/*
 * Builds lists of option names from the program's texts. Their order must stay as it is, because a
 * saved index would otherwise stand for another choice.
 */
#include "ChoiceNames.h"

#include "SoilTypes.h"

#include "core/base/TextLists.h"

using modResource::GetResString;
using modResource::GetResStrings;

QStringList uTubeNames()
{
    return {GetResString(Text::SingleUTube), GetResString(Text::DoubleUTube), "Triple"}; // never translated
}

QStringList pileSizeNames()
{
    return QStringList{GetResString(Text::Other)} + GetResStrings(textList::pileSizes);
}

QStringList soilTypeNames()
{
    QStringList names;
    for (const SoilType &type : soilTypes)
        names.append(GetResString(type.name));
    // The index of this last name equals the number of soilTypes, so a type added there moves it.
    return names << GetResString(Text::Other);
}

QStringList headerSoilNames()
{
    return GetResStrings(std::array{Text::DrySoil, Text::AverageSoil, Text::WetSoil});
}

QStringList circuitStyleNames()
{
    return GetResStrings(std::array{Text::Coil, Text::Slinky});
}
