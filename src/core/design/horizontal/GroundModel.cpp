#include "GroundModel.h"

#include "core/base/Arithmetic.h"
#include "core/calc/PipeResistance.h"
#include "core/calc/PipesInHole.h"

#include <algorithm>
#include <complex>
#include <numbers>
#include <numeric>

using namespace modCalculations;

// Returns the depth of the pipes in a slab design, in ft. While the user types a thicker layer, slab and insulation can
// reach deeper than the pipes. In this case, returns the depth of the layers. The depth of the pipes is corrected when
// the user leaves the box.
static double depthOfLayers(const HorizontalDocument &document)
{
    const auto [slab, insulation] = document.slabLayerThickness;
    return std::max(document.slabDepth, slab + insulation);
}

// A layer of soil must be thicker than the insulation to resist the heat as much. Returns the difference in ft, or 0 if
// the insulation conducts better than soil or has no conductivity.
static double extraSoilForInsulation(const HorizontalDocument &document)
{
    const double soil = document.soilConductivity, insulation = document.slabLayerConductivity[slabInsulation];
    const double beyond = insulation > 0 ? soil / insulation - 1 : 0;
    return std::max(document.slabLayerThickness[slabInsulation] * beyond, 0.0);
}

// Returns the coldest month above a slab, or the first of equally cold months. January is 0.
static int coldestMonth(const HorizontalDocument &document)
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
        return {.airTemperatureSwing = document.airTemperatureSwing,
                .extremeTemperatureDay = document.extremeTemperatureDay,
                .slabTemperatureOffset = 0};
    constexpr double daysPerMonth = 30.41;
    const auto &months = document.airSpaceTemperature;
    const auto [coldest, warmest] = std::ranges::minmax(months);
    const int winter = coldestMonth(document);
    const int summer = halfAYearAfter(winter); // the wave is symmetrical, even if another month is warmer
    const auto middle = [](int month) { return (month + 0.5) * daysPerMonth; };
    const double shareOfInsulation
        = quotientOrZero(document.slabLayerThickness[slabInsulation], depthOfLayers(document));
    // The insulation reduces the effect of warmer air by its share of the depth. It also reduces the swing over the
    // year, but designGroundTemp() calculates this later.
    const double warmerThanGround = meanAirTemperature(document) - document.groundTemperature;
    return {.airTemperatureSwing = (warmest - coldest) / 2,
            .extremeTemperatureDay = {middle(summer), middle(winter)},
            .slabTemperatureOffset = warmerThanGround * (1 - shareOfInsulation)};
}

bool slabTemperatureWaveDiffersFromOlderVersions(const HorizontalDocument &document)
{
    const auto &months = document.airSpaceTemperature;
    const auto warmest = std::ranges::max_element(months);
    const bool hasWave = *warmest > std::ranges::min(months);
    const bool isDelayedByInsulation = extraSoilForInsulation(document) > 0;
    const bool isAsymmetrical = warmest != months.begin() + halfAYearAfter(coldestMonth(document));
    return document.energySlabMode && hasWave && (isDelayedByInsulation || isAsymmetrical);
}

SlabGround averageSlabGround(const HorizontalDocument &document)
{
    if (document.slabDepth == 0) // no layer lies above the pipes
        return {document.soilConductivity, document.soilDiffusivity};
    const auto &[slab, insulation] = document.slabLayerThickness;
    const double depth = depthOfLayers(document);
    const auto average = [&](double soil, const std::array<double, 2> &layers) {
        const double sum
            = soil * (depth - slab - insulation) + layers[slabItself] * slab + layers[slabInsulation] * insulation;
        return sum / depth;
    };
    return {average(document.soilConductivity, document.slabLayerConductivity),
            average(document.soilDiffusivity, document.slabLayerDiffusivity)};
}

// The temperature of the air changes over the year like a wave, which gets weaker and later on its way through the
// insulation of a slab. Returns the complex number by which the wave is divided: its absolute value makes the wave
// weaker, and its angle delays the wave.
static std::complex<double> dampingOfInsulation(const HorizontalDocument &document)
{
    const double extraSoil = document.energySlabMode ? extraSoilForInsulation(document) : 0; // ft
    if (extraSoil == 0)
        return 1;
    constexpr double frequency = 2 * std::numbers::pi / 365; // of a year, per day
    const std::complex iFrequencyOverDiffusivity(0.0, quotientOrThrow(frequency, document.soilDiffusivity));
    return 1.0 + extraSoil * std::sqrt(iFrequencyOverDiffusivity);
}

