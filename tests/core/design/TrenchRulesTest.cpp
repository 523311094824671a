/*
 * Checks how the measures of a horizontal pipe field, in trenches or under a slab, are kept
 * buildable and consistent after each edit. In a sized field the length across follows from the
 * number of trenches times their separation; in a fixed field the length is given and the number
 * follows. Corrections must not lose what was entered: once an obstacle is gone, the entered
 * measure returns. The small helpers set a member and then call the rule that has to run after it,
 * as rules read the document's current values. Whole documents are compared through the string
 * that inputs() makes.
 */
#include "core/design/DesignFile.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/TrenchRules.h"

#include <functional>
#include <gtest/gtest.h>
#include <random>

using Document = HorizontalDocument;

static const Notice widthModified{Text::TrenchWidthModified, {}, Notice::Warning},
    depthModified{Text::TrenchDepthModified, {}, Notice::Warning},
    pipeTooLarge{Text::PipeTooLargeForSlinky};

// The rows pin down the least measures. Depth is the number of layers times the spacing between
// them: 7 × 12 in. = 7 ft. Width is the gaps side by side plus half a gap for offset layers: three
// columns 10 in. apart need 2 × 10 + 5 = 25 in.; a lying coil needs 36 in. Separation is the width
// plus one side-by-side spacing: 24 + 48 in. = 6 ft. Larger measures are left alone.
TEST(TrenchRules, keepTrenchesBuildable)
{
    struct Field {
        TrenchConfiguration configuration = singleColumn;
        int pipes = 1, trenches = 1;
        // Separation in ft, depth in ft, width in inches.
        std::array<double, 3> trench{20, 6, 8};
        // In inches: first between layers, then side by side.
        std::array<double, 2> separation{12, 12};
        // The 1000 fits no row, so a length that isn't recalculated as trenches × separation shows
        // up in the comparison.
        double length = 1000; // across the trenches
        bool offset = false;
    };
    const struct {
        const char *name;
        Field before;
        std::function<Notices(Document &)> change;
        Field after;
        // A preset sets its own width without a notice: "three side by side" goes from 8 to 24 in.
        // silently. Having to move the trenches apart is reported, also as widthModified: "two
        // side by side" goes from 1.5 to 2 ft.
        Notices notices;
    } rows[] = {
        {"six layers stay below the surface", {.trench{20, 6, 12}},
         [](Document &d) { return choosePipesPerTrench(d, 6); }, {.pipes = 6, .trench{20, 6, 12}, .length = 20}, {}},
        {"the seventh would reach it", {.trench{20, 6, 12}}, [](Document &d) { return choosePipesPerTrench(d, 7); },
         {.pipes = 7, .trench{20, 7, 12}, .length = 20}, {depthModified}},
        {"two side by side move the trenches apart", {.trenches = 10, .trench{1.5, 6, 8}, .length = 18},
         [](Document &d) { return applyConfigurationPreset(d, twoColumns); },
         {.configuration = twoColumns, .pipes = 2, .trenches = 10, .trench{2, 6, 12}, .length = 20}, {widthModified}},
        {"three side by side", {.pipes = 5, .offset = true},
         [](Document &d) { return applyConfigurationPreset(d, threeColumns); },
         {.configuration = threeColumns, .pipes = 3, .trench{20, 6, 24}, .length = 20}, {}},
        {"coils standing", {}, [](Document &d) { return applyConfigurationPreset(d, standingCoil); },
         {.configuration = standingCoil, .length = 20}, {}},
        {"coils lying", {.trenches = 5, .trench{3, 6, 8}},
         [](Document &d) { return applyConfigurationPreset(d, lyingCoil); },
         {.configuration = lyingCoil, .trenches = 5, .trench{4, 6, 36}, .length = 20}, {widthModified}},
        {"offset layers of two", {.configuration = twoColumns, .pipes = 4, .trench{20, 6, 12}},
         [](Document &d) { return chooseOffset(d, true); },
         {.configuration = twoColumns, .pipes = 4, .trench{20, 6, 18}, .length = 20, .offset = true}, {widthModified}},
        {"offset layers of three", {.configuration = threeColumns, .pipes = 6, .trench{20, 6, 24}},
         [](Document &d) { return chooseOffset(d, true); },
         {.configuration = threeColumns, .pipes = 6, .trench{20, 6, 30}, .length = 20, .offset = true},
         {widthModified}},
        {"a shallow trench", {.pipes = 6, .trench{20, 4, 12}}, updateArrangement,
         {.pipes = 6, .trench{20, 6, 12}, .length = 20}, {depthModified}},
        {"a narrow trench",
         {.configuration = threeColumns, .pipes = 6, .trench{20, 6, 15}, .separation{12, 10}, .offset = true},
         updateArrangement,
         {.configuration = threeColumns, .pipes = 6, .trench{20, 6, 25}, .separation{12, 10}, .length = 20,
          .offset = true},
         {widthModified}},
        {"coils lying need their width", {.configuration = lyingCoil, .trench{20, 6, 24}}, updateArrangement,
         {.configuration = lyingCoil, .trench{20, 6, 36}, .length = 20}, {widthModified}},
        {"a single pipe needs no width", {.trench{20, 6, 2}}, updateArrangement, {.trench{20, 6, 2}, .length = 20}, {}},
        {"trenches too close", {.trenches = 4, .trench{5, 6, 24}, .separation{12, 48}}, updateArrangement,
         {.trenches = 4, .trench{6, 6, 24}, .separation{12, 48}, .length = 24}, {widthModified}},
        {"more trenches, too close", {.trenches = 3, .trench{3, 6, 24}, .separation{12, 24}}, applyTrenchCount,
         {.trenches = 3, .trench{4, 6, 24}, .separation{12, 24}, .length = 12}, {widthModified}},
        {"more across", {.configuration = twoColumns, .pipes = 2, .trenches = 4, .trench{5, 6, 24}, .separation{12, 30},
                         .length = 20},
         updateArrangement, {.configuration = twoColumns, .pipes = 2, .trenches = 4, .trench{5, 6, 30},
                                              .separation{12, 30}, .length = 20}, {widthModified}},
        {"more across, offset",
         {.configuration = twoColumns, .pipes = 4, .trenches = 3, .trench{4, 6, 24}, .separation{12, 24},
          .length = 10, .offset = true},
         updateArrangement, {.configuration = twoColumns, .pipes = 4, .trenches = 3, .trench{5, 6, 36},
                                              .separation{12, 24}, .length = 15, .offset = true}, {widthModified}},
        {"offset pipes closer together leave the field as it is",
         {.configuration = twoColumns, .pipes = 4, .trenches = 5, .trench{5, 6, 36}, .length = 25, .offset = true},
         updateArrangement, {.configuration = twoColumns, .pipes = 4, .trenches = 5, .trench{5, 6, 36},
                                              .length = 25, .offset = true}, {}},
        {"more above each other", {.pipes = 4, .trench{20, 5, 8}, .separation{24, 12}}, updateArrangement,
         {.pipes = 4, .trench{20, 8, 8}, .separation{24, 12}, .length = 20}, {depthModified}},
    };
    for (const auto &row : rows) {
        Document document;
        document.trenchConfiguration = row.before.configuration;
        document.pipesPerTrench = row.before.pipes;
        document.numberOfTrenches = row.before.trenches;
        document.trenchDimension = row.before.trench;
        document.pipeSeparation = row.before.separation;
        document.fieldArea[0] = row.before.length;
        document.offsetPipes = row.before.offset;
        EXPECT_EQ(row.change(document), row.notices) << row.name;
        EXPECT_EQ(document.trenchConfiguration, row.after.configuration) << row.name;
        EXPECT_EQ(document.pipesPerTrench, row.after.pipes) << row.name;
        EXPECT_EQ(document.numberOfTrenches, row.after.trenches) << row.name;
        EXPECT_EQ(document.trenchDimension, row.after.trench) << row.name;
        EXPECT_EQ(document.fieldArea[0], row.after.length) << row.name;
        EXPECT_EQ(document.offsetPipes, row.after.offset) << row.name;
    }
}

