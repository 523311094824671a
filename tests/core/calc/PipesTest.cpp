/*
 * Pins down the pipe, pile and soil tables and the calculations that take their diameters. Sizes
 * and types are plain indices, so the checks go from the tables to names and back, and then hand
 * diameters and type constants to the resistance formula. The cases share no state and may run in
 * any order. Some expected numbers come from the tables, others from earlier results of the
 * program.
 */
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "core/calc/PipeResistance.h"
#include "core/calc/PipeSizes.h"
#include "core/calc/Soils.h"

#include <gtest/gtest.h>

using namespace modPipeDiameterList;
using modResource::GetResString;

TEST(Pipes, haveTheDiametersOfTheirCatalogue)
{
    // A diameter of -1 stands for a size in which the type isn't made. Such a lookup returns
    // normally; it is no error, as {3, 22, -1, -1} shows for both diameters.
    const struct {
        int type, size;
        double outer, inner;
    } rows[] = {{1, 4, 1.315, 1.076}, {20, 0, 0.625, 0.446}, {22, 0, 0.625, 0.532}, {2, 12, 5.563, 4.909},
                {26, 23, 24, 22.523}, {3, 12, 5.563, 5.047}, {3, 15, 8.625, 7.981}, {3, 23, 24, 22.626},
                {3, 22, -1, -1}, {4, 14, -1, -1}, {5, 2, -1, -1}, {6, 4, 1.125, 0.995}, {6, 17, 12.125, 11.315},
                {6, 18, -1, -1}, {7, 10, 3.504, 3.071}, {9, 18, 14, 13.378}, {10, 16, 12.402, 10.008},
                {19, 15, 8.516, 8.059}};
    for (const auto &row : rows) {
        EXPECT_DOUBLE_EQ(GetPipeDimension(pipeOutside, row.size, row.type), row.outer) << row.type << ' ' << row.size;
        EXPECT_DOUBLE_EQ(GetPipeDimension(pipeInside, row.size, row.type), row.inner) << row.type << ' ' << row.size;
    }
    // The pairs hold the size first and then the type, the reverse of the rows above. Sizes run
    // from 0 to 23 and types from 0 to 26, so 24 and 27 are the first indices past the end.
    for (const auto &[size, type] : {std::array{24, 0}, {0, 27}, {-1, 0}, {0, -1}})
        EXPECT_THROW(GetPipeDimension(pipeOutside, size, type), RuntimeError) << size << ' ' << type;
}

TEST(Pipes, haveAWallAndGrowWithTheirSize)
{
    for (int type = 0; type < typeCount; ++type) {
        double smaller = 0;
        for (int size = 0; size < sizeCount; ++size) {
            // The message must be empty exactly for the sizes that are made, so a caller can use
            // it as the test for a valid choice.
            EXPECT_EQ(missingSizeMessage(size, type).isEmpty(), isMade(size, type));
            if (!isMade(size, type))
                continue;
            // Sizes that aren't made are skipped before this, as their -1 would break the
            // comparison with the next smaller pipe. Equal neighbours are allowed, but a wall of
            // no thickness isn't.
            const double outer = GetPipeDimension(pipeOutside, size, type);
            EXPECT_GE(outer, smaller) << type << ' ' << size;
            EXPECT_LT(GetPipeDimension(pipeInside, size, type), outer) << type << ' ' << size;
            smaller = outer;
        }
    }
    EXPECT_EQ(missingSizeMessage(14, 3).trimmed(), "SCH40 pipe doesn't come in the size 7 in. (175 mm).");
}

TEST(Pipes, areFoundByTheirWholeName)
{
    EXPECT_EQ(GetPipeTypeIndex("SDR9"), 0);
    EXPECT_EQ(GetPipeTypeIndex("SDR32.5"), 26);
    EXPECT_EQ(GetPipeTypeIndex("sdr9"), pipeSDR11); // as any unknown name
    EXPECT_EQ(GetPipeTypeName(26), "SDR32.5");
    EXPECT_EQ(GetPipeTypeName(27), "");
    EXPECT_EQ(GetPipeSizeIndex("24 in. (600 mm)"), 23);
    EXPECT_EQ(GetPipeSizeIndex("1 in."), 4);
    EXPECT_EQ(modPileDiameterList::GetPileSizeIndex("300mm | 60mm"), 1);
    EXPECT_EQ(modPileDiameterList::GetPileSizeIndex("1000mm | 130mm"), 8);
    EXPECT_EQ(modPileDiameterList::GetPileSizeIndex(GetResString(Text::Other)), 0);
}

// As calculated by the program: guards against change.
TEST(Pipes, resistByTheirWallFlowAndNumber)
{
    const struct {
        int pipes;
        FlowRegime flowRegime;
        int type;
        double resistance;
    } rows[] = {{2, turbulentFlow, pipeSDR11, 0.104384}, {4, turbulentFlow, pipeSDR11, 0.070932},
                {1, turbulentFlow, pipeSDR11, 0.156050}, {2, laminarFlow, pipeSDR11, 0.127983},
                {6, turbulentFlow, pipeSDR11, 0.0569}, {2, turbulentFlow, pipeCopper, 0.0072}};
    // Expected values below 0.06 are written with four decimals only, so they get the wider
    // tolerance of 1e-4.
    for (const auto &row : rows) {
        EXPECT_NEAR(modCalculations::CalculatePipeResistance(row.pipes, row.flowRegime, row.type, 1.315, 1.076),
                    row.resistance, row.resistance < 0.06 ? 1e-4 : 1e-6)
            << row.pipes << ' ' << row.flowRegime << ' ' << row.type;
    }
    EXPECT_THROW(modCalculations::CalculatePipeResistance(2, turbulentFlow, pipeCopper, 6.625, 0), RuntimeError);
    // The -1 of a size that isn't made must not pass through the formula as a diameter.
    EXPECT_THROW(modCalculations::CalculatePipeResistance(1, turbulentFlow, pipeRAUPEX, -1, -1), RuntimeError);
}

TEST(Pipes, shortCircuitLessInLongCircuitsAndFastFlow)
{
    // The row is the number of bores, from 0 to 4, and the columns are the flows 2.4 and 3. Both
    // ends of the table give 1, which means no correction.
    const double factors[5][2] = {{1, 1}, {1.06, 1.04}, {1.03, 1.02}, {1.02, 1.01}, {1, 1}};
    for (int bores = 0; bores < 5; ++bores) {
        EXPECT_EQ(modCalculations::GetShortCircuitFactor(bores, 2.4), factors[bores][0]) << bores;
        EXPECT_EQ(modCalculations::GetShortCircuitFactor(bores, 3), factors[bores][1]) << bores;
    }
}

TEST(Soils, beginWithTheTypedOneAndDryEarth)
{
    const std::vector<Soil> soils = modSoils::InitSoilList();
    // Stops here on a wrong size, because the lines below index up to 78.
    ASSERT_EQ(soils.size(), 79u);
    EXPECT_EQ(soils[0], (Soil{0, GetResString(Text::Other)}));
    EXPECT_EQ(soils[1], (Soil{1, "Dry Earth", 0.5, 0.48, 25, 125}));
    EXPECT_EQ(soils[78], (Soil{78, "Empty 78"}));
}
