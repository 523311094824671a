#pragma once

#include <QString>
#include <vector>

struct Soil {
    int ID = 0;                       // index in the list of soil types, or 0 if the user typed the values
    QString name;
    double thermalConductivity = 0;   // Btu/(h·ft·°F)
    double thermalDiffusivity = 0;    // ft²/day
    double volumetricHeatCapacity = 0; // Btu/(ft³·°F)
    double density = 0;               // lb/ft³
    bool operator==(const Soil &) const = default;
};

struct SoilLayer {
    int ID = 0;
    QString name;
    double thickness = 0; // ft
    Soil soilType;
    bool operator==(const SoilLayer &) const = default;
};

namespace modSoils {

inline constexpr int lastSoil = 78;

// Returns the soils from 0 to lastID. The first stands for values typed by the user, and the second one is dry
// earth. The others are free places without properties.
std::vector<Soil> InitSoilList(int lastID = lastSoil);

}