// In fixed mode the number of trenches is length / separation rounded down, but at least 1: 100 /
// 15 gives 6, and 14.9 / 15 still gives 1. The given length must come out unchanged.
TEST(TrenchRules, letTheTrenchesFollowAFixedField)
{
    const double metre = 1 / 0.3048;
    // Lengths rounded by a metric display must not cost a trench. 6.10 m is 20.013 ft, so 120 ft
    // holds 5.996 trenches and counts as 6; 9.1 m is 29.86 ft and counts as 3 × 10. The allowance
    // is small: 119 / 20 = 5.95 stays 5.
    const double rows[][3] = {
        {100, 15, 6}, {14.9, 15, 1}, {42.7 * metre, 6.1 * metre, 7},
        {120, 6.10 * metre, 6}, {9.1 * metre, 10, 3}, // boxes show 20 ft as 6.10 m and 30 ft as 9.1 m
        {119, 20, 5}, {1200, 3, 400}};
    for (const auto &[length, separation, trenches] : rows) {
        Document document;
        document.fixedLengthMode = true;
        document.fieldArea[0] = length;
        document.trenchDimension[0] = separation;
        updateArrangement(document);
        EXPECT_EQ(document.numberOfTrenches, trenches) << length << ' ' << separation;
        EXPECT_EQ(document.fieldArea[0], length);
    }
}

