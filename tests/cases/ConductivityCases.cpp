/*
 * Runs a conductivity case: it fills a document from the input, reads the logger file, analyses
 * the test and writes the results. The document takes the test before the analysis and holds the
 * results afterwards. Messages from reading the file and from the analysis end up in one list, in
 * this order.
 */
#include "Cases.h"
#include "Json.h"

#include "core/conductivity/DataQuality.h"
#include "core/conductivity/HourlyPoints.h"
#include "core/conductivity/LineSource.h"
#include "core/conductivity/LoggerFile.h"
#include "core/conductivity/TestQuantities.h"

#include <span>

// An hour without a fitted value gets null for "fit".
static QJsonValue write(const HourlyPoint &point)
{
    return QJsonObject{{"hour", point.hour}, {"rise", point.rise}, {"power", point.power}, {"flow", point.flow},
                       {"fit", point.fit ? *point.fit : QJsonValue()}};
}

// Sets only the inputs. The test itself is added later by runConductivityCase.
static ConductivityDocument documentOf(const Case &example)
{
    const QJsonValue in = example.in;
    ConductivityDocument document;
    read(in, "groundTemp", document.groundTemp);
    read(in, "GTAutoEntryCheck", document.estimatesGroundTemp);
    read(in, "boreholeLength", document.boreholeLength);
    read(in, "boreholeDiameter", document.boreholeDiameter);
    read(in, "thermalDiffusivity", document.thermalDiffusivity);
    read(in, "FLAutoEntryCheck", document.estimatesDiffusivity);
    read(in, "specificHeat", document.specificHeat);
    read(in, "dryDensity", document.dryDensity);
    read(in, "moisture", document.moisture);
    read(in, "intervalTime", document.intervalTime);
    read(in, "fitFlowRate", document.fitFlowRate);
    read(in, "fitPressureDrop", document.fitPressureDrop);
    // The case lists the thresholds by verdict, while the document keeps them by row and column. A
    // threshold that the case lacks keeps the value it has in a new document.
    for (const QualityCheck &check : qualityChecks) {
        double &threshold = document.qualityThreshold[check.row][check.column];
        threshold = in["thresholds"][qsizetype(check.verdict)].toDouble(threshold);
    }
    // The selected model is read only along with a model file, whose path is relative to the
    // folder of the case. Without a file, the document keeps its initial choice.
    if (in["modelFile"].isString()) {
        document.setTestUnits(ReadModelCoefficients(example.folder.filePath(in["modelFile"].toString())).units);
        read(in, "selectedModel", document.selectedModel);
    }
    // Comes last, when the flow rates and pressure drops for the fit have been read into the
    // document.
    if (document.selectedModel == ownTestUnit)
        document.fitOwnTestUnit();
    return document;
}

// The case files expect rounded hours and not the exact bounds that the document holds.
static std::array<double, 2> shownHours(const ConductivityDocument &document)
{
    const auto [start, end] = document.intervalTime;
    return {testQuantity::hours.rounded(start, Units::English), testQuantity::hours.rounded(end, Units::English)};
}

QJsonObject runConductivityCase(const Case &example)
{
    ConductivityDocument document = documentOf(example);
    auto [test, messages] = readLoggerFile(example.folder.filePath(example.in["file"].toString()));
    // A refused file is a result too, so a case can expect the refusal and its messages. Nothing
    // is analysed then.
    if (!test)
        return {{"refused", true}, {"messages", write(messages)}};
    // The test has to be in the document before the analysis, which gets no other input.
    document.replaceTestAndResetAnalysis(*test);
    std::ranges::copy(analyseTest(document), std::back_inserter(messages));

    const TestResults &results = document.results;
    const std::vector<HourlyPoint> graph = hourlyPoints(document);
    // The ground temperature appears twice: as estimated from the test, and as the document holds
    // it after the analysis. endMarker is the index of the last row, counted from 0. qualityPassed
    // is cut to as many entries as there are checks.
    return {{"refused", false},
            {"messages", write(messages)},
            {"endMarker", write(test->rows.size() - 1)},
            {"estimatedGroundTemp", test->estimatedGroundTemp},
            {"groundTemp", document.groundTemp},
            {"intervalTime", write(shownHours(document))},
            {"intervalRows", write(std::array{results.intervalRows.first, results.intervalRows.last})},
            {"slope", results.slope},
            {"intercept", results.intercept},
            {"averagePower", results.averagePower},
            {"averageHeatFlux", results.averageHeatFlux},
            {"averageFlowRate", results.averageFlowRate},
            {"thermalConductivity", results.thermalConductivity},
            {"thermalDiffusivity", document.thermalDiffusivity},
            {"boreholeResistance", results.boreholeResistance},
            {"qualityPassed", write(std::span(results.qualityPassed).first(qualityChecks.size()))},
            {"numberOfTimeSteps", write(graph.size() + 1)}, // with the row of column titles
            {"graph", write(graph)}};
}
