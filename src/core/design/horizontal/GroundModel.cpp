#include "GroundModel.h"

#include "core/base/Arithmetic.h"
#include "core/calc/PipeResistance.h"
#include "core/calc/PipesInHole.h"

#include <algorithm>
#include <complex>
#include <numbers>
#include <numeric>

using namespace modCalculations;

// Returns the depth of the pipes under a slab in ft, or that of its layers if they reach deeper. This happens only
// while the user types the thickness of a layer. The pipes are adapted when the user leaves the box.
static double depthOfLayers(const HorizontalDocument &document)
{
    const auto [slab, insulation] = document.slabLayerThickness;
    return std::max(document.slabDepth, slab + insulation);
}

// Returns the thickness of soil that resists as much as the insulation does, minus the thickness of the insulation, in
// ft. Returns 0 if the insulation conducts better than soil or has no conductivity.
static double extraSoilForInsulation(const HorizontalDocument &document)
{
    const double soil = document.soilConductivity, insulation = document.slabLayerConductivity[slabInsulation];
    const double beyond = insulation > 0 ? soil / insulation - 1 : 0;
    return std::max(document.slabLayerThickness[slabInsulation] * beyond, 0.0);
}

static int coldestMonth(const HorizontalDocument &document) // January is 0; returns the first of equally cold months
{
    return int(std::ranges::min_element(document.airSpaceTemperature) - document.airSpaceTemperature.begin());
}

static int halfAYearAfter(int month)
{
    return (month + 6) % 12;
}

double meanAirTemperature(const HorizontalDocument &document)
{
    const auto &months = document.airSpaceTemperature;
    return std::accumulate(months.begin(), months.end(), 0.0) / 12;
}

SurfaceWave surfaceWave(const HorizontalDocument &document)
{
    if (!document.energySlabMode)
        return {document.airTemperatureSwing, document.extremeTemperatureDay, 0};
    constexpr double daysPerMonth = 30.41;
    const auto &months = document.airSpaceTemperature;
    const auto [coldest, warmest] = std::ranges::minmax(months);
    const int winter = coldestMonth(document);
    const auto middle = [](int month) { return (month + 0.5) * daysPerMonth; };
    const double insulated = quotientOrZero(document.slabLayerThickness[slabInsulation], depthOfLayers(document));
    return {(warmest - coldest) / 2, {middle(halfAYearAfter(winter)), middle(winter)},
            (meanAirTemperature(document) - document.groundTemperature) * (1 - insulated)};
}

bool waveDiffersFromOlderVersions(const HorizontalDocument &document)
{
    const auto &months = document.airSpaceTemperature;
    const auto warmest = std::ranges::max_element(months);
    return document.energySlabMode && *warmest > std::ranges::min(months)
        && (extraSoilForInsulation(document) > 0 || warmest != months.begin() + halfAYearAfter(coldestMonth(document)));
}

SlabGround slabGround(const HorizontalDocument &document)
{
    const auto &[slab, insulation] = document.slabLayerThickness;
    const double depth = depthOfLayers(document);
    const auto average = [&](double soil, const std::array<double, 2> &layers) {
        const double sum
            = soil * (depth - slab - insulation) + layers[slabItself] * slab + layers[slabInsulation] * insulation;
        return document.slabDepth == 0 ? soil : sum / depth;
    };
    return {average(document.soilConductivity, document.slabLayerConductivity),
            average(document.soilDiffusivity, document.slabLayerDiffusivity)};
}

// Returns by what the yearly wave of the air temperature is divided when it passes a slab's insulation. The absolute
// value makes the wave weaker, and the angle delays it.
static std::complex<double> dampingOfInsulation(const HorizontalDocument &document)
{
    const double asSoil = document.energySlabMode ? extraSoilForInsulation(document) : 0;
    if (asSoil == 0)
        return 1;
    return 1.0 + asSoil * std::sqrt(std::complex(0.0, quotient(2 * std::numbers::pi / 365, document.soilDiffusivity)));
}