// Enters a field measure as a user does. The value has to be in fieldArea first, because the call
// after it is told only which measure was typed.
static void type(Document &document, FieldMeasure measure, double value)
{
    document.fieldArea[measure] = value;
    storeTypedFieldAreaAndFitPipes(document, measure);
}

// The field stays 20 by 400 ft while the least separation changes, and the number of trenches
// gives way. Three pipes side by side need 24 + 12 in. = 3 ft, so 20 / 3 leaves 6 trenches.
TEST(TrenchRules, keepAFixedFieldWhenThePipesChange)
{
    const struct {
        const char *name;
        std::function<void(Document &)> change;
        double separation;
        int trenches;
    } rows[] = {
        {"three side by side", [](Document &d) { applyConfigurationPreset(d, threeColumns); }, 3, 6},
        {"and further apart",
         [](Document &d) {
             applyConfigurationPreset(d, threeColumns);
             // Two gaps of 20 in. make the trench 40 in. wide; with another 20 in. between
             // trenches that is 5 ft, so 4 trenches fit.
             d.pipeSeparation[sideBySide] = 20;
             updateArrangement(d);
         },
         5, 4},
        {"offset",
         [](Document &d) {
             applyConfigurationPreset(d, twoColumns);
             choosePipesPerTrench(d, 4);
             // The width is 12 + 6 in.; with 12 in. between trenches that makes 2.5 ft, and 20 /
             // 2.5 = 8.
             chooseOffset(d, true);
         },
         2.5, 8},
        {"a wide trench",
         [](Document &d) {
             // 300 + 12 in. is 26 ft, more than the field has, and yet one trench remains.
             d.trenchDimension[trenchWidth] = 300;
             applyTrenchMeasure(d, trenchWidth);
         },
         26, 1},
        {"a look at three side by side",
         [](Document &d) {
             applyConfigurationPreset(d, threeColumns);
             // Going back to one column must return the separation to the entered 2 ft, not leave
             // it at the 3 ft that three columns needed.
             applyConfigurationPreset(d, singleColumn);
         },
         2, 10},
    };
    for (const auto &row : rows) {
        Document document;
        document.trenchDimension = {2, 6, 12};
        document.numberOfTrenches = 10;
        // Must follow the two lines above it and precede the switch: it makes the field 10 × 2 =
        // 20 ft long, which the switch then holds fixed.
        document.fitFieldToTrenches();
        switchFixedArea(document, true);
        row.change(document);
        EXPECT_EQ(document.fieldArea, (std::array<double, 2>{20, 400})) << row.name;
        EXPECT_DOUBLE_EQ(document.trenchDimension[trenchSeparation], row.separation) << row.name;
        EXPECT_EQ(document.numberOfTrenches, row.trenches) << row.name;
    }
}

