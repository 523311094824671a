#include "HorizontalDocument.h"

#include "GroundModel.h"
#include "TrenchRules.h"

#include "core/design/DesignLines.h"

#include <tuple>

static void readOrWriteGround(ReaderOrWriter auto &file, auto &d)
{
    file.line(d.groundTemperature);
    file.line(d.soilConductivity);
    file.line(d.soilDiffusivity);
    file.line(d.airTemperatureSwing);
    readOrWritePair(file, d.extremeTemperatureDay);
}

// Writes or reads the lines that say how the pipes are laid. Defaults files lack the number of trenches.
static void readOrWritePipeAndTrench(ReaderOrWriter auto &file, auto &d, bool defaults)
{
    readOrWritePipeSize(file, d.pipeSizeIndex);
    int pipeArrangement = 2; // 2 means a single pipe; the program has no other arrangement
    file.line(pipeArrangement);
    lineBetween(file, d.pipeTypeIndex, 0, modPipeDiameterList::typeCount - 1);
    lineBetween(file, d.flowRegime, 0, laminarFlow);
    file.line(d.pipeResistance);

    lineBetween(file, d.trenchConfiguration, 0, lyingCoil);
    lineBetween(file, d.pipesPerTrench, 1, 32767);
    if (!defaults)
        lineBetween(file, d.numberOfTrenches, 0, 32767);
    file.line(d.trenchDimension[trenchSeparation], d.trenchDimension[trenchDepth], d.trenchDimension[trenchWidth]);
    file.line(d.offsetPipes);
    readOrWritePair(file, d.pipeSeparation);
    readOrWritePair(file, d.slinkyDimension);
}

static void readOrWriteResults(ReaderOrWriter auto &file, auto &results)
{
    file.line(results.annualGroundLoad);
    auto &[annual, monthly, peak] = results.groundResistance;
    file.line(annual, monthly, peak);
    for (auto *values : {&results.unreducedPeakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                         &results.systemFlowRate, &results.temperaturePenalty, &results.requiredLength,
                         &results.totalPipeLength})
        readOrWritePair(file, *values);
}

// Writes or reads the lines with the size of the field, and with the layers of a slab and the air above it. They are
// also in the files of trenches.
template <ReaderOrWriter File> static void readOrWriteGivenFieldAndSlab(File &file, auto &d, bool defaults)
{
    const bool design = !defaults;
    file.line(d.fixedLengthMode);
    for (auto &length : d.fieldArea) {
        file.line(length);
        double repeated = length; // design files have each length twice, and the second one is ignored
        if (design)
            file.line(repeated);
    }
    if constexpr (File::reading) {
        if (d.fixedLengthMode) // the user has typed this size
            d.typedArea = {d.fieldArea[acrossTrenches], d.fieldArea[alongTrench]};
    }
    if (design) {
        int repeatedTrenches = d.numberOfTrenches; // ignored, too
        file.line(repeatedTrenches);
        lineBetween(file, d.slabPipeLines, 1, 32767);
    }
    file.line(d.slabDepth);
    file.line(d.slabPipeSpacing);
    for (const SlabLayer layer : {slabItself, slabInsulation}) {
        file.line(d.slabLayerThickness[layer]);
        file.line(d.slabLayerConductivity[layer]);
        file.line(d.slabLayerDiffusivity[layer]);
    }
    if (design) {
        // Design files also have some calculated values, which are ignored when a file is read.
        skipWhenComparingInputs(file, [&] {
            SlabGround ground = averageSlabGround(d);
            file.line(ground.slabSoilConductivity);
            file.line(ground.slabSoilDiffusivity);
        });
        file.line(d.slabThermalResistance);
    }
    for (auto &temperature : d.airSpaceTemperature)
        file.line(temperature);
    if (design) {
        skipWhenComparingInputs(file, [&] {
            double offset = surfaceWave(d).slabTemperatureOffset;
            file.line(offset);
        });
    }
}

// Writes or reads the lines with the place of the zone file, the results, and the cooling tower and boiler. Only design
// files have them.
template <ReaderOrWriter File> static void readOrWriteZoneFileResultsAndTower(File &file, auto &d, auto &results)
{
    auto &unused = d.fileValues;
    readOrWriteZoneFileName(file, d);
    skipWhenComparingInputs(file, [&] { readOrWriteResults(file, results); });
    readOrWritePair(file, unused.reservedSideCount);
    readOrWritePair(file, unused.reservedSideValue);
    readOrWritePair(file, unused.reservedSideResult);
    file.line(d.linkType);
    file.line(d.hybridPercent[cooling]);
    skipWhenComparingInputs(file, [&] { // no other result depends on the values of the tower
        readOrWriteTower(file, d.tower, results);
    });
    readOrWritePair(file, d.coolingTowerMotorEfficiency);
    file.since({5, 0}, [&] {
        file.line(d.hybridPercent[heating]);
        skipWhenComparingInputs(file, [&] { file.line(results.boilerCapacity); });
        file.line(d.fluid.freezePoint);
    });
}