Sides<double> designGroundTemp(const HorizontalDocument &document)
{
    const SurfaceWave wave = surfaceWave(document);
    const std::complex<double> damping = dampingOfInsulation(document);
    const double diffusivity
        = document.energySlabMode ? slabGround(document).slabSoilDiffusivity : document.soilDiffusivity;
    Sides<double> temperatures{document.groundTemperature, document.groundTemperature};
    CalculateGroundTemperatureAtDepth(temperatures, meanPipeDepth(document),
                                      {document.groundTemperature, wave.airTemperatureSwing / std::abs(damping),
                                       wave.slabTemperatureOffset, diffusivity, wave.extremeTemperatureDay,
                                       std::arg(damping) * 365 / (2 * std::numbers::pi)});
    return temperatures;
}

double meanPipeDepth(const HorizontalDocument &document)
{
    if (document.energySlabMode)
        return document.slabDepth;
    const double depth = document.trenchDimension[trenchDepth]; // of the lowest layer
    return document.slinky() ? depth : depth - (document.layers() - 1) * document.pipeSeparation[betweenLayers] / 24;
}

// Converts the resistances for three pulses that last until the same end into resistances for pulses
// that follow each other.
static Pulses toSuccessivePulses(const Pulses &sums)
{
    const auto [annual, monthly, peak] = sums;
    return {annual - monthly, monthly - peak, peak};
}

// For a larger quotient of distance and reach, the effect of a line source is below 1e-16 and is ignored.
static constexpr double unfelt = 6;

// Returns the thermal resistance between a line source and the ground at this distance, multiplied by the
// conductivity. `reach` is 2√(αt).
static double lineSource(double distance, double reach)
{
    const double x = quotient(distance, reach);
    return x < unfelt ? ExponentialIntegral(x) / (2 * std::numbers::pi) : 0;
}

// Returns how much a slab's insulation adds to the resistance of the ground. Without insulation, each pipe has an image
// above the surface that takes the opposite heat, which keeps the surface at a constant temperature. With insulation,
// this image gives the same heat as the pipe. A line of further images begins there and fades upwards. It takes twice
// the heat: Carslaw and Jaeger, "Conduction of Heat in Solids", 1959, chapter 14. The conductivity is that of the soil,
// because the retained heat spreads through the soil, whatever the slab is made of.
static Pulses resistanceOfInsulation(const HorizontalDocument &document, const Pulses &times)
{
    const double asSoil = extraSoilForInsulation(document), twiceDepth = 2 * document.slabDepth;
    if (asSoil == 0)
        return {};
    std::array<double, 64> heights; // parts of the fading line with equal heat
    for (size_t part = 0; part < heights.size(); ++part)
        heights[part] = twiceDepth - asSoil * std::log((double(part) + 0.5) / heights.size());
    const int lines = document.slabPipeLines;
    Pulses sum{};
    for (size_t pulse = 0; pulse < times.size(); ++pulse) {
        const double reach = 2 * squareRoot(document.soilDiffusivity * times[pulse]);
        for (int apart = 0; apart < lines && apart * document.slabPipeSpacing < unfelt * reach; ++apart) {
            const auto source = [&](double height) {
                return lineSource(std::hypot(apart * document.slabPipeSpacing, height), reach);
            };
            double fading = 0;
            for (const double height : heights)
                fading += source(height) / heights.size();
            const double frequency = (apart == 0 ? 1 : 2) * (1 - double(apart) / lines);
            sum[pulse] += frequency * 2 * (source(twiceDepth) - fading) / document.soilConductivity;
        }
    }
    return sum;
}