// Calculate stores the length of the sized trenches in the same place as the user's measures of a given field.
TEST(TrenchRules, restoreTheMeasuresOfAFixedField)
{
    // "typed" runs while the area is fixed, "meanwhile" after it has been released. Measures that
    // were typed return when it is fixed again, and those never typed take the current values:
    // with 8 trenches 20 ft apart the length becomes 160, but a typed 70 returns and leaves room
    // for 3.
    const struct {
        const char *name;
        std::function<void(Document &)> typed, meanwhile;
        std::array<double, 2> after;
        int trenches;
    } rows[] = {
        {"nothing", [](Document &) {}, [](Document &) {}, {100, 300}, 5},
        {"nothing, and more trenches", [](Document &) {},
         [](Document &d) { d.numberOfTrenches = 8; applyTrenchCount(d); }, {160, 300}, 8},
        {"its width", [](Document &d) { type(d, alongTrench, 170); }, [](Document &) {}, {100, 170}, 5},
        {"both", [](Document &d) { type(d, alongTrench, 170); type(d, acrossTrenches, 70); },
         [](Document &d) { d.numberOfTrenches = 8; applyTrenchCount(d); }, {70, 170}, 3},
        {"another length later", [](Document &d) { type(d, acrossTrenches, 70); },
         [](Document &d) { type(d, acrossTrenches, 120); }, {120, 300}, 6},
        {"less than one trench needs", [](Document &) {},
         [](Document &d) { type(d, acrossTrenches, 15); }, {15, 300}, 1},
    };
    for (const auto &row : rows) {
        Document document;
        document.numberOfTrenches = 5;
        document.fitFieldToTrenches();
        switchFixedArea(document, true);
        row.typed(document);
        switchFixedArea(document, false);
        row.meanwhile(document);
        // Stands in for the result of Calculate. A typed 170 must win over this 300, while an
        // untyped measure keeps the 300.
        document.fieldArea[alongTrench] = 300;
        switchFixedArea(document, true);
        EXPECT_EQ(document.fieldArea, row.after) << row.name;
        EXPECT_EQ(document.numberOfTrenches, row.trenches) << row.name;
    }
}

// At one foot per layer, 5 pipes need 5 ft. The depth follows the larger of this need and the
// typed depth, so it also goes down again, though not below what was typed. Only a raise brings a
// notice; the way back is silent.
TEST(TrenchRules, bringTheTypedDepthBackOnceItFits)
{
    Document document;
    document.trenchDimension[trenchDepth] = 3;
    EXPECT_EQ(choosePipesPerTrench(document, 5), Notices{depthModified});
    EXPECT_EQ(document.trenchDimension[trenchDepth], 5);
    EXPECT_EQ(choosePipesPerTrench(document, 4), Notices{}); // still too many pipes for 3 ft
    EXPECT_EQ(document.trenchDimension[trenchDepth], 4);
    EXPECT_EQ(choosePipesPerTrench(document, 2), Notices{});
    EXPECT_EQ(document.trenchDimension[trenchDepth], 3);
    choosePipesPerTrench(document, 5);
    // A depth entered while the old one is raised replaces the remembered 3 ft. With 2 pipes the
    // trench therefore stays at 7 ft.
    document.trenchDimension[trenchDepth] = 7;
    applyTrenchMeasure(document, trenchDepth);
    choosePipesPerTrench(document, 2);
    EXPECT_EQ(document.trenchDimension[trenchDepth], 7);
}

// Enters one trench measure; the rule must be told which one, as it takes the new value as the
// user's wish.
static void measure(Document &document, TrenchMeasure measure, double value)
{
    document.trenchDimension[measure] = value;
    applyTrenchMeasure(document, measure);
}

