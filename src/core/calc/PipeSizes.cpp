/*
 * Looks up the measures of catalogue pipes and piles by index, and turns names into those indexes
 * and back. Pipe diameters come from two sources: a table of measured sizes for types 3 to 19, and
 * a calculation from the ratio of diameter to wall for the rest. Requests for a diameter pass
 * through one range check before either source is read. A size that isn't made travels as the
 * diameter -1, which the test for availability and the message for the user rely on. All data is
 * constant, so calls may come in any order.
 */
#include "PipeSizes.h"

#include "core/base/RuntimeError.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"

#include <array>
#include <cmath>

using modResource::GetResString;

namespace {

// The default of -1 also fills the sizes that a type's list leaves out at its end. RAUPEX lists 12
// sizes, for example, so its sizes 12 to 23 are -1 without being written down.
struct PipeDiameters {
    double outer = -1, inner = -1; // diameters in inches; -1 if the type isn't made in this size
};

}

using PipesBySize = std::array<PipeDiameters, modPipeDiameterList::sizeCount>;

// Holds the place of a missing size in the middle of a list, because the position of an entry is
// its size index. Without it, all later sizes of the type would move down by one.
static constexpr PipeDiameters none{};

// The outer and inner diameters of pipe types 3 ("SCH40") to 19 ("JAPAN13"). Each type has up to four lines of six
// sizes:
//     3/8, 1/2, 5/8, 3/4, 1, 1 1/4 in.
//     1 1/2, 2, 2 1/2, 3, 3 1/2, 4 in.
//     5, 6, 7, 8, 10, 12 in.
//     14, 16, 18, 20, 22, 24 in.
static constexpr std::array<PipesBySize, 17> listedPipes{{
    // SCH40
    {{{0.675, 0.493}, {0.84, 0.622},  {0.94, 0.75},   {1.05, 0.824},  {1.315, 1.049}, {1.66, 1.38},
      {1.9, 1.61},    {2.375, 2.067}, {2.875, 2.469}, {3.5, 3.068},   {4, 3.548},     {4.5, 4.026},
      {5.563, 5.047}, {6.625, 6.065}, none,           {8.625, 7.981}, {10.75, 10.02}, {12.75, 11.938},
      {14, 13.125},   {16, 15},       {18, 16.874},   {20, 18.814},   none,           {24, 22.626}}},
    // SCH80
    {{{0.675, 0.423}, {0.84, 0.546},  {0.94, 0.75},   {1.05, 0.742},  {1.315, 0.957}, {1.66, 1.278},
      {1.9, 1.5},     {2.375, 1.939}, {2.875, 2.323}, {3.5, 2.9},     {4, 3.364},     {4.5, 3.826},
      {5.563, 4.813}, {6.625, 5.761}, none,           {8.625, 7.625}, {10.75, 9.564}, {12.75, 11.376},
      {14, 12.5},     {16, 14.314},   {18, 16.126},   {20, 17.938},   none,           {24, 21.564}}},
    // RAUPEX
    {{{0.5, 0.36},    {0.625, 0.485}, none, {0.875, 0.681}, {1.125, 0.875}, {1.375, 1.069},
      {1.625, 1.263}, {2.125, 1.653}, none, none,           none,           none}},
    // COPPER, type K
    {{{0.5, 0.402},   {0.625, 0.527}, {0.75, 0.652},  {0.875, 0.745}, {1.125, 0.995},  {1.375, 1.245},
      {1.625, 1.481}, {2.125, 1.959}, {2.625, 2.435}, {3.125, 2.907}, {3.625, 3.385},  {4.125, 3.857},
      {5.125, 4.805}, {6.125, 5.741}, none,           {8.125, 7.583}, {10.125, 9.449}, {12.125, 11.315}}},
    // JAPAN1
    {{none,          {0.846, 0.634}, none,           {1.063, 0.827}, {1.339, 1.102},  {1.654, 1.378},
      {1.89, 1.614}, {2.362, 2.047}, {2.992, 2.598}, {3.504, 3.071}, {3.504, 3.071},  {4.488, 4.016},
      {5.512, 5},    {6.496, 5.945}, none,           {8.504, 7.874}, {10.512, 9.803}, {12.52, 11.732}}},
    // JAPAN2
    {{none,          {0.846, 0.657}, none,           {1.063, 0.874}, {1.339, 1.134},  {1.654, 1.433},
      {1.89, 1.654}, {2.362, 2.087}, {2.992, 2.677}, {3.504, 3.11},  none,            {4.488, 4.055},
      {5.512, 5},    {6.496, 5.945}, none,           {8.504, 7.874}, {10.512, 9.803}, {12.52, 11.732}}},
    // JAPAN3
    {{none,           {0.854, 0.634}, none,           {1.071, 0.85},  {1.339, 1.087},   {1.681, 1.406},
      {1.913, 1.638}, {2.382, 2.083}, {3.004, 2.673}, {3.508, 3.117}, none,             {4.5, 4.146},
      {5.504, 5.15},  {6.504, 6.11},  none,           {8.516, 8.059}, {10.528, 10.008}, {12.539, 11.996},
      {14, 13.378},   none,           none,           none,           none,             none}},
    // JAPAN4
    {{none, none,          none, none,           none,             none,
      none, none,          none, {3.543, 2.858}, none,             {4.921, 3.969},
      none, {7.087, 5.72}, none, {9.843, 7.941}, {12.402, 10.008}, none}},
    // JAPAN5
    {{none,           {0.886, 0.63},  none,           {1.024, 0.787}, {1.26, 0.984}, {1.496, 1.22},
      {1.89, 1.575},  {2.362, 2.008}, {2.992, 2.638}, {3.504, 3.031}, none,          {4.488, 3.937},
      {5.512, 4.921}, {6.496, 5.748}, none,           none,           none,          none}},
    // JAPAN6
    {{none,           {0.886, 0.63},  none,           {1.024, 0.787}, {1.26, 0.984}, {1.496, 1.22},
      {1.89, 1.575},  {2.362, 2.008}, {2.992, 2.598}, {3.504, 3.047}, none,          {4.488, 3.937},
      {5.512, 4.866}, {6.496, 5.732}, none,           none,           none,          none}},
    // JAPAN7
    {{none,          {0.886, 0.661}, none,          {1.063, 0.835}, {1.339, 1.106}, {1.654, 1.374},
      {1.89, 1.567}, {2.362, 1.965}, {2.992, 2.52}, {3.504, 2.953}, none,           {4.488, 3.78}}},
    // JAPAN8
    {{none,           {0.854, 0.657}, none,           {1.071, 0.874}, {1.339, 1.102},   {1.681, 1.445},
      {1.913, 1.677}, {2.382, 2.106}, {3.004, 2.728}, {3.508, 3.193}, none,             {4.5, 4.185},
      {5.504, 5.11},  {6.504, 6.11},  none,           {8.516, 8.004}, {10.528, 10.016}, {12.539, 12.028}}},
    // JAPAN9
    {{none,           {0.625, 0.569}, none,           {0.875, 0.811}, {1.125, 1.055}, {1.375, 1.291},
      {1.625, 1.528}, {2.125, 2.009}, {2.625, 2.495}, {3.125, 2.981}, none,           {4.125, 3.935},
      {5.125, 4.907}, {6.125, 5.881}, none,           none,           none,           none}},
    // JAPAN10
    {{none,           {0.854, 0.437}, none,           {1.071, 0.654}, {1.339, 0.89}, {1.681, 1.169},
      {1.913, 1.402}, {2.382, 1.846}, {3.004, 2.398}, {3.508, 2.862}, none,          {4.5, 3.831}}},
    // JAPAN11
    {{none,           {1.012, 0.516}, none,          {1.22, 0.732}, {1.488, 0.969}, {1.823, 1.287},
      {2.047, 1.52},  {2.508, 1.965}, {3.13, 2.555}, {3.634, 3.02}, none,           {4.657, 3.988},
      {5.661, 4.992}, {6.701, 5.931}, none,          none,          none,           none}},
    // JAPAN12
    {{none,           {0.854, 0.587}, none,          {1.071, 0.803}, {1.339, 1.039}, {1.681, 1.358},
      {1.913, 1.591}, {2.382, 2.035}, {3.004, 2.61}, {3.508, 3.114}, none,           {4.5, 4.083}}},
    // JAPAN13
    {{none,           {0.854, 0.634}, none,           {1.071, 0.85},  {1.339, 1.087},   {1.681, 1.406},
      {1.913, 1.638}, {2.382, 2.083}, {3.004, 2.673}, {3.508, 3.117}, none,             {4.5, 4.146},
      {5.504, 5.15},  {6.504, 6.11},  none,           {8.516, 8.059}, {10.528, 10.008}, {12.539, 11.996}}},
}};

