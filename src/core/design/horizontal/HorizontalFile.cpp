#include "HorizontalFile.h"

#include "GroundModel.h"

#include "core/calc/PipeSizes.h"
#include "core/design/DesignFile.h"

static const QString fileKind = "Horizontal Design";

template <class File, class Pair> static void pair(File &file, Pair &values)
{
    file.line(values[0], values[1]);
}

// The lines of a design after its head. The defaults file holds some of them, in the same order.
template <class File> static void body(File &file, HorizontalDocument &d, bool defaults)
{
    const bool design = !defaults;
    HorizontalResults &results = d.results;
    HorizontalFileValues &unused = d.fileValues;

    for (auto *values : {&d.inletTemp, &d.outletTemp, &d.inletLoadAirTemp, &d.inletLoadWaterTemp, &d.pipeDiameter,
                         &unused.minflowRate, &unused.reservedFlowPairA, &unused.reservedFlowPairB})
        pair(file, *values);
    if (design) {
        for (double &power : d.extraKW)
            file.line(power);
    }
    file.line(d.flowRate);
    file.line(d.fluid.percentAntifreeze);
    place(file, d.fluid.fluidType, 7);
    file.line(d.fluid.fluidName);
    file.line(d.fluid.fluidDensity);
    file.line(d.fluid.specificHeat);

    file.line(d.groundTemperature);
    file.line(d.soilConductivity);
    file.line(d.soilDiffusivity);
    file.line(d.airTemperatureSwing);
    pair(file, d.extremeTemperatureDay);

    const int lastSize = modPipeDiameterList::sizeCount - 1;
    file.since(7, [&] { place(file, d.pipeSizeIndex, lastSize); }, [&] { // before, the list lacked its three small sizes
        place(file, d.pipeSizeIndex, lastSize - 3);
        d.pipeSizeIndex += 3;
    });
    int pipeArrangement = 2; // a single pipe; no other was ever laid in trenches
    file.line(pipeArrangement);
    place(file, d.pipeTypeIndex, modPipeDiameterList::typeCount - 1);
    place(file, d.flowRegime, 2);
    file.line(d.pipeResistance);

    place(file, d.trenchConfiguration, 4);
    place(file, d.pipesPerTrench, 32767, 1);
    if (design)
        place(file, d.numberOfTrenches, 32767);
    file.line(d.trenchDimension[0], d.trenchDimension[1], d.trenchDimension[2]);
    file.line(d.offsetPipes);
    pair(file, d.pipeSeparation);
    pair(file, d.slinkyDimension);
    file.line(d.numberOfYears);
    for (double *value : {&unused.reservedPipeValueA, &unused.reservedPipeValueB, &unused.reservedPipeValueC, &d.pumpMotorEfficiency})
        file.line(*value);

    if (design) {
        int zoneNumber = d.zoneNumber(); // the zones themselves have their own file
        file.line(zoneNumber);
    }
    file.line(d.activeSeries);
    if (design) {
        file.line(d.workingZoneFile);
        file.line(d.workingZoneDirectory);
        file.since(7.4, [] {}, [&] { d.workingZoneDirectory = programFolder() + "/zones"; });
        file.line(results.annualGroundLoad);
        file.line(results.groundResistance[0], results.groundResistance[1], results.groundResistance[2]);
        for (auto *values : {&results.unreducedPeakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                             &results.systemFlowRate, &results.temperaturePenalty, &results.requiredLength, &results.totalPipeLength})
            pair(file, *values);
        pair(file, unused.reservedSideCount);
        pair(file, unused.reservedSideValue);
        pair(file, unused.reservedSideResult);
        file.line(d.linkType);
        for (double *value : {&d.hybridPercent[0], &results.condenserCapacity, &results.minCondenserCapacity,
                              &results.coolingTowerFlowRate, &d.coolingRange, &results.coolingTowerHours})
            file.line(*value);
        pair(file, d.coolingTowerMotorEfficiency);
        file.since(5, [&] {
            file.line(d.hybridPercent[1]);
            file.line(results.boilerCapacity);
            file.line(d.fluid.freezePoint);
        });
    }

    file.since(5.1, [&] { place(file, d.soilType, 9); }, [&] { d.soilType = 3; });
    file.since(7, [&] {
        if (defaults)
            file.line(d.designerName);
        file.line(d.designerEmail);
        file.line(d.designerPhone);
    });
    file.since(7.1, [&] {
        file.line(d.fluid.percentByWeight);
        file.line(d.fluid.fluidDesignTemperature);
    });
    file.since(7.3, [&] {
        file.line(d.fixedLengthMode);
        for (double &length : d.fieldArea) {
            file.line(length);
            double copy = length;
            if (design)
                file.line(copy);
        }
        if (design) {
            int fixedAreaTrenchCount = d.numberOfTrenches;
            file.line(fixedAreaTrenchCount);
            place(file, d.slabPipeLines, 32767, 1);
        }
        file.line(d.slabDepth);
        file.line(d.slabPipeSpacing);
        for (size_t layer : {0, 1}) {
            file.line(d.slabLayerThickness[layer]);
            file.line(d.slabLayerConductivity[layer]);
            file.line(d.slabLayerDiffusivity[layer]);
        }
        if (design) {
            SlabGround ground = slabGround(d);
            file.line(ground.slabSoilConductivity);
            file.line(ground.slabSoilDiffusivity);
            file.line(d.slabThermalResistance);
        }
        for (double &temperature : d.airSpaceTemperature)
            file.line(temperature);
        if (design) {
            double offset = surfaceWave(d).slabTemperatureOffset;
            file.line(offset);
        }
    }, [&] {
        if (design) {
            d.fieldArea = {100, 400};
            d.setAirSpaceTemperature();
        }
    });
    file.since(7.4, [&] { file.line(d.fluid.automaticEntry); });
}