static void separate(Document &document, PipeSeparation separation, double inches)
{
    document.pipeSeparation[separation] = inches;
    updateArrangement(document);
}

// The resistance is calculated from the pipe and flow now in the document, so callers change those
// first. updateRequestedPipe comes last, when the new resistance is in place.
static void renewResistance(Document &document)
{
    document.pipeResistance = calculatePipeResistance(document);
    updateRequestedPipe(document);
}

// The order matters: the diameters follow from the index, a coil may then replace the pipe and its
// diameters, and the resistance has to be that of the pipe that is finally used.
static void pickSize(Document &document, int size)
{
    document.pipeSizeIndex = size;
    document.setCatalogueDiameters();
    replacePipeTooWideForCoil(document);
    renewResistance(document);
}

static void pickFlow(Document &document, FlowRegime flow)
{
    document.flowRegime = flow;
    renewResistance(document);
}

// One string for the inputs of a document, so that a test can compare everything at once without
// naming the members. The same document serves as both arguments.
static QString inputs(const Document &document)
{
    return basisOf(document, document).inputs;
}

// Each row makes a change that forces other measures to move, then undoes only that change. Pipes
// 120 in. apart, for example, push the trenches to 120 + 120 in. = 20 ft; back at 24 in. the
// trenches must again be 4 ft apart.
TEST(TrenchRules, restoreAllInputsWhenASettingIsUndone)
{
    const struct {
        const char *name;
        std::function<void(Document &)> there, back;
    } rows[] = {
        {"at pipes further apart", [](Document &d) { separate(d, sideBySide, 120); },
         [](Document &d) { separate(d, sideBySide, 24); }},
        {"at offset pipes", [](Document &d) { chooseOffset(d, true); }, [](Document &d) { chooseOffset(d, false); }},
        {"at a given area that holds less", [](Document &d) { switchFixedArea(d, true); },
         [](Document &d) { switchFixedArea(d, false); }},
        {"at a coil with another flow",
         [](Document &d) { applyConfigurationPreset(d, lyingCoil); pickFlow(d, laminarFlow); },
         [](Document &d) {
             // The flow is set back while the coil is still there, so the larger pipe that returns
             // with the straight pipes must have the resistance of this flow. The preset puts 2
             // pipes in a trench, hence the choice of 4 after it.
             pickFlow(d, turbulentFlow);
             applyConfigurationPreset(d, twoColumns);
             choosePipesPerTrench(d, 4);
         }},
    };
    for (const auto &row : rows) {
        Document document;
        switchFixedArea(document, true);
        // At 4 ft apart, 24 ft hold only 6 of the 12 trenches set below, so fixing the area later
        // really reduces their number.
        type(document, acrossTrenches, 24);
        switchFixedArea(document, false);
        pickSize(document, oneAndAHalfInchPipe);
        separate(document, sideBySide, 24);
        applyConfigurationPreset(document, twoColumns);
        choosePipesPerTrench(document, 4);
        measure(document, trenchSeparation, 4);
        document.numberOfTrenches = 12;
        applyTrenchCount(document);
        const QString before = inputs(document);
        row.there(document);
        // Without a real change in between, the comparison after undoing it would prove nothing.
        EXPECT_NE(inputs(document), before) << row.name;
        row.back(document);
        EXPECT_EQ(inputs(document), before) << row.name;
    }
}

// The sized and the given field each keep their own inputs, and switching between them must not
// mix the two. 125 ft still hold 6 trenches 20 ft apart, as the sized field has.
TEST(TrenchRules, keepTheSizedFieldWhileAFixedOneIsEdited)
{
    for (const bool slab : {false, true}) {
        Document document(slab);
        document.numberOfTrenches = 6;
        document.fitFieldToTrenches();
        const QString sized = inputs(document);
        switchFixedArea(document, true);
        type(document, acrossTrenches, slab ? 170 : 125); // the number of trenches stays, but a slab gets more pipes
        type(document, alongTrench, 300);
        const QString given = inputs(document);
        // The second pass finds what only goes wrong once both states have been stored and
        // fetched.
        for (int look = 0; look < 2; ++look) {
            switchFixedArea(document, false);
            EXPECT_EQ(inputs(document), sized) << slab;
            switchFixedArea(document, true);
            EXPECT_EQ(inputs(document), given) << slab;
        }
    }
}