Sides<double> designGroundTemp(const HorizontalDocument &document)
{
    const SurfaceWave wave = surfaceWave(document);
    const std::complex<double> damping = dampingOfInsulation(document); // makes the wave weaker and delays it
    const double diffusivity
        = document.energySlabMode ? averageSlabGround(document).slabSoilDiffusivity : document.soilDiffusivity;
    Sides<double> temperatures{document.groundTemperature, document.groundTemperature};
    CalculateGroundTemperatureAtDepth(temperatures, meanPipeDepth(document),
                                      {.meanTemperature = document.groundTemperature,
                                       .surfaceSwing = wave.airTemperatureSwing / std::abs(damping),
                                       .surfaceOffset = wave.slabTemperatureOffset,
                                       .diffusivity = diffusivity,
                                       .days = wave.extremeTemperatureDay,
                                       .surfaceLag = std::arg(damping) * 365 / (2 * std::numbers::pi)});
    return temperatures;
}

double meanPipeDepth(const HorizontalDocument &document)
{
    if (document.energySlabMode)
        return document.slabDepth;
    const double depth = document.trenchDimension[trenchDepth]; // depth of the lowest layer of pipes
    return document.slinky() ? depth : depth - (document.layers() - 1) * document.pipeSeparation[betweenLayers] / 24;
}

// Returns the ground's thermal resistances for three pulses of heat that follow each other: one lasts for years, one
// for a month and one for the hours of the peak load. `untilEnd` has the resistances as if each pulse went on until the
// end of the last one. So the part after its own end is subtracted.
static Pulses resistancesOfSuccessivePulses(const Pulses &untilEnd)
{
    const auto [annual, monthly, peak] = untilEnd;
    return {annual - monthly, monthly - peak, peak};
}

// The effect of a line source is ignored if its distance is more than 6 times the reach of its heat. The effect, which
// is proportional to the exponential integral of 6², is then smaller than 1e-16.
static constexpr double negligibleFrom = 6;

// Returns the thermal resistance between a line source and the ground at this distance, multiplied by the conductivity
// of the ground. `reach` says how far the heat has spread: 2√(diffusivity · time).
static double resistanceToLineSource(double distance, double reach)
{
    const double x = quotientOrThrow(distance, reach);
    return x < negligibleFrom ? ExponentialIntegral(x) / (2 * std::numbers::pi) : 0;
}

// The effect of a slab's insulation is calculated with line sources that take heat from the ground. They stand above
// each other in a vertical line, which begins at the height `lowest`. The heat that they take decreases exponentially
// upwards: the part e^(-height / extraSoil) of the whole heat is taken above this height. The line is divided into 64
// parts that take the same heat, and each part is treated as a single source. Returns the heights of these sources in
// ft.
static std::array<double, 64> heightsOfInsulationImages(double lowest, double extraSoil)
{
    std::array<double, 64> heights;
    for (size_t part = 0; part < heights.size(); ++part) {
        const double heatTakenAbove = (double(part) + 0.5) / heights.size(); // as a share of the whole heat
        heights[part] = lowest - extraSoil * std::log(heatTakenAbove);
    }
    return heights;
}

// Returns how much the insulation of a slab adds to the effect of one pipe on another at this distance. The effect is a
// thermal resistance, multiplied by the conductivity of the ground.
//
// The surface acts like images of the pipe, which lie above the surface. Without insulation, there is one image, which
// takes the heat that the pipe gives. With insulation, this image gives the same heat instead, and a row of further
// images above it takes twice this heat: Carslaw and Jaeger, "Conduction of Heat in Solids", 1959, chapter 14.
static double effectAddedByInsulation(double distance, double heightOfImage,
                                      const std::array<double, 64> &heightsOfFurtherImages, double reach)
{
    const auto effectOfImageAt = [&](double height) {
        return resistanceToLineSource(std::hypot(distance, height), reach);
    };
    double ofFurtherImages = 0;
    for (const double height : heightsOfFurtherImages) // each of them takes the same part of the heat
        ofFurtherImages += effectOfImageAt(height) / heightsOfFurtherImages.size();
    // From taking to giving, the first image changes by twice the heat of the pipe, too.
    return 2 * (effectOfImageAt(heightOfImage) - ofFurtherImages);
}

