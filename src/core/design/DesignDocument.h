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

// The ground around boreholes or trenches.
struct SoilInputs {
    double groundTemperature = 62; // undisturbed, °F
    double soilConductivity = 1.3; // Btu/(h·ft·°F)
    double soilDiffusivity = 0.75; // ft²/day
    int soilType = otherSoil;      // a place in soilTypes

    void takePropertiesOfType()
    {
        if (soilType == otherSoil)
            return;
        soilConductivity = soilTypes[soilType].soilConductivity;
        soilDiffusivity = soilTypes[soilType].soilDiffusivity;
    }
    int typeOfProperties() const // otherSoil once one of them was typed
    {
        SoilInputs ofType = *this;
        ofType.takePropertiesOfType();
        const bool same = soilConductivity == ofType.soilConductivity && soilDiffusivity == ofType.soilDiffusivity;
        return same ? soilType : otherSoil;
    }
};

// The yearly wave of temperature that enters the ground at its surface.
struct YearlyWave {
    double airTemperatureSwing = 22;              // °F, amplitude
    Sides<double> extremeTemperatureDay{225, 34}; // days of the year: warmest, coldest
};

// The pipe of a borehole or trench, from the catalogue of pipes or typed.
struct PipeInputs {
    int pipeSizeIndex = oneInchPipe, pipeTypeIndex = pipeSDR11;
    FlowRegime flowRegime = turbulentFlow;
    std::array<double, 2> pipeDiameter{1.315, 1.076}; // in, by PipeFace
    double pipeResistance = 0.104;                    // h·ft·°F/Btu

    void takeCatalogueDiameters()
    {
        for (const PipeFace face : {pipeOutside, pipeInside})
            pipeDiameter[face] = modPipeDiameterList::GetPipeDimension(face, pipeSizeIndex, pipeTypeIndex);
    }
    bool operator==(const PipeInputs &) const = default;
};

// The inputs, the loads and the curves of their heat pumps that results were calculated with, summed up. What has equal
// sums has equal results.
struct Basis {
    QString inputs, loads, curves; // loads is empty once a link ended that had brought others
    bool operator==(const Basis &) const = default;
};

// What the borehole, horizontal and surface-water designs share. Each kind sets its own start values. A run puts the
// shares of tower and boiler that it was given where the former ones stand, see takeSizing.
struct DesignDocument : LoadsDocument, TowerAndBoiler {
    static constexpr Version firstFileVersion{}; // that its files can be read from
    static constexpr auto fileNumbers = LineReader::Numbers::Worded;

    DesignDocument() { workingZoneDirectory = programFolder() + "/zones"; }

    QString linkType;                // "frmAvgBlock", "frmZoneManage" or empty
    bool residential = false;        // as the program's mode is, see switchResidential
    double seasonOverYear = designMonthOverYear; // see DailyLoad.h; 0 where the length follows the peaks alone
    double numberOfYears = 1;
    double pumpMotorEfficiency = 85; // percent
    std::array<double, 2> coolingTowerMotorEfficiency{85, 85}; // percent, pump and fan
    ExtraPower extraKW{};
    Sides<double> outletTemp{95, 34}; // of the field that was sized for inletTemp, °F
    FluidInputs fluid;
    std::optional<FluidInputs> fluidByHand; // while Residential has the table's values in its place
    bool fixedLengthMode = false;    // the field is given and reaches the temperatures
    bool fixedForSimulation = false; // a simulation asked for that, not the user
    bool coolInletOutOfRange = false, heatInletOutOfRange = false; // of the selected heat pump's ratings
    Basis calculatedWith;            // empty without results

    // At which the fluid leaves the heat pumps, beside ratedAt(): found by Calculate in any case.
    const Sides<double> &leavesAt() const { return reached ? reached->outletTemp : outletTemp; }

    // Residential designs have the fluid's properties from the table alone.
    void switchResidential(bool on)
    {
        residential = on;
        fluid = enteredFluid();
        fluidByHand.reset();
        if (on && !fluid.automaticEntry)
            fluidByHand = std::exchange(fluid, enteredFromTable(fluid));
    }

    // What was entered by hand, unless another solution was chosen since.
    const FluidInputs &enteredFluid() const
    {
        return fluidByHand && sameSolution(fluid, enteredFromTable(*fluidByHand)) ? *fluidByHand : fluid;
    }
};