// Fixing 400 ft turns the 12 trenches into 400 / 20 = 20. Releasing the field must bring back the
// sized inputs, here with results already present.
TEST(TrenchRules, restoreTheSizedTrenchesAfterALargerFixedField)
{
    Document document;
    document.numberOfTrenches = 12;
    document.fitFieldToTrenches();
    HorizontalResults results;
    results.requiredLength = {1500, 2500};
    document.replaceResults(results);
    // Taken after the results are in place, so whatever they change belongs to the state to be
    // restored.
    const QString sized = inputs(document);
    switchFixedArea(document, true);
    type(document, acrossTrenches, 400);
    EXPECT_EQ(document.numberOfTrenches, 20);
    switchFixedArea(document, false);
    EXPECT_EQ(inputs(document), sized);
}

// Two different edits applied in either order must end in the same inputs. This fails if a
// correction made for the first edit is later taken for something the user entered.
TEST(TrenchRules, buildTheSameInWhateverOrderItIsEntered)
{
    using Edit = std::function<void(Document &, int value)>;
    // The values run from 1 to 20. The number of pipes is built from whole layers, 1 to 6 of them,
    // for the current configuration; with 2 pipes per layer, a value of 8 gives 2 × 2 + 2 = 6
    // pipes.
    const Edit edits[] = {
        [](Document &d, int value) { choosePipesPerTrench(d, value % 6 * d.pipesPerLayer() + d.pipesPerLayer()); },
        [](Document &d, int value) { chooseOffset(d, value % 2); },
        [](Document &d, int value) { measure(d, trenchSeparation, value); },
        [](Document &d, int value) { measure(d, trenchDepth, value); },
        [](Document &d, int value) { measure(d, trenchWidth, 2 * value); },
        [](Document &d, int value) { separate(d, betweenLayers, 2 * value); },
        [](Document &d, int value) { separate(d, sideBySide, 2 * value); },
        [](Document &d, int value) { pickSize(d, value % 4 + threeQuarterInchPipe); },
        [](Document &d, int value) {
            // In a fixed field the number of trenches is a result, so the length is edited
            // instead.
            if (d.fixedLengthMode)
                return type(d, acrossTrenches, 10 * value);
            d.numberOfTrenches = value;
            applyTrenchCount(d);
        },
    };
    // The default seed gives the same sequence in each run, so a round named in a failure can be
    // repeated.
    std::mt19937 random;
    // Gives 1 to most, both included; uses as an index subtract 1.
    const auto upTo = [&random](size_t most) { return int(random() % most) + 1; };
    for (int round = 0; round < 2000; ++round) {
        Document document;
        applyConfigurationPreset(document, TrenchConfiguration(upTo(3) - 1));
        switchFixedArea(document, round % 2);
        for (int before = upTo(5); before > 0; --before)
            edits[upTo(std::size(edits)) - 1](document, upTo(20));
        const int one = upTo(std::size(edits)) - 1, other = upTo(std::size(edits)) - 1, value = upTo(20);
        // With the same edit twice, both orders would be identical.
        if (one == other)
            continue;
        // Copied after the shared edits and before the two under test, so both documents start
        // with the same history and not just the same visible measures.
        Document inOtherOrder = document;
        edits[one](document, value);
        edits[other](document, value);
        edits[other](inOtherOrder, value);
        edits[one](inOtherOrder, value);
        EXPECT_EQ(inputs(document), inputs(inOtherOrder)) << round << ": " << one << " and " << other;
    }
}