// Returns how much the insulation of a slab adds to the thermal resistance of the ground, for pulses of heat that last
// for these times in days.
static Pulses resistanceAddedByInsulation(const HorizontalDocument &document, const Pulses &times)
{
    // How much thicker a layer of soil must be to resist the heat as much as the insulation does.
    const double extraSoil = extraSoilForInsulation(document); // ft
    if (extraSoil == 0)
        return {};
    // Images of the pipes above the surface describe how the surface acts on the ground. Heights begin at the pipes.
    // Without insulation, each pipe needs a single image. Insulation isn't just a thicker layer of soil, because it
    // stores no heat. To describe this, a whole row of further images is needed.
    const double heightOfImage = 2 * document.slabDepth;
    const std::array heightsOfFurtherImages = heightsOfInsulationImages(heightOfImage, extraSoil);
    const int lines = document.slabPipeLines;
    Pulses sum{};
    for (size_t pulse = 0; pulse < times.size(); ++pulse) {
        const double reach = 2 * squareRoot(document.soilDiffusivity * times[pulse]); // how far the heat has spread
        for (int apart = 0; apart < lines && apart * document.slabPipeSpacing < negligibleFrom * reach; ++apart) {
            const double distance = apart * document.slabPipeSpacing;
            // How many pipes lie at this distance from a pipe, as a mean over all pipes.
            const double pipes = (apart == 0 ? 1 : 2) * (1 - double(apart) / lines);
            // The heat that the insulation retains spreads through the soil, so the conductivity is that of the soil.
            sum[pulse] += pipes * effectAddedByInsulation(distance, heightOfImage, heightsOfFurtherImages, reach)
                          / document.soilConductivity;
        }
    }
    return sum;
}

// Returns the conductivity of the ground around the pipes. For a slab, this is estimated as 70 % of the slab's own
// conductivity and 30 % of that of the soil.
static double conductivityAroundPipes(const HorizontalDocument &document)
{
    const double soil = document.soilConductivity;
    return document.energySlabMode ? 0.7 * document.slabLayerConductivity[slabItself] + 0.3 * soil : soil;
}

namespace {

// Where the pipes of a trench or slab lie: in columns and layers with equal distances. All lengths are in ft.
struct PipeGrid {
    int columns, layers;
    double columnSpacing, layerSpacing = 0;
    double shift = 0; // how far every second layer is moved sideways
    double depthOfLowestLayer;
};

}

static PipeGrid pipeGrid(const HorizontalDocument &document)
{
    if (document.energySlabMode)
        return {.columns = document.slabPipeLines,
                .layers = 1,
                .columnSpacing = document.slabPipeSpacing,
                .depthOfLowestLayer = document.slabDepth};
    const double columnSpacing = document.pipeSeparation[sideBySide] / 12;
    return {.columns = document.pipesPerLayer(),
            .layers = std::max(int(document.layers()), 1),
            .columnSpacing = columnSpacing,
            .layerSpacing = document.pipeSeparation[betweenLayers] / 12,
            .shift = document.sidewaysShift() * columnSpacing,
            .depthOfLowestLayer = document.trenchDimension[trenchDepth]};
}

// Adds up the effects of all pipes on each other, for pulses of heat that last for these times in days. Each pipe also
// has an image above the surface that takes the heat which the pipe gives. This keeps the surface at a constant
// temperature.
//
// Many pairs of pipes have the same distance. The effect at this distance is calculated only once for all of them. Two
// pipes are counted as two pairs, because each has an effect on the other.
static Pulses sumOfPipeEffects(const PipeGrid &grid, double pipeRadius, double diffusivity, const Pulses &times)
{
    const auto [columns, layers, columnSpacing, layerSpacing, shift, depthOfLowestLayer] = grid;
    Pulses sum{};
    const auto add = [&](double pairs, double distance) {
        const double diameter = 2 * distance; // of the circle with this radius around the pipe
        for (size_t pulse = 0; pulse < times.size(); ++pulse)
            sum[pulse] += pairs * GFactor(FourierNumber(diffusivity, times[pulse], diameter));
    };
    // Adds the effects between two layers of pipes, for each pair of columns. `height` is the difference in height of
    // the layers, and `pairsOfLayers` says how many pairs of layers have this difference. Images take heat, so their
    // pairs are passed as a negative number. Pass true for `shifted` if one of the two layers is moved sideways.
    const auto addColumns = [&](double pairsOfLayers, double height, bool shifted) {
        for (int apart = 1 - columns; apart < columns; ++apart)
            add(pairsOfLayers * (columns - std::abs(apart)),
                std::hypot(apart * columnSpacing + (shifted ? shift : 0), height));
    };
    add(columns * layers, pipeRadius); // the effect of each pipe on itself
    for (int apart = 1; apart < columns; ++apart) // pipes of the same layer
        add(2 * layers * (columns - apart), apart * columnSpacing);
    for (int apart = 1; apart < layers; ++apart) {
        const bool isOneShifted = apart % 2 == 1; // every second layer is moved sideways
        addColumns(2 * (layers - apart), apart * layerSpacing, isOneShifted);
    }
    // The images. Layers are counted from the lowest, which has number 0. A pipe in layer 2 is as far from the image of
    // layer 0 as a pipe in layer 1 is from the image of layer 1: only the sum of both numbers counts. For example, 3
    // layers have 1, 2, 3, 2 and 1 pairs with the sums 0 to 4.
    const int highest = layers - 1;
    for (int sumOfNumbers = 0; sumOfNumbers <= 2 * highest; ++sumOfNumbers) {
        const int pairsWithThisSum = layers - std::abs(highest - sumOfNumbers);
        const double heightOfImage = 2 * depthOfLowestLayer - sumOfNumbers * layerSpacing; // above the pipe
        const bool isOneShifted = sumOfNumbers % 2 == 1;
        addColumns(-pairsWithThisSum, heightOfImage, isOneShifted);
    }
    return sum;
}

