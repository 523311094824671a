#include "BoreholeDocument.h"

#include "BoreholeResistance.h"
#include "DesignMode.h"

#include "core/base/Arithmetic.h"
#include "core/design/DesignLines.h"
#include "core/design/LengthMode.h"
#include "core/design/SoilTypes.h"

// Call this after reading a defaults file. It may have been saved for energy piles while the new design has boreholes,
// or the reverse, and earlier versions could save pipes that don't fit into the hole. Such pipes are replaced by the
// program's own start values, which include the resistance of the pipe.
static void fitDefaultPipesToHole(BoreholeDocument &document, bool writtenForPiles)
{
    const bool fit = pipesInHole(document).fit();
    if (fit && writtenForPiles == document.energyPileMode)
        return;
    if (!fit) {
        static_cast<PipeInputs &>(document) = PipeInputs();
        document.uTubeConfiguration = singleUTube;
    }
    updateBoreholeResistance(document);
}

// The next functions write or read groups of lines, in the order of the file. `isDesignFile` is false for a
// defaults file, which has only some of the lines. Values with a range of their own are read into a copy first, so that
// a damaged file can't put an impossible value into the document.

template <ReaderOrWriter File> static void temperatureAndPowerLines(File &file, auto &d, bool isDesignFile)
{
    LoopTemperatures inUse = d.temperaturesInUse();
    pairLine(file, inUse.inletTemp);
    excludedFromChecksum(file, [&] { pairLine(file, inUse.outletTemp); });
    storeReadTemperatures<File>(d, inUse);
    if (isDesignFile) {
        excludedFromChecksum(file, [&] { typedTemperatureLines(file, d); });
        for (auto &power : d.extraKW)
            file.line(power);
    }
    file.line(d.pumpMotorEfficiency);
    if (isDesignFile)
        pairLine(file, d.coolingTowerMotorEfficiency);
}

template <ReaderOrWriter File> static void fluidAndGroundLines(File &file, auto &d)
{
    flowAndFluid(file, d);
    file.line(d.fluid.freezePoint);
    file.line(d.fluid.percentByWeight);
    file.line(d.fluid.fluidDesignTemperature);
    fluidEntryLine(file, d.fluid);

    file.line(d.groundTemperature);
    file.line(d.soilConductivity);
    file.line(d.soilDiffusivity);
    excludedFromChecksum(file, [&] { lineBetween(file, d.soilType, 0, otherSoil); });
    file.line(d.radiationLimit);
    double years = d.numberOfYears;
    file.line(years);
    if (!(years >= 0 && years <= BoreholeDocument::mostYears))
        throw RuntimeError(RuntimeError::Overflow);
    if constexpr (File::reading)
        d.numberOfYears = years;
}

// Writes or reads the lines of the pipes and of the borehole or pile. Returns whether the file was saved for piles.
template <ReaderOrWriter File> static bool pipeAndHoleLines(File &file, auto &d)
{
    lineBetween(file, d.pipeSizeIndex, 0, modPipeDiameterList::sizeCount - 1);
    lineBetween(file, d.pipeTypeIndex, 0, modPipeDiameterList::typeCount - 1);
    lineBetween(file, d.flowRegime, 0, laminarFlow);
    lineBetween(file, d.uTubeConfiguration, 0, tripleUTube);
    lineBetween(file, d.pipePlacement, 0, alongOuterWall);
    pairLine(file, d.pipeDiameter);
    file.line(d.pipeResistance);
    file.line(d.typedBoreholeDiameter);
    file.line(d.groutConductivity);
    file.line(d.boreholeResistance);
    int pileSize = d.pileSizeIndex;
    bool writtenForPiles = d.energyPileMode;
    file.line(pileSize, writtenForPiles);
    if (pileSize < userDefinedPile || pileSize > largestPile)
        throw RuntimeError(RuntimeError::DamagedFile);
    if constexpr (File::reading)
        d.pileSizeIndex = pileSize;
    pairLine(file, d.pileDimension);
    file.line(d.cementConductivity);
    file.line(d.pileGroutConductivity);
    file.line(d.insulationDepth);
    return writtenForPiles;
}

// Writes or reads the line with the numbers of boreholes in both directions of the pattern.
template <ReaderOrWriter File> static void patternLine(File &file, auto &d)
{
    auto [across, down] = d.patternRows; // a copy, so that the document never gets an impossible pattern from a file
    file.line(across, down);
    const bool isEmpty = across < 1 || down < 1;
    const bool isTooLarge = double(across) * down > BoreholeDocument::mostBoreholes;
    if (isEmpty || isTooLarge)
        throw RuntimeError(RuntimeError::DamagedFile);
    if constexpr (File::reading)
        d.patternRows = {across, down};
}

