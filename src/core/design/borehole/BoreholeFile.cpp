#include "BoreholeDocument.h"

#include "BoreholeResistance.h"
#include "DesignMode.h"

#include "core/base/Arithmetic.h"
#include "core/design/DesignLines.h"
#include "core/design/LengthMode.h"
#include "core/design/SoilTypes.h"

// The next functions write or read groups of lines, in the order of the file. `isDesignFile` is false for a defaults
// file, which has only some of the lines. Values with a range of their own are read into a copy first, so that a
// damaged file can't put an impossible value into the document.

template <ReaderOrWriter File>
static void readOrWriteTemperaturesAndPower(File &file, auto &document, bool isDesignFile)
{
    LoopTemperatures inUse = document.temperaturesInUse();
    readOrWritePair(file, inUse.inletTemp);
    skipWhenComparingInputs(file, [&] { readOrWritePair(file, inUse.outletTemp); });
    storeReadTemperatures<File>(document, inUse);
    if (isDesignFile) {
        skipWhenComparingInputs(file, [&] { readOrWriteTypedTemperatures(file, document); });
        for (auto &power : document.extraKW)
            file.line(power);
    }
    file.line(document.pumpMotorEfficiency);
    if (isDesignFile)
        readOrWritePair(file, document.coolingTowerMotorEfficiency);
}

// Writes or reads the number of years for which the design is calculated. Throws if the program couldn't open a file
// with this number, so that such a file isn't saved either.
template <ReaderOrWriter File> static void readOrWriteYears(File &file, auto &document)
{
    double years = document.numberOfYears;
    file.line(years);
    const bool isPossible = years >= 0 && years <= BoreholeDocument::mostYears;
    if (!isPossible)
        throw RuntimeError(RuntimeError::Overflow);
    if constexpr (File::reading)
        document.numberOfYears = years;
}

static void readOrWriteFluidAndGround(ReaderOrWriter auto &file, auto &document)
{
    readOrWriteFlowAndFluid(file, document);
    file.line(document.fluid.freezePoint);
    file.line(document.fluid.percentByWeight);
    file.line(document.fluid.fluidDesignTemperature);
    readOrWriteFluidEntry(file, document.fluid);

    file.line(document.groundTemperature);
    file.line(document.soilConductivity);
    file.line(document.soilDiffusivity);
    // The results depend on the properties of the soil, not on the name of its type.
    skipWhenComparingInputs(file, [&] { lineBetween(file, document.soilType, 0, otherSoil); });
    file.line(document.radiationLimit);
    readOrWriteYears(file, document);
}

// Writes or reads a line with two values: the size of a pile, as an index in the list of sizes, and whether the file is
// for piles. Returns the second one and doesn't store it in the document, because a new design keeps its kind when it
// reads the start values. Throws if the program couldn't open a file with this size.
template <ReaderOrWriter File> static bool readOrWritePileSizeAndKind(File &file, auto &document)
{
    int pileSize = document.pileSizeIndex;
    bool isFileForPiles = document.energyPileMode;
    file.line(pileSize, isFileForPiles); // when reading, this replaces both values
    if (pileSize < userDefinedPile || pileSize > largestPile)
        throw RuntimeError(RuntimeError::DamagedFile);
    if constexpr (File::reading)
        document.pileSizeIndex = pileSize;
    return isFileForPiles;
}

// Writes or reads the lines of the pipes and of the borehole or pile. Returns whether the file is for piles.
static bool readOrWritePipeAndHole(ReaderOrWriter auto &file, auto &document)
{
    lineBetween(file, document.pipeSizeIndex, 0, modPipeDiameterList::sizeCount - 1);
    lineBetween(file, document.pipeTypeIndex, 0, modPipeDiameterList::typeCount - 1);
    lineBetween(file, document.flowRegime, 0, laminarFlow);
    lineBetween(file, document.uTubeConfiguration, 0, tripleUTube);
    lineBetween(file, document.pipePlacement, 0, alongOuterWall);
    readOrWritePair(file, document.pipeDiameter);
    file.line(document.pipeResistance);
    file.line(document.typedBoreholeDiameter);
    file.line(document.groutConductivity);
    file.line(document.boreholeResistance);
    const bool isFileForPiles = readOrWritePileSizeAndKind(file, document);
    readOrWritePair(file, document.pileDimension);
    file.line(document.cementConductivity);
    file.line(document.pileGroutConductivity);
    file.line(document.insulationDepth);
    return isFileForPiles;
}

// Writes or reads the lines about the field of bores. `file` can also be a checksum of the inputs, which shows whether
// the results are out of date. A defaults file, which has the start values of new designs, lacks the rows, the number
// of bores and the grid file.
template <ReaderOrWriter File> static void readOrWriteBoreField(File &file, auto &document, bool isDesignFile)
{
    if (isDesignFile) {
        auto [across, down] = document.patternRows;
        file.line(across, down);
        if constexpr (File::reading) { // earlier versions saved 0 if the user had emptied a box
            across = across == 0 ? 1 : across;
            down = down == 0 ? 1 : down;
        }
        if (across < 1 || down < 1 || double(across) * down > BoreholeDocument::mostBoreholes)
            throw RuntimeError(RuntimeError::DamagedFile);
        if constexpr (File::reading)
            document.patternRows = {across, down};
    }
    file.line(document.boreSeparation);
    lineBetween(file, document.boresPerCircuit, 1, BoreholeDocument::mostBoreholes);
    if (isDesignFile) {
        lineBetween(file, document.numberOfBoreholes, 0, BoreholeDocument::mostBoreholes);
        file.line(document.useExternalGridFile);
        file.line(document.gridFileName);
    }
    file.line(document.fixedLengthMode);
    const auto lengthLine = [&] { file.line(document.fixedBoreLength); };
    if (document.fixedLengthMode)
        lengthLine();
    else // the length of the bores is calculated, so the results don't depend on fixedBoreLength
        skipWhenComparingInputs(file, lengthLine);
}

