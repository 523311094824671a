#include "BoreholeDocument.h"

#include "BoreholeResistance.h"
#include "DesignMode.h"

#include "core/base/Arithmetic.h"
#include "core/design/DesignLines.h"
#include "core/design/LengthMode.h"
#include "core/design/SoilTypes.h"

static void replacePipe(PipeInputs &pipe, const PipeInputs &other)
{
    pipe = other;
}

// Call this after reading a defaults file. It may have been saved for energy piles while the new design has boreholes,
// or the reverse, and earlier versions could save pipes that don't fit into the hole. Such pipes are replaced by the
// program's own start values, which include the resistance of the pipe.
static void fitDefaultPipesToHole(BoreholeDocument &document, bool isFileForPiles)
{
    const bool fit = pipesInHole(document).fit(), isSameKindOfHole = isFileForPiles == document.energyPileMode;
    if (fit && isSameKindOfHole)
        return;
    if (!fit) {
        replacePipe(document, PipeInputs());
        document.uTubeConfiguration = singleUTube;
    }
    updateBoreholeResistance(document);
}

// Call this when all lines have been read. A design becomes one with boreholes or with energy piles, as its file says.
// Defaults are read for a new design that already is one or the other, so only its pipes may have to change.
static void adoptKindOfHole(BoreholeDocument &document, bool isFileForPiles, bool design)
{
    if (design)
        document.energyPileMode = isFileForPiles;
    else
        fitDefaultPipesToHole(document, isFileForPiles);
}

// The next functions write or read groups of lines, in the order of the file. `design` is false for a defaults file,
// which has only some of the lines. Values with a range of their own are read into a copy first, so that a damaged file
// can't put an impossible value into the document.

template <ReaderOrWriter File> static void readOrWriteTemperaturesAndPower(File &file, auto &d, bool design)
{
    LoopTemperatures inUse = d.temperaturesInUse();
    readOrWritePair(file, inUse.inletTemp);
    skipWhenComparingInputs(file, [&] { readOrWritePair(file, inUse.outletTemp); });
    storeReadTemperatures<File>(d, inUse);
    if (design) {
        skipWhenComparingInputs(file, [&] { readOrWriteTypedTemperatures(file, d); });
        for (auto &power : d.extraKW)
            file.line(power);
    }
    file.line(d.pumpMotorEfficiency);
    if (design)
        readOrWritePair(file, d.coolingTowerMotorEfficiency);
}

template <ReaderOrWriter File> static void readOrWriteFluidAndGround(File &file, auto &d)
{
    readOrWriteFlowAndFluid(file, d);
    file.line(d.fluid.freezePoint);
    file.line(d.fluid.percentByWeight);
    file.line(d.fluid.fluidDesignTemperature);
    readOrWriteFluidEntry(file, d.fluid);

    file.line(d.groundTemperature);
    file.line(d.soilConductivity);
    file.line(d.soilDiffusivity);
    skipWhenComparingInputs(file, [&] { lineBetween(file, d.soilType, 0, otherSoil); });
    file.line(d.radiationLimit);
    double years = d.numberOfYears;
    file.line(years);
    if (!(years >= 0 && years <= BoreholeDocument::mostYears))
        throw RuntimeError(RuntimeError::Overflow);
    if constexpr (File::reading)
        d.numberOfYears = years;
}

// Writes or reads the lines of the pipes and of the borehole or pile. Returns whether the file is for piles.
template <ReaderOrWriter File> static bool readOrWritePipeAndHole(File &file, auto &d)
{
    lineBetween(file, d.pipeSizeIndex, 0, modPipeDiameterList::sizeCount - 1);
    lineBetween(file, d.pipeTypeIndex, 0, modPipeDiameterList::typeCount - 1);
    lineBetween(file, d.flowRegime, 0, laminarFlow);
    lineBetween(file, d.uTubeConfiguration, 0, tripleUTube);
    lineBetween(file, d.pipePlacement, 0, alongOuterWall);
    readOrWritePair(file, d.pipeDiameter);
    file.line(d.pipeResistance);
    file.line(d.typedBoreholeDiameter);
    file.line(d.groutConductivity);
    file.line(d.boreholeResistance);
    int pileSize = d.pileSizeIndex;
    bool isFileForPiles = d.energyPileMode; // when reading, the next line replaces this by what the file says
    file.line(pileSize, isFileForPiles);
    if (pileSize < userDefinedPile || pileSize > largestPile)
        throw RuntimeError(RuntimeError::DamagedFile);
    if constexpr (File::reading)
        d.pileSizeIndex = pileSize;
    readOrWritePair(file, d.pileDimension);
    file.line(d.cementConductivity);
    file.line(d.pileGroutConductivity);
    file.line(d.insulationDepth);
    return isFileForPiles;
}

