#include "SurfaceWaterDocument.h"

#include "HeaderSoil.h"

#include "core/design/DesignLines.h"

template <ReaderOrWriter File> static void headerPipeLines(File &file, auto &header, double leastLines)
{
    file.line(header.headerLines);
    if constexpr (File::reading) {
        if (header.headerLines < 1)
            header.headerLines = leastLines;
    }
    pipeSizeLine(file, header.headerPipeSize, smallestHeaderPipe, largestHeaderPipe);
    file.line(header.headerWaterCoefficient);
    file.line(header.headerSoilCoefficient);
}

// Writes or reads the lines with the number of circuits and with the results for cooling or heating.
template <ReaderOrWriter File> static void circuitsAndResultLines(File &file, auto &d, auto &results, int side)
{
    excludedFromDigest(file, [&] {
        for (auto *values : {&results.peakLoad, &results.peakDemand, &results.pumpCOP, &results.systemCOP,
                             &results.systemFlowRate, &results.totalLength})
            file.line((*values)[side]);
    });
    file.line(d.parallelLoops[side]);
    if constexpr (File::reading)
        d.parallelLoops[side] = std::max(d.parallelLoops[side], 1);
    excludedFromDigest(file, [&] {
        file.line(results.maxParallelLoops[side]);
        for (auto *values : {&results.approachTemp, &results.loopLoss, &results.headerLoss})
            file.line((*values)[side]);
    });
}

// Writes or reads the lines of a design file that follow the project's details. If `defaults` is true, writes or reads
// those of a defaults file, which has only some of these lines. There, pumpMotorEfficiency comes earlier.
template <ReaderOrWriter File> static void body(File &file, auto &d, auto &results, bool defaults)
{
    const bool design = !defaults;

    // These values are saved only for other programs. They are calculated, so what is read into them is ignored.
    Sides<double> soilTemperature = correctedGroundTemperature(d);
    double diffusivity = soilDiffusivity(d);

    LoopTemperatures loop = d.typedTemperatures();
    // The file first has the lines for cooling and for the primary header, and then the lines for heating and for the
    // branches. So `i` is the index of a side, but for `headers` that of a header.
    for (size_t i : {0, 1}) {
        file.line(d.inletTemp[i]);
        excludedFromDigest(file, [&] {
            file.line(loop.outletTemp[i]);
            for (auto *values : {&d.inletLoadAirTemp, &d.inletLoadWaterTemp})
                file.line((*values)[i]);
        });
        if constexpr (File::reading)
            d.warming[i] = loop.outletTemp[i] - d.inletTemp[i];
        file.line(d.minflowRate[i]);
        file.line(d.extremeTemperatureDay[i]);
        file.line(soilTemperature[i]);
        file.line(d.loopWaterTemperature[i]);
        if (design) {
            auto &header = d.headers[i];
            file.line(d.loopHeadLoss[i]);
            headerPipeLines(file, header, i == primaryHeader ? 1 : 0);
        }
    }
    if (design) {
        for (const auto power : {circulationPumps, circulationPumpsShaft, additionalPower})
            file.line(d.extraKW[power]);
        for (auto &header : d.headers) {
            // Here `i` stands for cooling or heating, and in the last line for the length in water or in soil.
            for (size_t i : {0, 1}) {
                file.line(header.headerWaterTemperature[i]);
                file.line(header.headerHeadLoss[i]);
                file.line(header.headerLength[i]);
            }
        }
    }
    flowAndFluid(file, d);
    for (auto *value : {&d.groundTemperature, &d.headerDepth, &d.airTemperatureSwing})
        file.line(*value);
    lineBetween(file, d.soilType, 0, wetSoil);
    file.line(diffusivity);
    lineBetween(file, d.loopStyle, 0, slinkyCircuits);
    pipeSizeLine(file, d.loopPipeSize, smallestLoopPipe, largestLoopPipe);
    file.line(d.loopPipeOuterDiameter);
    file.line(d.extraEqvLength);
    if (defaults)
        file.line(d.pumpMotorEfficiency);
    excludedFromDigest(file, [&] { // no result depends on these values
        file.line(d.surfaceArea);
        file.line(d.loopPipeDepth);
        lineBetween(file, d.surfaceWaterType, 0, WaterType::River);
    });
    if (design)
        file.line(d.pumpMotorEfficiency);

    file.line(d.activeSeries);
    if (design) {
        zoneFileLines(file, d);
        excludedFromDigest(file, [&] {
            int zoneNumber = d.zoneNumber(); // only the number of zones; the zones are saved in the zone file
            file.line(zoneNumber);
        });
        file.line(d.reservedFileValue);
        for (int side : {cooling, heating})
            circuitsAndResultLines(file, d, results, side);
        file.since({2, 0}, [&] { file.line(d.linkType); });
        file.since({5, 1}, [&] { file.line(d.fluid.freezePoint); });
    }
    designerLines(file, d, defaults);
    solutionLines(file, d.fluid);
    file.since({7, 4}, [&] { fluidEntryLine(file, d.fluid); });
}

// Copies the inputs that the window hides in Residential mode. The temperature of the water around the headers is also
// hidden. It becomes the same as around the circuits.
static void copyHiddenInputs(SurfaceWaterDocument &document, const SurfaceWaterDocument &from)
{
    YearlyWave &wave = document;
    wave = from;
    document.soilType = from.soilType;
    document.headerDepth = from.headerDepth;
    for (HeaderInputs &header : document.headers)
        header.headerWaterTemperature = document.loopWaterTemperature;
}

template <ReaderOrWriter File> static void laterLines(File &file, auto &, auto &results)
{
    excludedFromDigest(file, [&] {
        if (file.hasMoreLines())
            heatPumpLines(file, results);
    });
}

static void calculateResultsNotInFile(SurfaceWaterResults &results, const SurfaceWaterDocument &)
{
    results.unreducedPeakLoad = results.peakLoad;
    results.heatCoolIndex = governingSide(results.totalLength);
}

// These templates of DesignLines.h call the functions above by their names: body, laterLines, copyHiddenInputs and
// calculateResultsNotInFile.
template void openKVNFile(SurfaceWaterDocument &, const QString &);
template void saveKVNFile(const SurfaceWaterDocument &, const QString &);
template void saveLink(const SurfaceWaterDocument &, const QString &);
template Basis basisOf(const SurfaceWaterDocument &, const LoadsDocument &);
template void readINIFile(SurfaceWaterDocument &, const QString &);
template void saveINIFile(const SurfaceWaterDocument &, const QString &);
template void resetHiddenInputs(SurfaceWaterDocument &);
