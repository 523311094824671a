#include "IdfFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"

bool IDFout(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    if (results.totalLength == Sides<double>{})
        return false;
    constexpr double metresPerFoot = 0.3048, metresPerInch = 0.0254, cubicMetresPerGpm = 0.0000630902;
    constexpr double conductivityFactor = 0.5777892; // Btu/(h·ft·°F) for each W/(m·K)
    constexpr double gapShare[] = {3 / 8.0, 5 / 8.0, 1};

    const double flow = std::max(results.systemFlowRate[0], results.systemFlowRate[1]) * cubicMetresPerGpm;
    const double length = results.gFunctionBoreLength * metresPerFoot;
    const double radius = document.boreholeDiameter() / 2 * metresPerInch;
    const double conductivity = document.soilConductivity / conductivityFactor;
    const auto [outer, inner] = document.pipeDiameter;
    std::vector<double> values{
        flow,
        double(document.numberOfBoreholes),
        length,
        radius,
        conductivity,
        conductivity / (document.soilDiffusivity / 930001.85856), // heat capacity, J/(m³·K)
        (document.groundTemperature - 32) * 5 / 9,
        flow,
        document.groutConductivity / conductivityFactor,
        modPipeDiameterList::GetPipeConductivity(document.pipeTypeIndex) / conductivityFactor,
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
