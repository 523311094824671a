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
    int soilType = otherSoil;      // index in soilTypes

    void applySoilType()
    {
        if (soilType == otherSoil)
            return;
        soilConductivity = soilTypes[soilType].soilConductivity;
        soilDiffusivity = soilTypes[soilType].soilDiffusivity;
    }
    // Returns the chosen soil type, or otherSoil if the user typed another conductivity or
    // diffusivity than this type has.
    int matchingSoilType() const
    {
        SoilInputs ofType = *this;
        ofType.applySoilType();
        const bool same = soilConductivity == ofType.soilConductivity && soilDiffusivity == ofType.soilDiffusivity;
        return same ? soilType : otherSoil;
    }
};

// The yearly swing of the surface temperature, which reaches into the ground.
struct YearlyWave {
    double airTemperatureSwing = 22;              // °F, amplitude
    Sides<double> extremeTemperatureDay{225, 34}; // days of the year: warmest, coldest
};

// The pipe of a borehole or trench. Its measures come from the catalogue of pipes or were typed.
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
    bool operator==(const PipeInputs &) const = default;
};

// Checksums of everything that results were calculated with: the design's inputs, the loads, and the curves of the heat
// pumps. If all three checksums are equal, the results are equal, too.
struct Basis {
    // An empty `loads` means that the zones had changed before the design lost them. The results are then out of date.
    QString inputs, loads, curves;
    bool operator==(const Basis &) const = default;
};

// The inputs that borehole, horizontal and surface-water designs have in common. Each kind sets its own start values.
// The shares of tower and boiler are those that the latest calculation used; see applySizing.
struct DesignDocument : LoadsDocument, TowerAndBoiler {
    static constexpr Version firstFileVersion{}; // the oldest files that can be read
    static constexpr auto fileNumbers = LineReader::Numbers::Worded;

    DesignDocument() { workingZoneDirectory = programFolder() + "/zones"; }

    QString linkType;                // name of the linked loads window: "frmAvgBlock" or "frmZoneManage"
    bool residential = false;        // the program's mode, see switchResidential
    // The mean load of the design month, or of the coldest weeks, divided by the mean load of the year; see
    // DailyLoad.h. 0 if the length depends on the peak loads alone.
    double seasonalFactor = designMonthFactor;
    double numberOfYears = 1;
    double pumpMotorEfficiency = 85; // percent
    std::array<double, 2> coolingTowerMotorEfficiency{85, 85}; // percent, pump and fan
    ExtraPower extraKW{};
    Sides<double> outletTemp{95, 34}; // °F, found when the field is sized for inletTemp
    FluidInputs fluid;
    std::optional<FluidInputs> typedFluid; // typed by the user, but replaced by the table in Residential
    bool fixedLengthMode = false;   // given field: its length or area is fixed, its temperatures are calculated
    bool fixedBySimulation = false; // a simulation switched fixedLengthMode on, not the user
    bool coolInletOutOfRange = false, heatInletOutOfRange = false; // outside the heat pump's ratings
    Basis calculatedWith;            // empty if results are missing or incomplete

    // Returns the temperatures at which the fluid leaves the heat pumps, in °F. They always come from a calculation,
    // while the user can type the inlet temperatures.
    const Sides<double> &outletTempInUse() const { return reached ? reached->outletTemp : outletTemp; }

    // Adapts the fluid to the program's mode. In Residential its properties always come from the antifreeze table.
    // Typed properties return with Commercial.
    void switchResidential(bool on)
    {
        residential = on;
        fluid = enteredFluid();
        typedFluid.reset();
        if (on && !fluid.automaticEntry)
            typedFluid = std::exchange(fluid, withAutomaticEntry(fluid));
    }

    // Returns the fluid as the user entered it, even while Residential uses the properties of the table. If the user
    // has chosen another solution since, returns the new one.
    const FluidInputs &enteredFluid() const
    {
        return typedFluid && sameSolution(fluid, withAutomaticEntry(*typedFluid)) ? *typedFluid : fluid;
    }
};