// Adds up the effects of all pipes as line sources. Each pipe also has an image above the surface that takes the
// opposite heat. The pipes lie in equal columns with equal layers. So many pairs of pipes have the same distance, and
// each distance is calculated only once.
Pulses groundResistance(const HorizontalDocument &document, const Sides<int> &peakBlock, double years)
{
    const bool slab = document.energySlabMode;
    const int columns = slab ? document.slabPipeLines : document.pipesPerLayer();
    const int layers = slab ? 1 : std::max(int(document.layers()), 1);
    const double columnSpacing = slab ? document.slabPipeSpacing : document.pipeSeparation[sideBySide] / 12; // ft
    const double layerSpacing = document.pipeSeparation[betweenLayers] / 12;
    const double depth = slab ? document.slabDepth : document.trenchDimension[trenchDepth];
    const double shift = !document.offsetPipes ? 0 : columns == 1 ? columnSpacing : columnSpacing / 2;
    const double slinkyPipe = document.slinky() ? std::numbers::sqrt2 : 1; // a coil is treated as a thicker pipe
    const double pipeRadius = document.pipeDiameter[pipeOutside] * slinkyPipe / 24;

    const Pulses times = CalculateTimePulses(peakBlock, years);
    Pulses sum{};
    const auto add = [&](double frequency, double distance) {
        for (size_t pulse = 0; pulse < times.size(); ++pulse)
            sum[pulse] += frequency * GFactor(FourierNumber(document.soilDiffusivity, times[pulse], 2 * distance));
    };
    // Adds the effect of every column on every other column, for two layers with this difference in height. `shifted`
    // says whether one of the layers is moved sideways.
    const auto addColumns = [&](double frequency, double height, bool shifted) {
        for (int apart = 1 - columns; apart < columns; ++apart)
            add(frequency * (columns - std::abs(apart)),
                std::hypot(apart * columnSpacing + (shifted ? shift : 0), height));
    };
    add(columns * layers, pipeRadius); // the effect of each pipe on itself
    for (int apart = 1; apart < columns; ++apart)
        add(2 * layers * (columns - apart), apart * columnSpacing);
    for (int apart = 1; apart < layers; ++apart)
        addColumns(2 * (layers - apart), apart * layerSpacing, apart % 2 == 1);
    for (int both = 0; both <= 2 * (layers - 1); ++both) // sum of the layer numbers of pipe and image
        addColumns(-(layers - std::abs(layers - 1 - both)), 2 * depth - both * layerSpacing, both % 2 == 1);

    const double soil = document.soilConductivity;
    const double conductivity = slab ? 0.7 * document.slabLayerConductivity[slabItself] + 0.3 * soil : soil;
    const double scale = quotient(1, conductivity * columns * layers);
    const Pulses insulation = slab ? resistanceOfInsulation(document, times) : Pulses{};
    for (size_t pulse = 0; pulse < sum.size(); ++pulse)
        sum[pulse] = sum[pulse] * scale + insulation[pulse];
    return toSuccessivePulses(sum);
}

// Treats each trench as a line source at the mean depth of its pipes, with an image above the surface.
Pulses resistanceOfOtherTrenches(const HorizontalDocument &document, const Sides<int> &peakBlock, double years)
{
    if (document.energySlabMode)
        return {};
    const int trenches = document.numberOfTrenches;
    const double separation = document.trenchDimension[trenchSeparation], twiceDepth = 2 * meanPipeDepth(document);
    Pulses sum = CalculateTimePulses(peakBlock, years);
    for (double &pulse : sum) {
        const double reach = 2 * squareRoot(document.soilDiffusivity * pulse);
        pulse = 0;
        for (int apart = 1; apart < trenches && apart * separation < unfelt * reach; ++apart)
            pulse += 2 * (1 - double(apart) / trenches) *
                (lineSource(apart * separation, reach) - lineSource(std::hypot(apart * separation, twiceDepth), reach));
    }
    const double scale = quotient(document.pipesPerTrench, document.soilConductivity);
    for (double &pulse : sum)
        pulse *= scale;
    return toSuccessivePulses(sum);
}

double calculatePipeResistance(const PipeInputs &pipe)
{
    const auto [outer, inner] = pipe.pipeDiameter;
    return CalculatePipeResistance(1, pipe.flowRegime, pipe.pipeTypeIndex, outer, inner);
}

// Treats the slab as the filling of a hole that is as wide as the slab is thick. A slab that is thinner than its
// pipe adds no resistance.
double calculateEnergySlabThermalResistance(const HorizontalDocument &document)
{
    const double thickness = 12 * document.slabLayerThickness[slabItself]; // in
    const double conductivity = document.slabLayerConductivity[slabItself];
    const double diameter = document.pipeDiameter[pipeOutside];
    if (diameter <= 0 || conductivity <= 0 || diameter > thickness)
        return document.pipeResistance;
    return document.pipeResistance + fillingResistance(averagePlacement, thickness / diameter, conductivity);
}

double fluidResistance(const HorizontalDocument &document)
{
    if (document.energySlabMode)
        return document.slabThermalResistance;
    return document.slinky() ? document.pipeResistance / 2 : document.pipeResistance;
}