// The pipe types that aren't listed above all have these outer diameters, in inches. The ratio of a type is its outer
// diameter divided by its wall thickness.
static constexpr std::array<double, modPipeDiameterList::sizeCount> outerDiameters{
    0.625, 0.84, 0.94, 1.05, 1.315, 1.66, 1.9, 2.375, 2.875, 3.5, 4, 4.5,
    5.563, 6.625, 7.125, 8.625, 10.75, 12.75, 14, 16, 18, 20, 22, 24};
// The wall is the outer diameter divided by the ratio, so a higher ratio means a thinner wall and
// a wider inside.
static constexpr std::array<double, 3> firstRatios{9, 11, 17}; // types 0 to 2
static constexpr std::array<double, 7> lastRatios{7, 7.3, 13.5, 15.5, 21, 26, 32.5}; // types 20 to 26

// Doesn't check its arguments, and the arrays below don't either, so the caller must have checked
// both. The 3 first ratios, 17 listed types and 7 last ratios together must cover the 27 types of
// typeCount without a gap.
static PipeDiameters diametersOfPipe(int size, int type)
{
    if (type >= 3 && type < 20)
        return listedPipes[type - 3][size];
    const double ratio = type < 3 ? firstRatios[type] : lastRatios[type - 20];
    const double outer = outerDiameters[size];
    // The wall counts twice, once on each side. For type 1 in size 4, the ratio is 11 and the
    // outer diameter 1.315, so the inner one is 1.315 · (1 - 2/11) = 1.0759, rounded to 1.076. The
    // rounding gives three decimals, as in the listed pipes.
    return {outer, std::round(1000 * outer * (1 - 2 / ratio)) / 1000};
}

