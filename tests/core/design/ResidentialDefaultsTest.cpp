/*
 * Follows one defaults file between Commercial and Residential designs. The fixture writes it,
 * next() reads it back and, for Residential, resets the hidden inputs, and a test saves changed
 * designs over it to see what the file keeps. Hidden values must neither steer a Residential
 * design nor get lost from the file. The last test resets a pond in memory, without reading the
 * file.
 */
#include "core/design/DesignFile.h"
#include "core/design/horizontal/HorizontalDocument.h"
#include "core/design/surfacewater/SurfaceWaterDocument.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

// The defaults file comes from a design in Commercial. It has a pipe resistance, which Residential windows hide, and a
// prediction time, which they show.
class ResidentialDefaults : public testing::Test
{
protected:
    ResidentialDefaults()
    {
        HorizontalDocument commercial;
        commercial.pipeResistance = 0.4;
        commercial.numberOfYears = 25;
        commercial.groundTemperature = 50;
        commercial.fluid = {.fluidType = ethyleneGlycol, .percentAntifreeze = 14.6, .specificHeat = 0.7};
        saveINIFile(commercial, path);
    }
    HorizontalDocument next(bool residential) const
    {
        HorizontalDocument document;
        readINIFile(document, path);
        if (residential)
            resetHiddenInputs(document);
        return document;
    }

    // Has to stand before path, which is built from it; both exist before the constructor's body
    // saves.
    QTemporaryDir folder;
    const QString path = folder.filePath("defaults.ini");
};

TEST_F(ResidentialDefaults, ANewDesignHasTheProgramsOwnWhereItShowsNothing)
{
    const HorizontalDocument own, house = next(true);
    EXPECT_EQ(house.groundTemperature, 50);
    EXPECT_EQ(house.pipeResistance, own.pipeResistance);
    EXPECT_EQ(house.numberOfYears, 25);
    // The fluid type comes from the file, but its typed 0.7 is hidden and gives way to the value
    // of a 20 percent solution.
    EXPECT_EQ(house.fluid.specificHeat, antifreezeSolution(ethyleneGlycol, 20, true)->specificHeat);
}

TEST_F(ResidentialDefaults, SavingADesignLeavesWhatItDidNotShow)
{
    HorizontalDocument house = next(true);
    house.residential = true;
    house.groundTemperature = 55;
    house.numberOfYears = 20;
    saveINIFile(house, path);
    HorizontalDocument commercial = next(false);
    EXPECT_EQ(commercial.groundTemperature, 55);
    EXPECT_EQ(commercial.pipeResistance, 0.4);
    EXPECT_EQ(commercial.numberOfYears, 20);
    // Still the Commercial value, although the house saved over it held that of the 20 percent
    // solution.
    EXPECT_EQ(commercial.fluid.specificHeat, 0.7);
    EXPECT_FALSE(commercial.fluid.automaticEntry);

    house.pipeSizeIndex = oneAndAHalfInchPipe; // the typed resistance belongs to another pipe
    house.pipeResistance = 0.3;                // hidden in Residential, so it isn't saved
    applyFluidType(house.fluid, methanol);
    saveINIFile(house, path);
    commercial = next(false);
    // Neither the file's 0.4 nor the hidden 0.3 may outlast the new pipe size.
    EXPECT_NEAR(commercial.pipeResistance, HorizontalDocument().pipeResistance, 0.01); // equally proportioned walls
    EXPECT_NEAR(commercial.pipeDiameter[pipeOutside], 1.9, 0.001);
    EXPECT_EQ(commercial.fluid.fluidType, methanol);
}

TEST_F(ResidentialDefaults, ThePondsWaterIsAsWarmAroundTheHeadersAsAroundTheCircuits)
{
    SurfaceWaterDocument pond;
    pond.loopWaterTemperature = {60, 41};
    pond.headerDepth = 9;
    resetHiddenInputs(pond);
    // The headers take 60 and 41 from the circuits' water, while the depth of 9 returns to the
    // default.
    for (const HeaderInputs &header : pond.headers)
        EXPECT_EQ(header.headerWaterTemperature, pond.loopWaterTemperature);
    EXPECT_EQ(pond.headerDepth, SurfaceWaterDocument().headerDepth);
}
