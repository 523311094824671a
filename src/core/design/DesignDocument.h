#pragma once

#include "CoolingTower.h"
#include "SoilTypes.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Version.h"
#include "core/calc/Antifreeze.h"
#include "core/calc/ExtraPower.h"
#include "core/calc/PipeResistance.h"
#include "core/calc/PipeSizes.h"
#include "core/loads/DailyLoad.h"
#include "core/loads/LoadsDocument.h"

#include <algorithm>

// The ground around boreholes or trenches.
struct SoilInputs {
    double groundTemperature = 62; // undisturbed, °F
    double soilConductivity = 1.3; // Btu/(h·ft·°F)
    double soilDiffusivity = 0.75; // ft²/day
    int soilType = otherSoil;      // index in soilTypes

    void applySoilType()
    {
        if (soilType == otherSoil)
            return;
        soilConductivity = soilTypes[soilType].soilConductivity;
        soilDiffusivity = soilTypes[soilType].soilDiffusivity;
    }
    // Returns the chosen soil type, or otherSoil if the user typed another conductivity or diffusivity than this type
    // has.
    int matchingSoilType() const
    {
        SoilInputs ofType = *this;
        ofType.applySoilType();
        const bool readSame = quantity::conductivity.readsSame(soilConductivity, ofType.soilConductivity)
                              && quantity::diffusivity.readsSame(soilDiffusivity, ofType.soilDiffusivity);
        return readSame ? soilType : otherSoil;
    }
};

// How the temperature of the ground's surface changes over the year.
struct YearlyWave {
    double airTemperatureSwing = 22;              // °F between the yearly mean and the warmest or coldest day
    Sides<double> extremeTemperatureDay{225, 34}; // the warmest and the coldest day, counted from 1 January
};

// The pipe in a borehole, trench or slab. Its diameters come from the list of pipe sizes, or the user typed them.
struct PipeInputs {
    int pipeSizeIndex = oneInchPipe, pipeTypeIndex = pipeSDR11;
    FlowRegime flowRegime = turbulentFlow;
    std::array<double, 2> pipeDiameter{1.315, 1.076}; // in inches, indexed by PipeFace
    double pipeResistance = 0.104;                    // h·ft·°F/Btu

    void setCatalogueDiameters()
    {
        for (const PipeFace face : {pipeOutside, pipeInside})
            pipeDiameter[face] = modPipeDiameterList::GetPipeDimension(face, pipeSizeIndex, pipeTypeIndex);
    }
    // Returns these inputs without the rest of the design that they belong to.
    PipeInputs &pipe() { return *this; }
    bool operator==(const PipeInputs &) const = default;
};

// Checksums of everything that results were calculated with: the design's inputs, the loads, and the curves of the heat
// pumps. If all three checksums are equal, the results are equal, too.
struct Basis {
    // A design loses its zones when its link to a loads window ends. If the results were out of date at that time,
    // `loads` is cleared, so that the results stay out of date.
    QString inputs, loads, curves;
    bool operator==(const Basis &) const = default;
};

// The inputs that borehole, horizontal and surface-water designs have in common. Each kind sets its own start values.
// The shares of cooling tower and boiler are those that the latest calculation used.
struct DesignDocument : LoadsDocument, TowerAndBoiler {
    static constexpr Version firstFileVersion{}; // version of the oldest files that can be read
    static constexpr auto fileNumbers = LineReader::Numbers::Worded; // how the numbers in design files are read

    DesignDocument() { workingZoneDirectory = programFolder() + "/zones"; }

    QString linkType;                // name of the linked loads window: "frmAvgBlock" or "frmZoneManage"
    bool residential = false;        // whether the program is in Residential mode, see switchResidential
    // The mean load of the design month, or of the coldest weeks, divided by the mean load of the year; see
    // DailyLoad.h. 0 if the length depends on the peak loads alone.
    double seasonalFactor = designMonthFactor;
    double numberOfYears = 1;        // prediction time
    double pumpMotorEfficiency = 85; // percent
    // Efficiency of the motors for the cooling tower's pump and fan, in percent.
    std::array<double, 2> coolingTowerMotorEfficiency{85, 85};
    ExtraPower extraKW{};
    // By how many °F the heat pumps warm the fluid if it enters them with inletTemp. Negative in heating.
    Sides<double> warming{5, -6};
    FluidInputs fluid;
    // The fluid properties that the user typed, while Residential mode uses those of the antifreeze table instead.
    std::optional<FluidInputs> typedFluid;
    // Whether the field is a given one: the user fixes its length or area, and its temperatures are calculated.
    bool fixedLengthMode = false;
    bool fixedBySimulation = false; // whether fixedLengthMode is on only because a simulation needs it
    // Whether the inlet temperatures lie outside the range for which the heat pumps are rated.
    bool coolInletOutOfRange = false, heatInletOutOfRange = false;
    // The checksums of what the results were calculated with. Empty if there are no complete results.
    Basis calculatedWith;

    // Returns the typed inlet temperatures, and the outlet temperatures that belong to them.
    LoopTemperatures typedTemperatures() const
    {
        return {inletTemp, {inletTemp[cooling] + warming[cooling], inletTemp[heating] + warming[heating]}};
    }
    void setWarming(const LoopTemperatures &loop)
    {
        for (const int side : {cooling, heating})
            warming[side] = loop.outletTemp[side] - loop.inletTemp[side];
    }
    // Returns the temperatures that a given field reaches (`givenFieldTemps`). Without a given field,
    // returns those that belong to the typed inlet temperatures.
    LoopTemperatures temperaturesInUse() const { return givenFieldTemps.value_or(typedTemperatures()); }
    // Returns the smallest cooling range in °F for the cooling tower: as much as the heat pumps warm the fluid.
    double leastCoolingRange() const
    {
        const LoopTemperatures loop = temperaturesInUse();
        return std::max(loop.outletTemp[cooling] - loop.inletTemp[cooling], 0.0);
    }

    // Call this when the user switches between Residential and Commercial mode. In Residential, the properties of the
    // fluid always come from the antifreeze table. Typed properties are kept and return in Commercial.
    void switchResidential(bool on)
    {
        const FluidInputs entered = enteredFluid();
        const bool replaced = on && !entered.automaticEntry;
        residential = on;
        fluid = replaced ? withAutomaticEntry(entered) : entered;
        typedFluid = replaced ? std::optional(entered) : std::nullopt;
    }

    // Returns the fluid with the properties that the user entered, even while Residential mode uses those of the
    // antifreeze table. If the user has chosen another solution in Residential, returns this solution.
    const FluidInputs &enteredFluid() const
    {
        return typedFluid && sameSolution(fluid, withAutomaticEntry(*typedFluid)) ? *typedFluid : fluid;
    }
};