// Of a slab only its own arrangement counts.
static void clearTrench(HorizontalDocument &document)
{
    if (!document.energySlabMode)
        return;
    document.trenchConfiguration = 0;
    document.pipesPerTrench = 1;
    document.offsetPipes = false;
}

void openKVNFile(HorizontalDocument &document, const QString &path)
{
    LineReader file(readLines(path), LineReader::Numbers::Strict);
    designHead(file, document, fileKind);
    document.peakOnly = {};
    body(file, document, false);
    clearTrench(document);
    document.workingFileCheck = !document.workingZoneFile.isEmpty();
    document.inletTempBeforeFixedLength = document.inletTemp;
    document.outletTempBeforeFixedLength = document.outletTemp;

    HorizontalResults &results = document.results;
    results.peakLoad = results.unreducedPeakLoad;
    results.seasonalCOP = results.pumpCOP;
    results.heatCoolIndex = document.fixedLengthMode || results.requiredLength[0] > results.requiredLength[1] ? 0 : 1;
}

void saveKVNFile(const HorizontalDocument &document, const QString &path)
{
    HorizontalDocument written = document;
    LineWriter file;
    designHead(file, written, fileKind);
    body(file, written, false);
    file.save(path);
}

void readINIFile(HorizontalDocument &document, const QString &path)
{
    HorizontalDocument read = document;
    LineReader file(readLines(path), LineReader::Numbers::Strict);
    defaultsHead(file, fileKind);
    body(file, read, true);
    clearTrench(read);
    read.inletTempBeforeFixedLength = read.inletTemp;
    read.outletTempBeforeFixedLength = read.outletTemp;
    read.coolingRange = read.outletTemp[0] - read.inletTemp[0];
    if (read.energySlabMode)
        read.slabThermalResistance = calculateEnergySlabThermalResistance(read);
    document = read;
}

void saveINIFile(const HorizontalDocument &document, const QString &path)
{
    HorizontalDocument written = document;
    if (written.fixedLengthMode) {
        written.inletTemp = written.inletTempBeforeFixedLength;
        written.outletTemp = written.outletTempBeforeFixedLength;
    }
    LineWriter file;
    defaultsHead(file, fileKind);
    body(file, written, true);
    file.save(path);
}
