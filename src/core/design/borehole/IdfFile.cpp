#include "IdfFile.h"

#include "BoreholeResistance.h"
#include "BoreholeRows.h"
#include "BoreholeRun.h"

#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"

QByteArray encodeIdf(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    const SavedResults shown = currentResults(document);
    const double boreLength = shown.savedBoreLength[results.heatCoolIndex];
    const modGFunction::GFunctionTable table
        = CalculateGFunction(fieldOf(document), boreLength, document.boreholeDiameter() / 12);
    constexpr double metresPerInch = 0.0254, gpm = 0.0000630902; // m³/s
    // The gap between the pipes as a share of the room that they leave free in the hole, indexed by PipePlacement.
    constexpr double gapShare[] = {3 / 8.0, 5 / 8.0, 1};

    const auto conductivityOf = [](double english) { // W/(m·K)
        return quantity::conductivity.shown(english, Units::Metric);
    };
    const double flow = std::max(shown.savedFlowRate[cooling], shown.savedFlowRate[heating]) * gpm;
    const double length = quantity::length.shown(boreLength, Units::Metric);
    const double radius = document.boreholeDiameter() / 2 * metresPerInch;
    const double conductivity = conductivityOf(document.soilConductivity);
    const auto [outer, inner] = document.pipeDiameter;
    std::vector<double> values{
        flow,                               // largest flow
        double(document.numberOfBoreholes),
        length,                             // of a bore
        radius,                             // of a bore
        conductivity,                       // of the ground
        conductivity / squareMetresPerSecond(document.soilDiffusivity), // heat capacity, J/(m³·K)
        quantity::temperature.shown(document.groundTemperature, Units::Metric),
        flow,                               // design flow
        conductivityOf(groutConductivityInUse(document)),
        conductivityOf(modPipeDiameterList::GetPipeConductivity(document.pipeTypeIndex)),
        outer * metresPerInch,
        gapShare[document.pipePlacement] * (holeDiameter(document) - 2 * outer) * metresPerInch,
        (outer - inner) / 2 * metresPerInch, // thickness of the pipe
        document.numberOfYears,
        radius / length,                    // the ratio for which the g-function was calculated
        double(table.rows.size())};
    for (const auto &row : table.rows) {
        values.push_back(row.logTime);
        values.push_back(std::max(row.g, 0.0)); // the first values can be negative for wide bores
    }

    const double resistance = quantity::resistance.shown(document.boreholeResistance, Units::Metric);
    QStringList lines{"GroundHeatExchanger:Vertical,",
                      "Borehole Field, ! for EnergyPlus 7.0 to 8.2; a double or triple U-tube counts as a single one",
                      "! The design counts with a borehole resistance of " + QString::number(resistance, 'g', 4)
                          + " m-K/W; this object has no place for it",
                      "GHE Inlet Node,", "GHE Outlet Node,"};
    for (const double value : values)
        lines.append(formatForFileOrThrow(value) + ',');
    lines.last().back() = ';';
    return encodeLines(lines);
}
