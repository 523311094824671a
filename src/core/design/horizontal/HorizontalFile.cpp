#include "HorizontalDocument.h"

#include "GroundModel.h"
#include "TrenchRules.h"

#include "core/design/DesignLines.h"

#include <tuple>

// The lines of a design after its head. The defaults file holds some of them, in the same order.
template <class File> static void body(File &file, auto &d, auto &results, bool defaults)
{
    const bool design = !defaults;
    auto &unused = d.fileValues;

    LoopTemperatures counting{d.ratedAt(), d.leavesAt()};
    pairLine(file, counting.inletTemp);
    besideInputs(file, [&] {
        pairLine(file, counting.outletTemp);
        for (auto *values : {&d.inletLoadAirTemp, &d.inletLoadWaterTemp})
            pairLine(file, *values);
    });
    readTemperatures<File>(d, counting);
    for (auto *values :
         {&d.pipeDiameter, &unused.minflowRate, &unused.reservedFlowPairA, &unused.reservedFlowPairB})
        pairLine(file, *values);
    if (design) {
        for (auto &power : d.extraKW)
            file.line(power);
    }
    flowAndFluid(file, d);

    file.line(d.groundTemperature);
    file.line(d.soilConductivity);
    file.line(d.soilDiffusivity);
    file.line(d.airTemperatureSwing);
    pairLine(file, d.extremeTemperatureDay);

    pipeSize(file, d.pipeSizeIndex);
    int pipeArrangement = 2; // a single pipe; no other was ever laid in trenches
    file.line(pipeArrangement);
    place(file, d.pipeTypeIndex, modPipeDiameterList::typeCount - 1);
    place(file, d.flowRegime, laminarFlow);
    file.line(d.pipeResistance);

    place(file, d.trenchConfiguration, lyingCoil);
    place(file, d.pipesPerTrench, 32767, 1);
    if (design)
        place(file, d.numberOfTrenches, 32767);
    file.line(d.trenchDimension[trenchSeparation], d.trenchDimension[trenchDepth], d.trenchDimension[trenchWidth]);
    file.line(d.offsetPipes);
    pairLine(file, d.pipeSeparation);
    pairLine(file, d.slinkyDimension);
    file.line(d.numberOfYears);
    for (auto *value :
         {&unused.reservedPipeValueA, &unused.reservedPipeValueB, &unused.reservedPipeValueC, &d.pumpMotorEfficiency})
        file.line(*value);

    if (design) {
        besideInputs(file, [&] {
            int zoneNumber = d.zoneNumber(); // the zones themselves have their own file
            file.line(zoneNumber);
        });
    }
    file.line(d.activeSeries);
    if (design) {
        zoneFile(file, d);
        besideInputs(file, [&] {
            file.line(results.annualGroundLoad);
            auto &[annual, monthly, peak] = results.groundResistance;
            file.line(annual, monthly, peak);
            for (auto *values : {&results.unreducedPeakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                                 &results.systemFlowRate, &results.temperaturePenalty, &results.requiredLength,
                                 &results.totalPipeLength})
                pairLine(file, *values);
        });
        pairLine(file, unused.reservedSideCount);
        pairLine(file, unused.reservedSideValue);
        pairLine(file, unused.reservedSideResult);
        file.line(d.linkType);
        file.line(d.hybridPercent[cooling]);
        besideInputs(file, [&] { // the cooling range too: the tower's figures follow it at once
            towerLines(file, d.tower, results);
        });
        pairLine(file, d.coolingTowerMotorEfficiency);
        file.since({5, 0}, [&] {
            file.line(d.hybridPercent[heating]);
            besideInputs(file, [&] { file.line(results.boilerCapacity); });
            file.line(d.fluid.freezePoint);
        });
    }

    besideInputs(file, [&] {
        file.since({5, 1}, [&] { place(file, d.soilType, otherSoil); }, [&] {
            if constexpr (File::reading)
                d.soilType = heavyDampSoil;
        });
    });
    designerDetails(file, d, defaults);
    solutionBasis(file, d.fluid);
    file.since({7, 3}, [&] {
        file.line(d.fixedLengthMode);
        for (auto &length : d.fieldArea) {
            file.line(length);
            double copy = length;
            if (design)
                file.line(copy);
        }
        if constexpr (File::reading) {
            if (d.fixedLengthMode)
                d.typedArea = {d.fieldArea[acrossTrenches], d.fieldArea[alongTrench]};
        }
        if (design) {
            int fixedAreaTrenchCount = d.numberOfTrenches;
            file.line(fixedAreaTrenchCount);
            place(file, d.slabPipeLines, 32767, 1);
        }
        file.line(d.slabDepth);
        file.line(d.slabPipeSpacing);
        for (const SlabLayer layer : {slabItself, slabInsulation}) {
            file.line(d.slabLayerThickness[layer]);
            file.line(d.slabLayerConductivity[layer]);
            file.line(d.slabLayerDiffusivity[layer]);
        }
        if (design) {
            besideInputs(file, [&] {
                SlabGround ground = slabGround(d);
                file.line(ground.slabSoilConductivity);
                file.line(ground.slabSoilDiffusivity);
            });
            file.line(d.slabThermalResistance);
        }
        for (auto &temperature : d.airSpaceTemperature)
            file.line(temperature);
        if (design) {
            besideInputs(file, [&] {
                double offset = surfaceWave(d).slabTemperatureOffset;
                file.line(offset);
            });
        }
    }, [&] {
        if constexpr (File::reading) {
            if (design) {
                d.fieldArea = {100, 400};
                d.spanTrenches();
                d.setAirSpaceTemperature();
            }
        }
    });
    file.since({7, 4}, [&] { entryMode(file, d.fluid); });
}

