#include "SurfaceWaterDocument.h"

#include "HeaderSoil.h"

#include "core/design/DesignLines.h"

template <ReaderOrWriter File> static void readOrWriteHeaderPipe(File &file, auto &header, double leastLines)
{
    file.line(header.headerLines);
    if constexpr (File::reading) {
        if (header.headerLines < 1)
            header.headerLines = leastLines;
    }
    readOrWritePipeSize(file, header.headerPipeSize, smallestHeaderPipe, largestHeaderPipe);
    file.line(header.headerWaterCoefficient);
    file.line(header.headerSoilCoefficient);
}

// Writes or reads the lines with the number of circuits and with the results for cooling or heating.
template <ReaderOrWriter File> static void readOrWriteCircuitsAndResults(File &file, auto &d, auto &results, int side)
{
    skipWhenComparingInputs(file, [&] {
        for (auto *values : {&results.peakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                             &results.systemFlowRate, &results.totalLength})
            file.line((*values)[side]);
    });
    file.line(d.parallelLoops[side]);
    if constexpr (File::reading)
        d.parallelLoops[side] = std::max(d.parallelLoops[side], 1); // there is always at least one circuit
    skipWhenComparingInputs(file, [&] {
        file.line(results.maxParallelLoops[side]);
        for (auto *values : {&results.approachTemp, &results.loopLoss, &results.headerLoss})
            file.line((*values)[side]);
    });
}

// Writes or reads the lines with the temperatures and the smallest flow for cooling or heating. `soilTemperature` is
// saved only for other programs. It is calculated, so what is read is ignored.
template <ReaderOrWriter File>
static void readOrWriteTemperaturesAndFlow(File &file, auto &d, int side, double soilTemperature)
{
    double outletTemp = d.typedTemperatures().outletTemp[side];
    file.line(d.inletTemp[side]);
    skipWhenComparingInputs(file, [&] {
        file.line(outletTemp);
        file.line(d.inletLoadAirTemp[side]);
        file.line(d.inletLoadWaterTemp[side]);
    });
    if constexpr (File::reading)
        d.warming[side] = outletTemp - d.inletTemp[side];
    file.line(d.minflowRate[side]);
    file.line(d.extremeTemperatureDay[side]);
    file.line(soilTemperature);
    file.line(d.loopWaterTemperature[side]);
}

static void readOrWriteHeaderTemperaturesLossesAndLengths(ReaderOrWriter auto &file, auto &header)
{
    file.line(header.headerWaterTemperature[cooling]);
    file.line(header.headerHeadLoss[cooling]);
    file.line(header.headerLength[inWater]);
    file.line(header.headerWaterTemperature[heating]);
    file.line(header.headerHeadLoss[heating]);
    file.line(header.headerLength[inSoil]);
}

// Writes or reads the lines of a design file that follow the project's details. If `defaults` is true, writes or reads
// those of a defaults file, which has only some of these lines. There, pumpMotorEfficiency comes earlier.
template <ReaderOrWriter File> static void readOrWriteMainLines(File &file, auto &d, auto &results, bool defaults)
{
    const bool design = !defaults;
    const Sides<double> soilTemperature = correctedGroundTemperature(d);
    double diffusivity = soilDiffusivity(d); // saved only for other programs; what is read is ignored

    readOrWriteTemperaturesAndFlow(file, d, cooling, soilTemperature[cooling]);
    if (design) {
        file.line(d.loopHeadLoss[cooling]);
        readOrWriteHeaderPipe(file, d.headers[primaryHeader], 1);
    }
    readOrWriteTemperaturesAndFlow(file, d, heating, soilTemperature[heating]);
    if (design) {
        file.line(d.loopHeadLoss[heating]);
        readOrWriteHeaderPipe(file, d.headers[branchHeader], 0);
        for (const auto power : {circulationPumps, circulationPumpsShaft, additionalPower})
            file.line(d.extraKW[power]);
        for (auto &header : d.headers)
            readOrWriteHeaderTemperaturesLossesAndLengths(file, header);
    }
    readOrWriteFlowAndFluid(file, d);
    for (auto *value : {&d.groundTemperature, &d.headerDepth, &d.airTemperatureSwing})
        file.line(*value);
    lineBetween(file, d.soilType, 0, wetSoil);
    file.line(diffusivity);
    lineBetween(file, d.loopStyle, 0, slinkyCircuits);
    readOrWritePipeSize(file, d.loopPipeSize, smallestLoopPipe, largestLoopPipe);
    file.line(d.loopPipeOuterDiameter);
    file.line(d.extraEqvLength);
    if (defaults)
        file.line(d.pumpMotorEfficiency);
    skipWhenComparingInputs(file, [&] { // no result depends on these values
        file.line(d.surfaceArea);
        file.line(d.loopPipeDepth);
        lineBetween(file, d.surfaceWaterType, 0, WaterType::River);
    });
    if (design)
        file.line(d.pumpMotorEfficiency);

    file.line(d.activeSeries);
    if (design) {
        readOrWriteZoneFileName(file, d);
        skipWhenComparingInputs(file, [&] {
            int zoneNumber = d.zoneNumber(); // only the number of zones; the zones are saved in the zone file
            file.line(zoneNumber);
        });
        file.line(d.reservedFileValue);
        for (int side : {cooling, heating})
            readOrWriteCircuitsAndResults(file, d, results, side);
        file.since({2, 0}, [&] { file.line(d.linkType); });
        file.since({5, 1}, [&] { file.line(d.fluid.freezePoint); });
    }
    readOrWriteDesigner(file, d, defaults);
    readOrWriteSolution(file, d.fluid);
    file.since({7, 4}, [&] { readOrWriteFluidEntry(file, d.fluid); });
}

// Copies the inputs that the window hides in Residential mode. The temperature of the water around the headers is also
// hidden. It becomes the same as around the circuits.
static void copyHiddenInputs(SurfaceWaterDocument &document, const SurfaceWaterDocument &from)
{
    document.airTemperatureSwing = from.airTemperatureSwing;
    document.extremeTemperatureDay = from.extremeTemperatureDay;
    document.soilType = from.soilType;
    document.headerDepth = from.headerDepth;
    for (HeaderInputs &header : document.headers)
        header.headerWaterTemperature = document.loopWaterTemperature;
}

template <ReaderOrWriter File> static void readOrWriteLinesOfLaterVersions(File &file, auto &, auto &results)
{
    skipWhenComparingInputs(file, [&] {
        if (file.hasMoreLines())
            readOrWriteCapacityAndLoads(file, results);
    });
}

static void calculateResultsNotInFile(SurfaceWaterResults &results, const SurfaceWaterDocument &)
{
    results.unreducedPeakLoad = results.peakLoad;
    results.heatCoolIndex = governingSide(results.totalLength);
}

// These templates of DesignLines.h call the functions above by their names: readOrWriteMainLines,
// readOrWriteLinesOfLaterVersions, copyHiddenInputs and calculateResultsNotInFile.
template void openKVNFile(SurfaceWaterDocument &, const QString &);
template void saveKVNFile(const SurfaceWaterDocument &, const QString &);
template void saveLink(const SurfaceWaterDocument &, const QString &);
template Basis basisOf(const SurfaceWaterDocument &, const LoadsDocument &);
template void readINIFile(SurfaceWaterDocument &, const QString &);
template void saveINIFile(const SurfaceWaterDocument &, const QString &);
template void resetHiddenInputs(SurfaceWaterDocument &);