// Writes or reads the lines of a design file that follow the project's details. If `defaults` is true, writes or reads
// those of a defaults file, which has only some of these lines, in the same order.
template <ReaderOrWriter File> static void readOrWriteMainLines(File &file, auto &d, auto &results, bool defaults)
{
    const bool design = !defaults;
    auto &unused = d.fileValues;

    LoopTemperatures inUse = d.temperaturesInUse();
    readOrWritePair(file, inUse.inletTemp);
    skipWhenComparingInputs(file, [&] {
        readOrWritePair(file, inUse.outletTemp);
        for (auto *values : {&d.inletLoadAirTemp, &d.inletLoadWaterTemp})
            readOrWritePair(file, *values);
    });
    storeReadTemperatures<File>(d, inUse);
    for (auto *values :
         {&d.pipeDiameter, &unused.minflowRate, &unused.reservedFlowPairA, &unused.reservedFlowPairB})
        readOrWritePair(file, *values);
    if (design) {
        for (auto &power : d.extraKW)
            file.line(power);
    }
    readOrWriteFlowAndFluid(file, d);

    readOrWriteGround(file, d);
    readOrWritePipeAndTrench(file, d, defaults);
    file.line(d.numberOfYears);
    for (auto *value :
         {&unused.reservedPipeValueA, &unused.reservedPipeValueB, &unused.reservedPipeValueC, &d.pumpMotorEfficiency})
        file.line(*value);

    if (design) {
        skipWhenComparingInputs(file, [&] {
            int zoneNumber = d.zoneNumber(); // only the number of zones; the zones are saved in the zone file
            file.line(zoneNumber);
        });
    }
    file.line(d.activeSeries);
    if (design)
        readOrWriteZoneFileResultsAndTower(file, d, results);

    skipWhenComparingInputs(file, [&] {
        file.since({5, 1}, [&] { lineBetween(file, d.soilType, 0, otherSoil); }, [&] {
            if constexpr (File::reading)
                d.soilType = heavyDampSoil;
        });
    });
    readOrWriteDesigner(file, d, defaults);
    readOrWriteSolution(file, d.fluid);
    file.since({7, 3}, [&] { readOrWriteGivenFieldAndSlab(file, d, defaults); }, [&] {
        if constexpr (File::reading) {
            if (design) { // earlier files don't describe the field
                d.fieldArea = {100, 400};
                d.fitFieldToTrenches();
                d.setDefaultAirSpaceTemperature();
            }
        }
    });
    file.since({7, 4}, [&] { readOrWriteFluidEntry(file, d.fluid); });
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

// Call this when all lines of a slab have been read.
static void useSingleLayerAndFillMissingResistance(HorizontalDocument &slab)
{
    resetToSinglePipeLayer(slab);
    // Earlier versions saved 0 if the slab was thinner than its pipe.
    if (slab.slabThermalResistance == 0)
        slab.slabThermalResistance = calculateEnergySlabThermalResistance(slab);
}

// Writes or reads the lines with a slinky coil that a given field has replaced by a straight pipe: the kind of coil and
// the width of its trench. If no coil was replaced, the lines have singleColumn and 0.
template <ReaderOrWriter File> static void readOrWriteReplacedCoil(File &file, auto &d)
{
    const bool isReplaced = d.requested && d.requested->slinky() && !d.slinky();
    TrenchConfiguration coil = isReplaced ? d.requested->trenchConfiguration : singleColumn;
    double width = isReplaced ? d.requested->trenchDimension[trenchWidth] : 0;
    lineBetween(file, coil, 0, lyingCoil);
    file.line(width);
    if constexpr (File::reading) {
        const bool wasReplaced = d.fixedLengthMode && !d.slinky() && coil >= standingCoil;
        if (wasReplaced) {
            d.requestedArrangement().trenchConfiguration = coil;
            d.requestedArrangement().trenchDimension[trenchWidth] = width;
        }
    }
}

// Writes or reads the line that says whether tower and boiler take only peak loads.
static void readOrWritePeakOnly(ReaderOrWriter auto &file, auto &d)
{
    const auto line = [&] { readOrWritePair(file, d.peakOnly); };
    const bool hasTowerOrBoiler = d.hybridPercent != Sides<double>{};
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

// Writes or reads the last lines of a design file. Files of earlier versions end before these lines or between them.
template <ReaderOrWriter File> static void readOrWriteLinesOfLaterVersions(File &file, auto &d, auto &results)
{
    if constexpr (File::reading)
        d.peakOnly = {}; // for files that end here
    if (file.hasMoreLines())
        readOrWritePeakOnly(file, d);
    skipWhenComparingInputs(file, [&] {
        if (file.hasMoreLines()) {
            file.line(d.energySlabMode);
        } else if constexpr (File::reading) {
            // Files that end here don't say whether their results are those of a slab or of trenches. So the results of
            // a slab open as out of date.
            if (d.energySlabMode)
                d.calculatedWith = {};
        }
        if (file.hasMoreLines())
            readOrWriteTypedTemperatures(file, d);
        if (file.hasMoreLines())
            readOrWriteReplacedCoil(file, d);
        if (file.hasMoreLines()) {
            readOrWriteSizedField(file, results);
            readOrWriteCapacityAndLoads(file, results);
        } else if constexpr (File::reading) {
            results.pipesPerTrench = 0; // the field is unknown
        }
    });
    if constexpr (File::reading) {
        if (d.energySlabMode)
            useSingleLayerAndFillMissingResistance(d);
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
    if (document.energySlabMode)
        resetToSinglePipeLayer(document);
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

// Files of earlier versions don't say for which field the results were calculated. If no input has changed since the
// calculation, this is the present field, and its values are added to the results. Otherwise they stay unknown. Designs
// that were never calculated also get the present field.
static void restoreSizedFieldIfUnchanged(HorizontalResults &results, const HorizontalDocument &document)
{
    const QString formulasOfSuchFiles = "formulas 4";
    const bool wasCalculated = results.requiredLength != Sides<double>{};
    if (wasCalculated && document.calculatedWith.inputs != checksumOfInputs(document, formulasOfSuchFiles))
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
