#include "HorizontalDocument.h"

#include "GroundModel.h"
#include "TrenchRules.h"

#include "core/design/DesignLines.h"

#include <tuple>

static void readOrWriteGround(ReaderOrWriter auto &file, auto &document)
{
    file.line(document.groundTemperature);
    file.line(document.soilConductivity);
    file.line(document.soilDiffusivity);
    file.line(document.airTemperatureSwing);
    readOrWritePair(file, document.extremeTemperatureDay);
}

// Writes or reads the lines that say how the pipes are laid. Defaults files lack the number of trenches.
static void readOrWritePipeAndTrench(ReaderOrWriter auto &file, auto &document, bool isDefaultsFile)
{
    readOrWritePipeSize(file, document.pipeSizeIndex);
    int pipeArrangement = 2; // 2 means a single pipe; the program has no other arrangement
    file.line(pipeArrangement);
    lineBetween(file, document.pipeTypeIndex, 0, modPipeDiameterList::typeCount - 1);
    lineBetween(file, document.flowRegime, 0, laminarFlow);
    file.line(document.pipeResistance);

    lineBetween(file, document.trenchConfiguration, 0, lyingCoil);
    lineBetween(file, document.pipesPerTrench, 1, 32767);
    if (!isDefaultsFile)
        lineBetween(file, document.numberOfTrenches, 0, 32767);
    file.line(document.trenchDimension[trenchSeparation], document.trenchDimension[trenchDepth],
              document.trenchDimension[trenchWidth]);
    file.line(document.offsetPipes);
    readOrWritePair(file, document.pipeSeparation);
    readOrWritePair(file, document.slinkyDimension);
}

// Earlier versions saved a design that was never calculated with lengths of 1 ft, and with loads and flows of 1.
static void clearResultsIfNeverCalculated(HorizontalResults &results)
{
    constexpr Sides<double> ones{1, 1};
    if (results.requiredLength == ones && results.unreducedPeakLoad == ones)
        results = {};
}

template <ReaderOrWriter File> static void readOrWriteResults(File &file, auto &results)
{
    file.line(results.annualGroundLoad);
    auto &[annual, monthly, peak] = results.groundResistance;
    file.line(annual, monthly, peak);
    for (auto *values : {&results.unreducedPeakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                         &results.systemFlowRate, &results.temperaturePenalty, &results.requiredLength,
                         &results.totalPipeLength})
        readOrWritePair(file, *values);
    if constexpr (File::reading)
        clearResultsIfNeverCalculated(results);
}

// Writes or reads the lines with the size of the field. Design files repeat some of them. What the repeated lines say
// is ignored.
template <ReaderOrWriter File> static void readOrWriteFieldSize(File &file, auto &document, bool isDesignFile)
{
    file.line(document.fixedLengthMode);
    for (auto &length : document.fieldArea) {
        file.line(length);
        double repeatedLength = length;
        if (isDesignFile)
            file.line(repeatedLength);
    }
    if constexpr (File::reading) {
        if (document.fixedLengthMode) // the user has typed this size
            document.typedArea = {document.fieldArea[acrossTrenches], document.fieldArea[alongTrench]};
    }
    int repeatedTrenches = document.numberOfTrenches;
    if (isDesignFile)
        file.line(repeatedTrenches);
}

// Writes a line with a value that follows from the inputs in other lines. Skips this line when a file is read, and when
// the inputs are compared with those of the last calculation.
static void writeOrSkipCalculatedLine(ReaderOrWriter auto &file, double value)
{
    skipWhenComparingInputs(file, [&] { file.line(value); });
}

// Writes or reads the lines with the pipes under a slab, the layers of the slab and the air above it. The files of
// trenches have them, too. A defaults file, which has the start values of new designs, lacks some of them.
static void readOrWriteSlab(ReaderOrWriter auto &file, auto &document, bool isDesignFile)
{
    if (isDesignFile)
        lineBetween(file, document.slabPipeLines, 1, 32767);
    file.line(document.slabDepth);
    file.line(document.slabPipeSpacing);
    for (const SlabLayer layer : {slabItself, slabInsulation}) {
        file.line(document.slabLayerThickness[layer]);
        file.line(document.slabLayerConductivity[layer]);
        file.line(document.slabLayerDiffusivity[layer]);
    }
    if (isDesignFile) {
        const SlabGround ground = averageSlabGround(document);
        writeOrSkipCalculatedLine(file, ground.slabSoilConductivity);
        writeOrSkipCalculatedLine(file, ground.slabSoilDiffusivity);
        file.line(document.slabThermalResistance); // calculated, but the user can type another value
    }
    for (auto &temperature : document.airSpaceTemperature)
        file.line(temperature);
    if (isDesignFile)
        writeOrSkipCalculatedLine(file, surfaceWave(document).slabTemperatureOffset);
}