// Writes or reads the lines of the borehole field. A defaults file has fewer of them than a design file.
template <ReaderOrWriter File> static void fieldLines(File &file, auto &d, bool isDesignFile)
{
    if (isDesignFile)
        patternLine(file, d);
    file.line(d.boreSeparation);
    lineBetween(file, d.boresPerCircuit, 1, BoreholeDocument::mostBoreholes);
    if (isDesignFile) {
        lineBetween(file, d.numberOfBoreholes, 0, BoreholeDocument::mostBoreholes);
        file.line(d.useExternalGridFile);
        file.line(d.gridFileName);
    }
    file.line(d.fixedLengthMode);
    const auto lengthLine = [&] { file.line(d.fixedBoreLength); };
    if (d.fixedLengthMode)
        lengthLine();
    else // the length is then calculated and doesn't depend on this value
        excludedFromChecksum(file, lengthLine);
}

// Writes or reads the lines with the place of the zone file, the results, and the shares of cooling tower and boiler.
template <ReaderOrWriter File> static void zonesAndResultLines(File &file, auto &d, auto &results)
{
    file.line(d.workingZoneFile);
    file.line(d.workingZoneDirectory);
    file.line(d.linkType);
    excludedFromChecksum(file, [&] {
        for (auto *values : {&results.peakLoad, &results.peakDemand, &results.totalCapacity, &results.pumpCOP,
                           &results.systemCOP, &results.systemFlowRate, &results.temperaturePenalty,
                           &results.totalLength, &results.annualLoadTonHours})
            pairLine(file, *values);
    });
    pairLine(file, d.hybridPercent);
    excludedFromChecksum(file, [&] { // no other result depends on the values of tower and boiler
        towerLines(file, d.tower, results);
        file.line(results.boilerCapacity);
    });
    pairLine(file, d.peakOnly);
}

static void soilLayerLines(ReaderOrWriter auto &file, auto &layers)
{
    file.entries(file.count(layers), layers, [&](auto &layer) {
        file.line(layer.name);
        file.line(layer.thickness);
        lineBetween(file, layer.soilType.ID, 0, modSoils::lastSoil);
        file.line(layer.soilType.thermalConductivity);
        file.line(layer.soilType.thermalDiffusivity);
        file.line(layer.soilType.volumetricHeatCapacity);
    });
}

// Writes or reads the lines of a design file that follow the project's details. If `defaults` is true, writes or reads
// those of a defaults file, which has only some of these lines, in the same order.
template <ReaderOrWriter File> static void body(File &file, auto &d, auto &results, bool defaults)
{
    const bool isDesignFile = !defaults;
    temperatureAndPowerLines(file, d, isDesignFile);
    fluidAndGroundLines(file, d);
    const bool writtenForPiles = pipeAndHoleLines(file, d);
    fieldLines(file, d, isDesignFile);
    file.line(d.activeSeries);
    if (isDesignFile)
        zonesAndResultLines(file, d, results);
    file.line(d.designerEmail);
    file.line(d.designerPhone);
    if (isDesignFile)
        excludedFromChecksum(file, [&] { soilLayerLines(file, d.soilLayers); }); // results depend only on their average
    else
        file.line(d.designerName);

    if constexpr (File::reading) {
        if (isDesignFile)
            d.energyPileMode = writtenForPiles;
        else
            fitDefaultPipesToHole(d, writtenForPiles);
    }
}

// Writes or reads the last lines of a design file. Older files lack them. Their designs use the g-function only with a
// grid file.
template <ReaderOrWriter File> static void laterLines(File &file, auto &d, auto &)
{
    if constexpr (File::reading)
        d.useGFunction = d.useExternalGridFile;
    if (file.hasMoreLines()) {
        file.line(d.useGFunction);
        lineBetween(file, d.timeModeValue, 0, TimeMode::Hourly);
        excludedFromChecksum(file, [&] { file.line(d.fixedBySimulation); });
    }
    // Design files have only the name of the grid file. The checksum must also show whether its bores have changed.
    if constexpr (std::same_as<File, LineDigest>) {
        for (const auto &[x, y] : d.grid.coordinates())
            file.line(x, y);
    }
}

// Call this for the copy of a document that is about to be saved. Removes the results of a simulation, because design
// files have no lines for them. The lengths that were sized before the simulation are kept.
static void clearSimulationResultsAndTemps(BoreholeDocument &document)
{
    if (document.timeModeValue == TimeMode::DesignDay)
        return;
    clearResults(document);
    forgetReachedTemperatures(document);
}

static void calculateResultsNotInFile(BoreholeResults &results, const BoreholeDocument &document)
{
    for (int side : {cooling, heating})
        results.unreducedPeakLoad[side]
            = quotientOrZero(results.peakLoad[side], document.peakOnLoop(side));
    results.heatCoolIndex = document.fixedLengthMode ? cooling : governingSide(results.totalLength);
}

template void openKVNFile(BoreholeDocument &, const QString &);
template void saveKVNFile(const BoreholeDocument &, const QString &);
template void saveLink(const BoreholeDocument &, const QString &);
template Basis basisOf(const BoreholeDocument &, const LoadsDocument &);
template void readINIFile(BoreholeDocument &, const QString &);
template void saveINIFile(const BoreholeDocument &, const QString &);
template void resetHiddenInputs(BoreholeDocument &);