// Writes or reads the lines with the place of the zone file, the results, and the cooling tower and boiler. `file` can
// also be a checksum of the inputs, which shows whether the results are out of date. The checksum ignores all texts.
template <ReaderOrWriter File> static void readOrWriteZoneFileAndResults(File &file, auto &document, auto &results)
{
    file.line(document.workingZoneFile);
    file.line(document.workingZoneDirectory);
    file.line(document.linkType);
    skipWhenComparingInputs(file, [&] {
        for (auto *values : {&results.peakLoad, &results.peakDemand, &results.totalCapacity, &results.pumpCOP,
                             &results.systemCOP, &results.systemFlowRate, &results.temperaturePenalty,
                             &results.totalLength, &results.annualLoadTonHours})
            readOrWritePair(file, *values);
    });
    readOrWritePair(file, document.hybridPercent);
    // Tower and boiler affect the ground loop only by the share of the load that they take: by hybridPercent and
    // peakOnly. So a checksum skips their sizes.
    skipWhenComparingInputs(file, [&] {
        readOrWriteTower(file, document.tower, results);
        file.line(results.boilerCapacity);
    });
    readOrWritePair(file, document.peakOnly);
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

static void readOrWriteDesignerAndSoil(ReaderOrWriter auto &file, auto &document, bool isDesignFile)
{
    file.line(document.designerEmail);
    file.line(document.designerPhone);
    if (isDesignFile)
        // Results depend only on the average of the layers.
        skipWhenComparingInputs(file, [&] { readOrWriteSoilLayers(file, document.soilLayers); });
    else
        file.line(document.designerName);
}

// Writes or reads the lines of a design file that follow the project's details. If `isDefaultsFile` is true, writes or
// reads those of a defaults file, which has only some of these lines, in the same order.
template <ReaderOrWriter File>
static void readOrWriteMainLines(File &file, auto &document, auto &results, bool isDefaultsFile)
{
    const bool isDesignFile = !isDefaultsFile;
    readOrWriteTemperaturesAndPower(file, document, isDesignFile);
    readOrWriteFluidAndGround(file, document);
    const bool isFileForPiles = readOrWritePipeAndHole(file, document);
    readOrWriteBoreField(file, document, isDesignFile);
    file.line(document.activeSeries);
    if (isDesignFile)
        readOrWriteZoneFileAndResults(file, document, results);
    readOrWriteDesignerAndSoil(file, document, isDesignFile);
    if constexpr (File::reading) {
        if (isDesignFile) // a new design keeps its kind of hole when it reads the defaults
            document.energyPileMode = isFileForPiles;
    }
}

// Writes or reads the last lines of a design file. Older files lack them. Their designs use the g-function only with a
// grid file.
template <ReaderOrWriter File> static void readOrWriteLinesOfLaterVersions(File &file, auto &document, auto &)
{
    if constexpr (File::reading)
        document.useGFunction = document.useExternalGridFile;
    if (file.hasMoreLines()) {
        file.line(document.useGFunction);
        lineBetween(file, document.timeModeValue, 0, TimeMode::Hourly);
        skipWhenComparingInputs(file, [&] { file.line(document.fixedBySimulation); });
    }
    // Design files have only the name of the grid file. The checksum must also show whether its bores have changed.
    if constexpr (std::same_as<File, LineDigest>) {
        for (const auto &[x, y] : document.grid.coordinatesInMetres())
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

// Replaces those inputs of the last project that don't suit a new design.
static void calculateInputsNotInDefaults(BoreholeDocument &document)
{
    // The file may have been saved for energy piles while the new design has boreholes, or the reverse. Earlier
    // versions could also save pipes that don't fit into the hole.
    if (!pipesInHole(document).fit()) {
        document.pipe() = PipeInputs();
        document.uTubeConfiguration = singleUTube;
    }
    // The resistance in the file may have been measured, and the length is that of the last project's bores.
    updateBoreholeResistance(document);
    switchFixedLength(document, false);
    document.fixedBoreLength = BoreholeDocument().fixedBoreLength;
}

static void calculateResultsNotInFile(BoreholeResults &results, const BoreholeDocument &document)
{
    for (int side : {cooling, heating})
        results.unreducedPeakLoad[side]
            = quotientOrZero(results.peakLoad[side], document.peakShareOnLoop(side));
    results.heatCoolIndex = document.fixedLengthMode ? cooling : governingSide(results.totalLength);
}

template void openKVNFile(BoreholeDocument &, const QString &);
template void saveKVNFile(const BoreholeDocument &, const QString &);
template void saveLink(const BoreholeDocument &, const QString &);
template Basis basisOf(const BoreholeDocument &, const LoadsDocument &);
template void readINIFile(BoreholeDocument &, const QString &);
template void saveINIFile(const BoreholeDocument &, const QString &);
template void resetHiddenInputs(BoreholeDocument &);