// Writes or reads the lines with the place of the zone file, the results, and the cooling tower and boiler. Only design
// files have them. `file` can also be a checksum of the inputs, which shows whether the results are out of date. It
// skips the lines that say nothing about this.
template <ReaderOrWriter File> static void readOrWriteZoneFileResultsAndTower(File &file, auto &document, auto &results)
{
    auto &unused = document.fileValues; // never used by the program, but saved again as they were read
    readOrWriteZoneFileName(file, document);
    skipWhenComparingInputs(file, [&] { readOrWriteResults(file, results); });
    readOrWritePair(file, unused.reservedSideCount);
    readOrWritePair(file, unused.reservedSideValue);
    readOrWritePair(file, unused.reservedSideResult);
    file.line(document.linkType);
    file.line(document.hybridPercent[cooling]);
    skipWhenComparingInputs(file, [&] { // the other results don't depend on the size of the tower
        readOrWriteTower(file, document.tower, results);
    });
    readOrWritePair(file, document.coolingTowerMotorEfficiency);
    file.since({5, 0}, [&] {
        file.line(document.hybridPercent[heating]);
        skipWhenComparingInputs(file, [&] { file.line(results.boilerCapacity); });
        file.line(document.fluid.freezePoint);
    });
}

// Writes or reads the lines of a design file that follow the project's details. If `isDefaultsFile` is true, writes or
// reads those of a defaults file, which has only some of these lines, in the same order.
template <ReaderOrWriter File>
static void readOrWriteMainLines(File &file, auto &document, auto &results, bool isDefaultsFile)
{
    const bool isDesignFile = !isDefaultsFile;
    auto &unused = document.fileValues;

    LoopTemperatures inUse = document.temperaturesInUse();
    readOrWritePair(file, inUse.inletTemp);
    skipWhenComparingInputs(file, [&] {
        readOrWritePair(file, inUse.outletTemp);
        for (auto *values : {&document.inletLoadAirTemp, &document.inletLoadWaterTemp})
            readOrWritePair(file, *values);
    });
    storeReadTemperatures<File>(document, inUse);
    for (auto *values :
         {&document.pipeDiameter, &unused.minflowRate, &unused.reservedFlowPairA, &unused.reservedFlowPairB})
        readOrWritePair(file, *values);
    if (isDesignFile) {
        for (auto &power : document.extraKW)
            file.line(power);
    }
    readOrWriteFlowAndFluid(file, document);

    readOrWriteGround(file, document);
    readOrWritePipeAndTrench(file, document, isDefaultsFile);
    file.line(document.numberOfYears);
    for (auto *value : {&unused.reservedPipeValueA, &unused.reservedPipeValueB, &unused.reservedPipeValueC,
                        &document.pumpMotorEfficiency})
        file.line(*value);

    if (isDesignFile) {
        skipWhenComparingInputs(file, [&] {
            int zoneNumber = document.zoneNumber(); // only the number of zones; the zones are saved in the zone file
            file.line(zoneNumber);
        });
    }
    file.line(document.activeSeries);
    if (isDesignFile)
        readOrWriteZoneFileResultsAndTower(file, document, results);

    skipWhenComparingInputs(file, [&] {
        file.since({5, 1}, [&] { lineBetween(file, document.soilType, 0, otherSoil); }, [&] {
            if constexpr (File::reading)
                document.soilType = heavyDampSoil;
        });
    });
    readOrWriteDesigner(file, document, isDefaultsFile);
    readOrWriteSolution(file, document.fluid);
    file.since({7, 3}, [&] {
        readOrWriteFieldSize(file, document, isDesignFile);
        readOrWriteSlab(file, document, isDesignFile);
    }, [&] {
        if constexpr (File::reading) {
            if (isDesignFile) { // earlier files don't describe the field
                const double sizedLength = document.trenchLengthFor(results.requiredLength);
                document.fieldArea = {100, sizedLength > 0 ? sizedLength : 400};
                document.fitFieldToTrenches();
                document.setDefaultAirSpaceTemperature();
            }
        }
    });
    file.since({7, 4}, [&] { readOrWriteFluidEntry(file, document.fluid); });
}

// Call this for a slab whose file may also describe trenches. Sets the pipes to a single layer, because the pipes under
// a slab lie side by side.
static void resetToSinglePipeLayer(HorizontalDocument &slab)
{
    slab.trenchConfiguration = singleColumn;
    slab.pipesPerTrench = 1;
    slab.offsetPipes = false;
    slab.requested = {};
}

