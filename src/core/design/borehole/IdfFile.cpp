#include "IdfFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"

bool IDFout(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    if (results.gFunctionBoreLength == 0)
        return false;
    constexpr double metresPerInch = 0.0254, gpm = 0.0000630902; // m³/s
    constexpr double gapShare[] = {3 / 8.0, 5 / 8.0, 1};

    const auto conductivityOf = [](double english) { // W/(m·K)
        return quantity::conductivity.shown(english, Units::Metric);
    };
    const double flow = std::max(results.systemFlowRate[cooling], results.systemFlowRate[heating]) * gpm;
    const double length = quantity::length.shown(results.gFunctionBoreLength, Units::Metric);
    const double radius = document.boreholeDiameter() / 2 * metresPerInch;
    const double conductivity = conductivityOf(document.soilConductivity);
    const auto [outer, inner] = document.pipeDiameter;
    std::vector<double> values{
        flow,
        double(document.numberOfBoreholes),
        length,
        radius,
        conductivity,
        conductivity / squareMetresPerSecond(document.soilDiffusivity), // heat capacity, J/(m³·K)
        quantity::temperature.shown(document.groundTemperature, Units::Metric),
        flow,
        conductivityOf(document.groutConductivity),
        conductivityOf(modPipeDiameterList::GetPipeConductivity(document.pipeTypeIndex)),
        outer * metresPerInch,
        gapShare[document.pipePlacement] * (document.boreholeDiameter() - 2 * outer) * metresPerInch,
        (outer - inner) / 2 * metresPerInch,
        document.numberOfYears,
        radius / length,
        double(results.gFunctionTable.rows.size())};
    for (const auto &row : results.gFunctionTable.rows) {
        values.push_back(row.logTime);
        values.push_back(row.g);
    }

    QStringList lines{"GroundHeatExchanger:Vertical,", "Borehole Field,", "GHE Inlet Node,", "GHE Outlet Node,"};
    for (const double value : values)
        lines.append(fileNumber(value) + ',');
    lines.last().back() = ';';
    writeFile(programPath("GFunct5.idf"), encodeLines(lines));
    return true;
}
