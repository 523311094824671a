/*
 * Checks what a borehole design keeps when it switches between a sized field, a field of given
 * length and the monthly or hourly simulations. Most tests start from the same sized field, switch
 * back and forth, and look at which bore length is in use. A length comes either from sizing or
 * from typing, and the tests pin down when a new sizing replaces it and when it returns. Some of
 * them save and open the design in between, since the file must carry enough to make the same
 * choice.
 */
#include "core/design/borehole/DesignMode.h"

#include "core/design/DesignFile.h"
#include "core/design/borehole/BorePattern.h"
#include "core/design/borehole/BoreholeRun.h"
#include "support/Results.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

static void size(BoreholeDocument &document, double boreLength)
{
    // The second side is far longer than the 10 of the first, so it decides the bore length. The
    // total is stored, not the length of one bore: 231.6 with 8 bores is 1852.8, and the same
    // total spread over 4 bores asks for 463.2 each.
    changeResults(document, [&](auto &results) {
        results.totalLength = {10, boreLength * document.numberOfBoreholes};
    });
}

static BoreholeDocument sized()
{
    BoreholeDocument document;
    document.numberOfBoreholes = 8;
    document.inletTemp = {85, 42};
    document.warming = {10, -6};
    size(document, 231.6);
    return document;
}

TEST(DesignMode, FixedLengthTakesOverTheSizedField)
{
    BoreholeDocument document = sized();
    const Basis before = basisOf(document, document);
    setFixedLength(document, true);
    EXPECT_DOUBLE_EQ(document.fixedBoreLength, 231.6);
    setFixedLength(document, false);
    EXPECT_EQ(basisOf(document, document), before); // no input has changed
    // Nothing was typed so far, so the given length follows the new sizing instead of returning to
    // 231.6.
    size(document, 351);
    setFixedLength(document, true);
    EXPECT_DOUBLE_EQ(document.fixedBoreLength, 351);

    // A typed length is an input and changes the basis, whereas a length taken over from the sized
    // field left it as it was.
    setTypedBoreLength(document, 250);
    EXPECT_NE(basisOf(document, document), before);
    setFixedLength(document, false);
    size(document, 263);
    setDesignMode(document, TimeMode::Monthly); // simulates the field as it was sized
    EXPECT_DOUBLE_EQ(document.fixedBoreLength, 263);
    // The simulation used the sized 263, yet the 250 typed for the design day must still be there.
    setDesignMode(document, TimeMode::DesignDay);
    setFixedLength(document, true);
    EXPECT_DOUBLE_EQ(document.fixedBoreLength, 250);
}

// A given field keeps the length of its bores when their number changes. The length of a sized field
// depends on this number.
TEST(DesignMode, AFixedLengthReturnsUnlessTheSizedOneChangedMeanwhile)
{
    for (const TimeMode mode : {TimeMode::DesignDay, TimeMode::Monthly, TimeMode::Hourly}) {
        BoreholeDocument document = sized();
        // Turns the given length on or off. The design day has a switch for it, while a simulation
        // brings it along with its mode and loses it on the return to the design day.
        const auto give = [&](bool on) {
            mode == TimeMode::DesignDay ? setFixedLength(document, on)
                                        : setDesignMode(document, on ? mode : TimeMode::DesignDay);
        };
        give(true);
        document.numberOfBoreholes = 4;
        // The second round shows that looking at the sized field and coming back changes nothing
        // by itself.
        for (int look = 0; look < 2; ++look) {
            give(false);
            EXPECT_DOUBLE_EQ(requiredBoreLength(document), 463.2) << int(mode);
            give(true);
            EXPECT_DOUBLE_EQ(document.fixedBoreLength, 231.6) << int(mode);
        }
        document.numberOfBoreholes = 8;
        give(false);
        // Here the number changes while the sized field is in use, so its bores grow from 231.6 to
        // 463.2. The given length kept from before is then out of date and the new one replaces
        // it.
        document.numberOfBoreholes = 4; // changes the length of the sized field
        give(true);
        EXPECT_DOUBLE_EQ(document.fixedBoreLength, 463.2) << int(mode);
    }
}

// The typed length must also return if the design was saved and opened again in between. The sized lengths of the
// design day are kept meanwhile.
TEST(DesignMode, ALengthTypedForASimulationReturnsUntilTheFieldIsSizedAnew)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.kvn");
    for (const bool reopened : {false, true}) {
        BoreholeDocument document = sized();
        setDesignMode(document, TimeMode::Monthly);
        setTypedBoreLength(document, 300);
        if (reopened) {
            saveKVNFile(document, path);
            document = {};
            openKVNFile(document, path);
        }
        setDesignMode(document, TimeMode::DesignDay);
        EXPECT_DOUBLE_EQ(requiredBoreLength(document), 231.6);
        setDesignMode(document, TimeMode::Hourly);
        EXPECT_DOUBLE_EQ(document.fixedBoreLength, 300);

        // A new run stored for the design day replaces the 300 typed for the simulation. Its total
        // is again that of 8 bores, so each gets 263.
        setDesignMode(document, TimeMode::DesignDay);
        BoreholeRun run;
        run.mayBeStored = true;
        run.numberOfBoreholes = 8;
        run.results.totalLength = {10, 8 * 263};
        storeRunAndUpdateInputs(document, std::move(run));
        setDesignMode(document, TimeMode::Monthly);
        EXPECT_DOUBLE_EQ(document.fixedBoreLength, 263);
    }
}