// Call this when all lines of a slab have been read. The pipes under a slab lie side by side in a single layer, but
// older files can say something else, or lack the thermal resistance.
static void useSingleLayerAndFillMissingResistance(HorizontalDocument &slab, bool isOfEarlierVersion)
{
    resetToSinglePipeLayer(slab);
    // Earlier versions saved 0 if the slab was thinner than its pipe. Until the user changed a layer, they saved the
    // resistance of the pipe alone. In newer files, this value was typed.
    constexpr double ofPipeAlone = 0.153;
    const bool lacksSlab =
        isOfEarlierVersion && quantity::resistance.readsSame(slab.slabThermalResistance, ofPipeAlone);
    if (slab.slabThermalResistance == 0 || lacksSlab)
        slab.slabThermalResistance = calculateEnergySlabThermalResistance(slab);
}

// Earlier versions saved the length of a slinky coil's pipe as if it were the length of its trench. This function then
// stores the length of the trench.
static void correctTrenchLengthOfCoil(HorizontalDocument &document, const HorizontalResults &results)
{
    double &trenchLength = document.fieldArea[alongTrench];
    const double pipeInTrench = document.trenchLengthFor(results.totalPipeLength);
    if (!document.slinky() || !quantity::length.readsSame(trenchLength, pipeInTrench))
        return;
    trenchLength = document.trenchLengthFor(results.requiredLength);
    if (auto &typedLength = document.typedArea[alongTrench]) // returns when Fixed Area is switched on again
        typedLength = trenchLength;
}

// Writes or reads the lines with a slinky coil that a given field has replaced by a straight pipe: the kind of coil and
// the width of its trench. If no coil was replaced, the lines have singleColumn and 0.
template <ReaderOrWriter File> static void readOrWriteReplacedCoil(File &file, auto &document)
{
    const bool isReplaced = document.requested && document.requested->slinky() && !document.slinky();
    TrenchConfiguration coil = isReplaced ? document.requested->trenchConfiguration : singleColumn;
    double width = isReplaced ? document.requested->trenchDimension[trenchWidth] : 0;
    lineBetween(file, coil, 0, lyingCoil);
    file.line(width);
    if constexpr (File::reading) {
        const bool wasReplaced = document.fixedLengthMode && !document.slinky() && coil >= standingCoil;
        if (wasReplaced) {
            document.requestedArrangement().trenchConfiguration = coil;
            document.requestedArrangement().trenchDimension[trenchWidth] = width;
        }
    }
}

// Writes or reads the line that says whether tower and boiler take only peak loads.
static void readOrWritePeakOnly(ReaderOrWriter auto &file, auto &document)
{
    const auto line = [&] { readOrWritePair(file, document.peakOnly); };
    const bool hasTowerOrBoiler = document.hybridPercent != Sides<double>{};
    if (hasTowerOrBoiler)
        line();
    else // no result depends on it
        skipWhenComparingInputs(file, line);
}

// Writes or reads the lines with the field for which the results were calculated.
static void readOrWriteSizedField(ReaderOrWriter auto &file, auto &results)
{
    lineBetween(file, results.trenches, 0, 32767);
    lineBetween(file, results.pipesPerTrench, 0, 32767);
    file.line(results.fieldLength);
}

// Writes or reads the lines that aren't compared to find out whether the results are out of date. The kind of design
// (trenches or slab) never changes, and all others are results, or inputs that the present results don't depend on.
// Files of earlier versions end before these lines or between them.
template <ReaderOrWriter File> static void readOrWriteLinesNotCompared(File &file, auto &document, auto &results)
{
    const bool saysWhetherSlab = file.hasMoreLines(); // always true when a file is written
    if (saysWhetherSlab)
        file.line(document.energySlabMode);
    if (file.hasMoreLines())
        readOrWriteTypedTemperatures(file, document);
    if (file.hasMoreLines())
        readOrWriteReplacedCoil(file, document);
    const bool hasSizedField = file.hasMoreLines();
    if (hasSizedField) {
        readOrWriteSizedField(file, results);
        readOrWriteCapacityAndLoads(file, results);
    }

    if constexpr (File::reading) {
        // If this line is missing, the document stays what the caller has opened it as. But the results in the file may
        // be those of trenches. Therefore a slab then opens with results that are out of date.
        if (!saysWhetherSlab && document.energySlabMode)
            document.calculatedWith = {};
        if (!hasSizedField)
            results.pipesPerTrench = 0; // means: it is unknown for which field the results were calculated
    }
}