TEST(TrenchRules, acceptTheLeastSeparationAsItsBoxShowsIt)
{
    for (int width = 20; width <= 60; ++width) { // cm
        Document document;
        measure(document, trenchWidth, width / 2.54);
        // Far too small on purpose: the rule raises it to the least separation for this width.
        measure(document, trenchSeparation, 0.1);
        const double shown = std::round(document.trenchDimension[trenchSeparation] * 30.48) / 100; // m
        document.trenchDimension[trenchSeparation] = shown / 0.3048;
        EXPECT_EQ(applyTrenchMeasure(document, trenchSeparation), Notices{}) << width;
    }
    Document usual;
    applyConfigurationPreset(usual, twoColumns); // 12 in. apart, which boxes show as 30 cm
    // 30 cm is 11.81 in., slightly less than the gap of 12 in. needs. The width goes back to
    // exactly 12, silently.
    usual.trenchDimension[trenchWidth] = 30 / 2.54;
    EXPECT_EQ(applyTrenchMeasure(usual, trenchWidth), Notices{});
    EXPECT_EQ(usual.trenchDimension[trenchWidth], 12);
}

// A given field has a straight pipe in place of the coil. The engineer may only look at this field, or change something
// before the coil returns.
TEST(TrenchRules, restoreTheCoilAfterAFixedField)
{
    // What happens in the fixed field decides whether the coil returns. Picking pipes or a
    // configuration replaces it, and the width is then 12 in.; editing measures or the pipe size
    // doesn't. Notices for the coil come only on its return: 20 in. is raised to 36 then, and a
    // pipe too wide is reported then.
    const struct {
        const char *name;
        TrenchConfiguration coil;
        std::function<void(Document &)> meanwhile;
        TrenchConfiguration after;
        double width; // in
        int trenches = 3;
        Notices notices = {};
    } rows[] = {
        {"a look", lyingCoil, [](Document &) {}, lyingCoil, 40},
        {"a look, standing", standingCoil, [](Document &) {}, standingCoil, 40},
        {"two looks", lyingCoil,
         [](Document &d) {
             switchFixedArea(d, false);
             switchFixedArea(d, true);
         },
         lyingCoil, 40},
        {"the straight pipe is picked", lyingCoil, [](Document &d) { applyConfigurationPreset(d, singleColumn); },
         singleColumn, 12},
        {"more pipes are picked", lyingCoil, [](Document &d) { choosePipesPerTrench(d, 4); }, singleColumn, 12},
        {"a wide trench is typed", lyingCoil, [](Document &d) { measure(d, trenchWidth, 48); }, lyingCoil, 48},
        {"a narrow one",
         lyingCoil,
         [](Document &d) { measure(d, trenchWidth, 20); },
         lyingCoil,
         36,
         3,
         {widthModified}},
        {"a longer field is typed", lyingCoil, [](Document &d) { type(d, acrossTrenches, 60); }, lyingCoil, 40, 5},
        {"a pipe too wide for coils is picked",
         lyingCoil,
         [](Document &d) { pickSize(d, oneAndAHalfInchPipe); },
         lyingCoil,
         40,
         3,
         {pipeTooLarge}},
    };
    for (const auto &row : rows) {
        Document document;
        applyConfigurationPreset(document, row.coil);
        // Drops what the preset recorded as requested, so that the values assigned below count as
        // the entered ones.
        document.requested.reset();
        document.slinkyDimension[loopPitch] = 18;
        document.numberOfTrenches = 3;
        document.trenchDimension = {12, 5, 40};
        // 3 × 12 = 36 ft. The row that types 60 ft gets 60 / 12 = 5 trenches and keeps them after
        // the switch back.
        document.fitFieldToTrenches();
        EXPECT_EQ(switchFixedArea(document, true), Notices{}) << row.name;
        EXPECT_EQ(document.trenchConfiguration, singleColumn) << row.name;
        row.meanwhile(document);
        EXPECT_EQ(switchFixedArea(document, false), row.notices) << row.name;
        EXPECT_EQ(document.trenchConfiguration, row.after) << row.name;
        EXPECT_EQ(document.trenchDimension, (std::array<double, 3>{12, 5, row.width})) << row.name;
        // The straight pipe has no use for the pitch, but it must survive until the coil returns.
        EXPECT_EQ(document.slinkyDimension[loopPitch], 18) << row.name;
        EXPECT_EQ(document.numberOfTrenches, row.trenches) << row.name;
    }
}