TEST(DesignMode, AGivenLengthFromTheFileHoldsUntilTheFieldIsSizedAnew)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.kvn");
    for (const bool typedSince : {false, true}) {
        BoreholeDocument saved = sized(), document;
        setFixedLength(saved, true);
        saveKVNFile(saved, path);
        openKVNFile(document, path);
        // A length that merely came from sizing gives way to the next run, also when it was read
        // from a file. One typed for the design day outlasts that run, unlike one typed for a
        // simulation.
        if (typedSince)
            setTypedBoreLength(document, 250);
        setFixedLength(document, false);
        setFixedLength(document, true);
        EXPECT_DOUBLE_EQ(document.fixedBoreLength, typedSince ? 250 : 231.6);
        setFixedLength(document, false);
        BoreholeRun run;
        run.mayBeStored = true;
        run.numberOfBoreholes = 8;
        run.results.totalLength = {10, 8 * 278.8};
        storeRunAndUpdateInputs(document, std::move(run));
        setFixedLength(document, true);
        EXPECT_DOUBLE_EQ(document.fixedBoreLength, typedSince ? 250 : 278.8);
    }
}

TEST(DesignMode, TheDesignDayComesBackAsItWasLeft)
{
    for (const bool given : {false, true}) {
        BoreholeDocument document = sized();
        setFixedLength(document, given);
        for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly, TimeMode::Monthly}) {
            setDesignMode(document, mode);
            EXPECT_TRUE(document.fixedLengthMode);
            EXPECT_DOUBLE_EQ(document.fixedBoreLength, 231.6);
        }
        // What a simulation finds must not leak into the design day. On the return, the rating
        // temperatures are those of the design day again and the flow rate of the simulation is
        // gone.
        document.ratingTemps() = {71, 38}; // found by a simulation
        changeResults(document, [](auto &results) { results.systemFlowRate = {24, 18}; });
        setDesignMode(document, TimeMode::DesignDay);
        EXPECT_EQ(document.fixedLengthMode, given);
        EXPECT_EQ(document.inletTemp, (Sides<double>{85, 42}));
        // A sized field is rated at its inlet temperatures, a given one at its own pair.
        EXPECT_EQ(document.ratingTemps(), given ? (Sides<double>{90, 40}) : (Sides<double>{85, 42}));
        EXPECT_EQ(document.results.systemFlowRate, Sides<double>{});
    }
}

// The heat pumps warm the fluid as much as before, whatever changes its temperature.
TEST(DesignMode, TheOutletFollowsTheInlet)
{
    BoreholeDocument document = sized();
    document.inletTemp = {75, 45};
    const auto expectSameWarming = [&document](const Sides<double> &inletTemp) {
        const LoopTemperatures loop = document.temperaturesInUse();
        EXPECT_EQ(loop.inletTemp, inletTemp);
        // With a warming of 10 and -6, inlets of 75 and 45 give outlets of 85 and 39, and inlets
        // of 90 and 40 give 100 and 34.
        EXPECT_EQ(loop.outletTemp, (Sides<double>{inletTemp[cooling] + 10, inletTemp[heating] - 6}));
        EXPECT_EQ(document.leastCoolingRange(), 10);
    };
    expectSameWarming({75, 45});
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly, TimeMode::DesignDay}) {
        setDesignMode(document, mode);
        // Needed for the last mode of the list: the design day returns as a sized field, while the
        // simulations have a fixed length already.
        setFixedLength(document, true);
        expectSameWarming({90, 40});
    }
    setFixedLength(document, false);
    expectSameWarming({75, 45});
}

TEST(DesignMode, ASavedSimulationReturnsToItsFixedOrSizedLength)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.kvn");
    for (const bool given : {false, true}) {
        for (const TimeMode mode : {TimeMode::DesignDay, TimeMode::Monthly, TimeMode::Hourly}) {
            BoreholeDocument saved = sized(), document;
            setFixedLength(saved, given);
            setDesignMode(saved, mode);
            saveKVNFile(saved, path);
            openKVNFile(document, path);
            // Whether the length was given before the simulation has to come from the file,
            // because the simulation itself always shows a fixed length.
            setDesignMode(document, TimeMode::DesignDay);
            EXPECT_EQ(document.fixedLengthMode, given) << int(mode);
            EXPECT_EQ(document.inletTemp, (Sides<double>{85, 42})) << int(mode);
        }
    }
}
