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
template <ReaderOrWriter File>
static void readOrWriteCircuitsAndResults(File &file, auto &document, auto &results, int side)
{
    skipWhenComparingInputs(file, [&] {
        for (auto *values : {&results.peakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                             &results.systemFlowRate, &results.totalLength})
            file.line((*values)[side]);
    });
    file.line(document.parallelLoops[side]);
    if constexpr (File::reading)
        document.parallelLoops[side] = std::max(document.parallelLoops[side], 1); // there is at least one circuit
    skipWhenComparingInputs(file, [&] {
        file.line(results.maxParallelLoops[side]);
        for (auto *values : {&results.approachTemp, &results.loopLoss, &results.headerLoss})
            file.line((*values)[side]);
    });
}

// Writes or reads the lines with the temperatures and the smallest flow for cooling or heating. `soilTemperature` is
// saved only for other programs. It is calculated, so what is read is ignored.
template <ReaderOrWriter File>
static void readOrWriteTemperaturesAndFlow(File &file, auto &document, int side, double soilTemperature)
{
    double outletTemp = document.typedTemperatures().outletTemp[side];
    file.line(document.inletTemp[side]);
    skipWhenComparingInputs(file, [&] {
        file.line(outletTemp);
        file.line(document.inletLoadAirTemp[side]);
        file.line(document.inletLoadWaterTemp[side]);
    });
    if constexpr (File::reading)
        document.warming[side] = outletTemp - document.inletTemp[side];
    file.line(document.minflowRate[side]);
    file.line(document.extremeTemperatureDay[side]);
    file.line(soilTemperature);
    file.line(document.loopWaterTemperature[side]);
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

// Writes or reads the lines of a design file that follow the project's details. If `isDefaultsFile` is true, writes or
// reads those of a defaults file, which has only some of these lines. There, pumpMotorEfficiency comes earlier.
template <ReaderOrWriter File>
static void readOrWriteMainLines(File &file, auto &document, auto &results, bool isDefaultsFile)
{
    const bool isDesignFile = !isDefaultsFile;
    const Sides<double> soilTemperature = correctedGroundTemperature(document);
    double diffusivity = soilDiffusivity(document); // saved only for other programs; what is read is ignored

    readOrWriteTemperaturesAndFlow(file, document, cooling, soilTemperature[cooling]);
    if (isDesignFile) {
        file.line(document.loopHeadLoss[cooling]);
        readOrWriteHeaderPipe(file, document.headers[primaryHeader], 1);
    }
    readOrWriteTemperaturesAndFlow(file, document, heating, soilTemperature[heating]);
    if (isDesignFile) {
        file.line(document.loopHeadLoss[heating]);
        readOrWriteHeaderPipe(file, document.headers[branchHeader], 0);
        for (const auto power : {circulationPumps, circulationPumpsShaft, additionalPower})
            file.line(document.extraKW[power]);
        for (auto &header : document.headers)
            readOrWriteHeaderTemperaturesLossesAndLengths(file, header);
    }
    readOrWriteFlowAndFluid(file, document);
    for (auto *value : {&document.groundTemperature, &document.headerDepth, &document.airTemperatureSwing})
        file.line(*value);
    lineBetween(file, document.soilType, 0, wetSoil);
    file.line(diffusivity);
    lineBetween(file, document.loopStyle, 0, slinkyCircuits);
    readOrWritePipeSize(file, document.loopPipeSize, smallestLoopPipe, largestLoopPipe);
    file.line(document.loopPipeOuterDiameter);
    file.line(document.extraEqvLength);
    if (isDefaultsFile)
        file.line(document.pumpMotorEfficiency);
    skipWhenComparingInputs(file, [&] { // no result depends on these values
        file.line(document.surfaceArea);
        file.line(document.loopPipeDepth);
        lineBetween(file, document.surfaceWaterType, 0, WaterType::River);
    });
    if (isDesignFile)
        file.line(document.pumpMotorEfficiency);

    file.line(document.activeSeries);
    if (isDesignFile) {
        readOrWriteZoneFileName(file, document);
        skipWhenComparingInputs(file, [&] {
            int zoneNumber = document.zoneNumber(); // only the number of zones; the zones are saved in the zone file
            file.line(zoneNumber);
        });
        file.line(document.reservedFileValue);
        for (int side : {cooling, heating})
            readOrWriteCircuitsAndResults(file, document, results, side);
        file.since({2, 0}, [&] { file.line(document.linkType); });
        file.since({5, 1}, [&] { file.line(document.fluid.freezePoint); });
    }
    readOrWriteDesigner(file, document, isDefaultsFile);
    readOrWriteSolution(file, document.fluid);
    file.since({7, 4}, [&] { readOrWriteFluidEntry(file, document.fluid); });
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