// The pipes under a slab lie side by side, whatever trenches its file describes.
static void leaveTrenches(HorizontalDocument &slab)
{
    slab.trenchConfiguration = singleColumn;
    slab.pipesPerTrench = 1;
    slab.offsetPipes = false;
    slab.asked = {};
}

// The coil in whose place a given field has a straight pipe, with the width of its trench. A single column says that
// there is none.
template <class File> static void coilLines(File &file, auto &d)
{
    const bool setAside = d.asked && d.asked->slinky() && !d.slinky();
    TrenchConfiguration coil = setAside ? d.asked->trenchConfiguration : singleColumn;
    double width = setAside ? d.asked->trenchDimension[trenchWidth] : 0;
    place(file, coil, lyingCoil);
    file.line(width);
    if constexpr (File::reading) {
        if (d.fixedLengthMode && !d.slinky() && coil >= standingCoil) {
            d.ask().trenchConfiguration = coil;
            d.ask().trenchDimension[trenchWidth] = width;
        }
    }
}

// Whether tower and boiler take the peaks alone, whether it is a slab, the temperatures and the coil that return after
// a given field, and the field that was sized with its heat pumps. Older files end before any of them.
template <class File> static void laterLines(File &file, auto &d, auto &results)
{
    if constexpr (File::reading)
        d.peakOnly = {};
    const auto peaks = [&] { pairLine(file, d.peakOnly); };
    if (!file.atEnd()) {
        if (d.hybridPercent == Sides<double>{}) // without a share they change nothing
            besideInputs(file, peaks);
        else
            peaks();
    }
    besideInputs(file, [&] {
        if (!file.atEnd()) {
            file.line(d.energySlabMode);
        } else if constexpr (File::reading) {
            if (d.energySlabMode)
                d.calculatedWith = {}; // maybe for trenches
        }
        if (!file.atEnd()) {
            pairLine(file, d.inletTemp);
            pairLine(file, d.outletTemp);
        }
        if (!file.atEnd())
            coilLines(file, d);
        if (!file.atEnd()) {
            place(file, results.trenches, 32767);
            place(file, results.pipesPerTrench, 32767);
            file.line(results.fieldLength);
            heatPumpLines(file, results);
        } else if constexpr (File::reading) {
            results.pipesPerTrench = 0;
        }
    });
    if constexpr (File::reading) {
        if (d.energySlabMode) {
            leaveTrenches(d);
            if (d.slabThermalResistance == 0) // earlier versions gave that to a slab thinner than its pipe
                d.slabThermalResistance = calculateEnergySlabThermalResistance(d);
        }
    }
}

// A new slab begins with them too, and has no trenches that its field would reach over.
static void prepareDefaults(HorizontalDocument &document)
{
    if (!document.energySlabMode && !document.fixedLengthMode)
        document.fieldArea[acrossTrenches] = HorizontalDocument(true).fieldArea[acrossTrenches];
}

static void completeDefaults(HorizontalDocument &document)
{
    document.tower.coolingRange = document.outletTemp[cooling] - document.inletTemp[cooling];
    if (document.energySlabMode)
        leaveTrenches(document);
    document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    updateSlabPipeLines(document);
    if (document.fixedLengthMode)
        CalculateTrenchNumberFromAreaAndSeparation(document);
    else
        document.spanTrenches();
}

// The numbers of a pipe are those of the one that is chosen.
static void takeHidden(HorizontalDocument &document, const HorizontalDocument &from)
{
    const auto chosen = [](const PipeInputs &pipe) {
        return std::tuple(pipe.pipeTypeIndex, pipe.pipeSizeIndex, pipe.flowRegime);
    };
    if (chosen(document) == chosen(from)) {
        static_cast<PipeInputs &>(document) = from;
    } else {
        document.takeCatalogueDiameters();
        document.pipeResistance = calculatePipeResistance(document);
    }
    document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    document.numberOfYears = from.numberOfYears;
}

// Of a file without the field that was sized. It is the present one, unless that was changed since.
static void restoreSizedField(HorizontalResults &results, const HorizontalDocument &document)
{
    const QString formulasOfSuchFiles = "formulas 4";
    if (results.requiredLength != Sides<double>{}
        && document.calculatedWith.inputs != sumOfInputs(document, formulasOfSuchFiles))
        return;
    results.trenches = document.trenches();
    results.pipesPerTrench = document.pipesPerTrench;
    results.fieldLength = document.fieldArea[acrossTrenches];
}

static void complete(HorizontalResults &results, const HorizontalDocument &document)
{
    results.peakLoad = results.unreducedPeakLoad;
    if (results.pipesPerTrench == 0)
        restoreSizedField(results, document);
    results.heatCoolIndex = document.fixedLengthMode ? cooling : longerSide(results.requiredLength);
}

template void openKVNFile(HorizontalDocument &, const QString &);
template void saveKVNFile(const HorizontalDocument &, const QString &);
template void saveLink(const HorizontalDocument &, const QString &);
template Basis basisOf(const HorizontalDocument &, const LoadsDocument &);
template void readINIFile(HorizontalDocument &, const QString &);
template void saveINIFile(const HorizontalDocument &, const QString &);
template void beginResidential(HorizontalDocument &);