template <ReaderOrWriter File> static void readOrWriteField(File &file, auto &d, bool design)
{
    if (design) {
        auto [across, down] = d.patternRows;
        file.line(across, down);
        if (across < 1 || down < 1 || double(across) * down > BoreholeDocument::mostBoreholes)
            throw RuntimeError(RuntimeError::DamagedFile);
        if constexpr (File::reading)
            d.patternRows = {across, down};
    }
    file.line(d.boreSeparation);
    lineBetween(file, d.boresPerCircuit, 1, BoreholeDocument::mostBoreholes);
    if (design) {
        lineBetween(file, d.numberOfBoreholes, 0, BoreholeDocument::mostBoreholes);
        file.line(d.useExternalGridFile);
        file.line(d.gridFileName);
    }
    file.line(d.fixedLengthMode);
    const auto lengthLine = [&] { file.line(d.fixedBoreLength); };
    if (d.fixedLengthMode)
        lengthLine();
    else // the length is then calculated and doesn't depend on this value
        skipWhenComparingInputs(file, lengthLine);
}

// Writes or reads the lines with the place of the zone file, the results, and the shares of cooling tower and boiler.
template <ReaderOrWriter File> static void readOrWriteZoneFileAndResults(File &file, auto &d, auto &results)
{
    file.line(d.workingZoneFile);
    file.line(d.workingZoneDirectory);
    file.line(d.linkType);
    skipWhenComparingInputs(file, [&] {
        for (auto *values : {&results.peakLoad, &results.peakDemand, &results.totalCapacity, &results.pumpCOP,
                           &results.systemCOP, &results.systemFlowRate, &results.temperaturePenalty,
                           &results.totalLength, &results.annualLoadTonHours})
            readOrWritePair(file, *values);
    });
    readOrWritePair(file, d.hybridPercent);
    skipWhenComparingInputs(file, [&] { // no other result depends on the values of tower and boiler
        readOrWriteTower(file, d.tower, results);
        file.line(results.boilerCapacity);
    });
    readOrWritePair(file, d.peakOnly);
}

static void readOrWriteSoilLayers(ReaderOrWriter auto &file, auto &layers)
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

static void readOrWriteDesignerAndSoil(ReaderOrWriter auto &file, auto &d, bool design)
{
    file.line(d.designerEmail);
    file.line(d.designerPhone);
    if (design)
        // Results depend only on the average of the layers.
        skipWhenComparingInputs(file, [&] { readOrWriteSoilLayers(file, d.soilLayers); });
    else
        file.line(d.designerName);
}

// Writes or reads the lines of a design file that follow the project's details. If `defaults` is true, writes or reads
// those of a defaults file, which has only some of these lines, in the same order.
template <ReaderOrWriter File> static void readOrWriteMainLines(File &file, auto &d, auto &results, bool defaults)
{
    const bool design = !defaults;
    readOrWriteTemperaturesAndPower(file, d, design);
    readOrWriteFluidAndGround(file, d);
    const bool isFileForPiles = readOrWritePipeAndHole(file, d);
    readOrWriteField(file, d, design);
    file.line(d.activeSeries);
    if (design)
        readOrWriteZoneFileAndResults(file, d, results);
    readOrWriteDesignerAndSoil(file, d, design);
    if constexpr (File::reading)
        adoptKindOfHole(d, isFileForPiles, design);
}

// Writes or reads the last lines of a design file. Older files lack them. Their designs use the g-function only with a
// grid file.
template <ReaderOrWriter File> static void readOrWriteLaterLines(File &file, auto &d, auto &)
{
    if constexpr (File::reading)
        d.useGFunction = d.useExternalGridFile;
    if (file.hasMoreLines()) {
        file.line(d.useGFunction);
        lineBetween(file, d.timeModeValue, 0, TimeMode::Hourly);
        skipWhenComparingInputs(file, [&] { file.line(d.fixedBySimulation); });
    }
    // Design files have only the name of the grid file. The checksum must also show whether its bores have changed.
    if constexpr (std::same_as<File, LineDigest>) {
        for (const auto &[x, y] : d.grid.coordinatesInMetres())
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