// Writes or reads the last lines of a design file, which files of earlier versions lack. When a file is written,
// hasMoreLines() is always true. `file` can also be a checksum of the inputs, which shows whether the results are out
// of date.
template <ReaderOrWriter File> static void readOrWriteLinesOfLaterVersions(File &file, auto &document, auto &results)
{
    if constexpr (File::reading)
        document.peakOnly = {}; // for files that end here
    if (file.hasMoreLines())
        readOrWritePeakOnly(file, document);
    skipWhenComparingInputs(file, [&] { readOrWriteLinesNotCompared(file, document, results); });
    if constexpr (File::reading) {
        const bool isOfEarlierVersion = !results.isFieldKnown();
        // The pipes under a slab lie side by side, but files of earlier versions can have several layers of them.
        if (document.energySlabMode)
            useSingleLayerAndFillMissingResistance(document, isOfEarlierVersion);
        if (isOfEarlierVersion)
            correctTrenchLengthOfCoil(document, results);
    }
}

// The defaults file has one line for the width of the field, and both trenches and slabs read it. New trenches ignore
// the width, because it follows from their number. So trenches save the usual width of a slab there, for the next slab.
static void prepareDefaults(HorizontalDocument &document)
{
    if (!document.energySlabMode && !document.fixedLengthMode)
        document.fieldArea[acrossTrenches] = HorizontalDocument(true).fieldArea[acrossTrenches];
}

static void calculateInputsNotInDefaults(HorizontalDocument &document)
{
    document.tower.coolingRange = document.leastCoolingRange();
    // A slab of an earlier version saved its seasons here, and the number of its pipe lines as that of the pipes in a
    // trench.
    const bool areOfOldSlab = hasDaysOfSlab(document);
    if (document.energySlabMode || areOfOldSlab)
        resetToSinglePipeLayer(document);
    if (areOfOldSlab)
        static_cast<YearlyWave &>(document) = HorizontalDocument();
    document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    updateSlabPipeLines(document);
    if (document.fixedLengthMode)
        CalculateTrenchNumberFromAreaAndSeparation(document);
    else
        document.fitFieldToTrenches();
}

// Copies the inputs that the window hides in Residential mode. The diameters and the resistance of the pipe are copied
// only if both designs have chosen the same pipe. Otherwise they are calculated for the pipe of `document`.
static void copyHiddenInputs(HorizontalDocument &document, const HorizontalDocument &from)
{
    const auto chosen = [](const PipeInputs &pipe) {
        return std::tuple(pipe.pipeTypeIndex, pipe.pipeSizeIndex, pipe.flowRegime);
    };
    if (chosen(document) == chosen(from)) {
        document.pipeDiameter = from.pipeDiameter;
        document.pipeResistance = from.pipeResistance;
    } else {
        document.setCatalogueDiameters();
        document.pipeResistance = calculatePipeResistance(document);
    }
    document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
}

// Files of earlier versions don't say for which field the results were calculated. But each calculation also stored the
// length of a trench in the document. If this length still fits the results, the present field was calculated, and its
// values are added to the results. Otherwise the trenches were changed since, and the values stay unknown. Designs that
// were never calculated also get the present field.
static void restoreSizedFieldIfUnchanged(HorizontalResults &results, const HorizontalDocument &document)
{
    const bool wasCalculated = results.requiredLength != Sides<double>{};
    const double sizedLength = document.trenchLengthFor(results.requiredLength);
    const bool wereCoils = results.totalPipeLength != results.requiredLength; // their pipe is longer than their trench
    const bool isSameField = wereCoils == document.slinky()
                             && quantity::length.readsSame(document.fieldArea[alongTrench], sizedLength);
    if (wasCalculated && !isSameField)
        return;
    results.trenches = document.trenches();
    results.pipesPerTrench = document.pipesPerTrench;
    results.fieldLength = document.fieldArea[acrossTrenches];
}

static void calculateResultsNotInFile(HorizontalResults &results, const HorizontalDocument &document)
{
    results.peakLoad = results.unreducedPeakLoad;
    if (!results.isFieldKnown())
        restoreSizedFieldIfUnchanged(results, document);
    results.heatCoolIndex = document.fixedLengthMode ? cooling : governingSide(results.requiredLength);
}

// These templates of DesignLines.h call the functions above by their names: readOrWriteMainLines,
// readOrWriteLinesOfLaterVersions, prepareDefaults, calculateInputsNotInDefaults, copyHiddenInputs and
// calculateResultsNotInFile.
template void openKVNFile(HorizontalDocument &, const QString &);
template void saveKVNFile(const HorizontalDocument &, const QString &);
template void saveLink(const HorizontalDocument &, const QString &);
template Basis basisOf(const HorizontalDocument &, const LoadsDocument &);
template void readINIFile(HorizontalDocument &, const QString &);
template void saveINIFile(const HorizontalDocument &, const QString &);
template void resetHiddenInputs(HorizontalDocument &);