// Returns the position of the first text that equals the name exactly, including upper and lower
// case, or `otherwise` if there is none. The name must match what GetResString returns at the time
// of the call.
static int indexOf(const QString &name, std::span<const Text> names, int otherwise)
{
    for (int i = 0; i < int(names.size()); ++i) {
        if (name == GetResString(names[i]))
            return i;
    }
    return otherwise;
}

double modPipeDiameterList::GetPipeDimension(PipeFace face, int size, int type)
{
    // This must come before the lookup, which reads arrays without a check of its own.
    if (size < 0 || size >= sizeCount || type < 0 || type >= typeCount)
        throw RuntimeError(RuntimeError::Subscript);
    const PipeDiameters found = diametersOfPipe(size, type);
    return face == pipeOutside ? found.outer : found.inner;
}

// Throws Subscript for an index outside the catalogue instead of returning false. For example,
// type 3 in size 14 is within the catalogue but has the entry `none`, so the result is false.
bool modPipeDiameterList::isMade(int size, int type)
{
    return GetPipeDimension(pipeOutside, size, type) > 0;
}

QString modPipeDiameterList::missingSizeMessage(int size, int type)
{
    // isMade runs first and throws for a bad index, so the text lists are only read with valid
    // ones. The space is added to the message alone, and the empty text stays empty.
    return isMade(size, type) ? QString()
                              : GetResString(Text::PipeSizeNotMade)
                                    .arg(GetPipeTypeName(type), GetResString(textList::pipeSizes[size])) + ' ';
}

// A caller can't tell an unknown name from the name of the fallback type, since both give the same
// index.
int modPipeDiameterList::GetPipeTypeIndex(const QString &name)
{
    return indexOf(name, textList::pipeTypes, pipeSDR11);
}

QString modPipeDiameterList::GetPipeTypeName(int type)
{
    // Unlike GetPipeDimension, this accepts any number and answers with an empty text if there is
    // no such type.
    return type >= 0 && type < typeCount ? GetResString(textList::pipeTypes[type]) : QString();
}

int modPipeDiameterList::GetPipeSizeIndex(const QString &name)
{
    return indexOf(name, textList::pipeSizes, oneInchPipe);
}

double modPipeDiameterList::GetPipeConductivity(int type)
{
    switch (type) {
    case pipeRAUPEX: return 0.24;
    case pipeCopper: return 220;
    // Covers all other types and also numbers outside the catalogue, so this function never
    // throws. The result is never 0, which matters because CalculatePipeResistance divides by it.
    default: return 0.225;
    }
}

// The diameter and the wall thickness of each pile size in mm.
static constexpr std::array<std::array<double, 2>, largestPile> piles{
    {{300, 60}, {350, 60}, {400, 65}, {450, 70}, {500, 80}, {600, 90}, {800, 110}, {1000, 130}}};

int modPileDiameterList::GetPileSizeIndex(const QString &name)
{
    // Positions in the list start at 0 but pile indexes at 1. The third name has position 2 and
    // gives 3, while an unknown name gives -1 + 1 = 0, which is userDefinedPile.
    return indexOf(name, textList::pileSizes, -1) + smallestPile;
}

double modPileDiameterList::GetPileDimension(PileMeasure measure, int size)
{
    // Size 3 reads the entry {400, 65}. For userDefinedPile the subtraction gives -1, which
    // becomes a huge unsigned number, so at() throws std::out_of_range. The order within each
    // entry must match PileMeasure, with the diameter first.
    return piles.at(size_t(size - smallestPile))[measure];
}