Pulses groundResistance(const HorizontalDocument &document, const Sides<int> &peakBlock, double years)
{
    const PipeGrid grid = pipeGrid(document);
    const double slinkyPipe = document.slinky() ? std::numbers::sqrt2 : 1; // a coil is treated as a thicker pipe
    const double pipeRadius = document.pipeDiameter[pipeOutside] * slinkyPipe / 24;
    const Pulses times = CalculateTimePulses(peakBlock, years);
    const Pulses effects = sumOfPipeEffects(grid, pipeRadius, document.soilDiffusivity, times);

    const double scale = quotientOrThrow(1, conductivityAroundPipes(document) * grid.columns * grid.layers);
    const Pulses insulation = document.energySlabMode ? resistanceAddedByInsulation(document, times) : Pulses{};
    Pulses resistances;
    for (size_t pulse = 0; pulse < times.size(); ++pulse)
        resistances[pulse] = effects[pulse] * scale + insulation[pulse];
    return resistancesOfSuccessivePulses(resistances);
}

Pulses resistanceOfOtherTrenches(const HorizontalDocument &document, const Sides<int> &peakBlock, double years)
{
    if (document.energySlabMode)
        return {};
    // Each trench is treated as a single line source at the mean depth of its pipes. It also has an image above the
    // surface that takes the heat which the trench gives. This keeps the surface at a constant temperature.
    const int trenches = document.numberOfTrenches;
    const double separation = document.trenchDimension[trenchSeparation], twiceDepth = 2 * meanPipeDepth(document);
    // The result is for the heat of a single pipe, but each of the other trenches gives the heat of all its pipes.
    const double scale = quotientOrThrow(document.pipesPerTrench, document.soilConductivity);
    const Pulses times = CalculateTimePulses(peakBlock, years); // days from each pulse's start to the end of the last
    Pulses untilEnd{}; // the resistances, as if each pulse went on until the end of the last one
    for (size_t pulse = 0; pulse < times.size(); ++pulse) {
        const double reach = 2 * squareRoot(document.soilDiffusivity * times[pulse]);
        double sum = 0;
        for (int apart = 1; apart < trenches && apart * separation < negligibleFrom * reach; ++apart) {
            // How many trenches lie at this distance from a trench, as a mean over all trenches.
            const double neighbours = 2 * (1 - double(apart) / trenches);
            const double distance = apart * separation, toImage = std::hypot(distance, twiceDepth);
            sum += neighbours * (resistanceToLineSource(distance, reach) - resistanceToLineSource(toImage, reach));
        }
        untilEnd[pulse] = sum * scale;
    }
    return resistancesOfSuccessivePulses(untilEnd);
}

double calculatePipeResistance(const PipeInputs &pipe)
{
    const auto [outer, inner] = pipe.pipeDiameter;
    return CalculatePipeResistance(1, pipe.flowRegime, pipe.pipeTypeIndex, outer, inner);
}

// Calculates the slab like the grout in a borehole that is as wide as the slab is thick. A slab that is thinner than
// its pipe adds no resistance.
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