TEST(TrenchRules, keepAllTrenchesAndPipesInAFixedField)
{
    Document trenches, slab(true);
    trenches.numberOfTrenches = 10;
    trenches.trenchDimension[trenchSeparation] = 1.5;
    trenches.fitFieldToTrenches();
    applyConfigurationPreset(trenches, twoColumns); // moves the trenches apart
    const int lines = slab.slabPipeLines;
    for (Document *document : {&trenches, &slab})
        switchFixedArea(*document, true);
    EXPECT_EQ(trenches.numberOfTrenches, 10);
    EXPECT_EQ(slab.fieldArea, Document(true).fieldArea);
    EXPECT_EQ(slab.slabPipeLines, lines);
}

// A coil takes pipes up to 1 in.; a wider one is replaced by the 3/4 in. pipe, and the notice
// tells the user.
TEST(TrenchRules, giveCoilsASmallPipe)
{
    Document document;
    document.pipeSizeIndex = oneAndAQuarterInchPipe;
    EXPECT_EQ(applyConfigurationPreset(document, lyingCoil), Notices{pipeTooLarge});
    EXPECT_EQ(document.pipeSizeIndex, threeQuarterInchPipe);
    EXPECT_EQ(document.pipeDiameter, (std::array<double, 2>{1.05, 0.859}));
    // The widest size that stays, so no notice is due.
    document.pipeSizeIndex = oneInchPipe;
    EXPECT_EQ(replacePipeTooWideForCoil(document), Notices{});
    document.pipeTypeIndex = 10; // only made from 2 1/2 in. on
    document.pipeSizeIndex = 8;
    EXPECT_EQ(replacePipeTooWideForCoil(document), Notices{pipeTooLarge});
    EXPECT_EQ(document.pipeDiameter, (std::array<double, 2>{1.05, 0.859}));
}

TEST(TrenchRules, countTheLinesOfASlabAndFitItsLayers)
{
    // The slab is 120 ft across, and 120 / spacing is rounded with halves going to the even
    // number: 48 gives 2.5 and so 2, 16 gives 7.5 and so 8. The count stays within 1 and 32767,
    // and a spacing of 0 leaves the 6 lines as they were.
    const std::pair<double, int> rows[] = {{20, 6}, {48, 2}, {16, 8}, {500, 1}, {1e-6, 32767}, {0, 6}};
    for (const auto &[spacing, lines] : rows) {
        Document document(true);
        document.slabPipeSpacing = spacing;
        updateSlabPipeLines(document);
        EXPECT_EQ(document.slabPipeLines, lines) << spacing;
    }
    Document document(true);
    const QString before = inputs(document);
    type(document, acrossTrenches, 200);
    EXPECT_NE(inputs(document), before);
    type(document, acrossTrenches, 120);
    EXPECT_EQ(inputs(document), before);
    document.slabDepth = 3;
    EXPECT_EQ(applySlabDepth(document), Notices{});
    // This layer needs a depth of 2.5 + 1 = 3.5, more than the 3 entered, so the depth is raised
    // with a notice.
    document.slabLayerThickness[0] = 2.5;
    EXPECT_EQ(updateArrangement(document), Notices{depthModified});
    EXPECT_EQ(document.slabDepth, 3.5);
    // Now 1.5 would do, and the depth returns to the entered 3 rather than to the least possible
    // one.
    document.slabLayerThickness[0] = 0.5;
    EXPECT_EQ(updateArrangement(document), Notices{});
    EXPECT_EQ(document.slabDepth, 3);
}
