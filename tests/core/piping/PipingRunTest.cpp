/*
 * Checks the piping calculation against physical rules rather than against stored numbers, on
 * short written networks, random trees and whole modules. A test builds a document with networkOf
 * or addModule, changes pipes, flows or limits, and hands it to calculated, which gives back
 * notices, a complete flag and an optional document. expectSolved holds the checks for a run that
 * must succeed: the flows add up, and all paths lose the same head. Later tests cover faulty
 * networks, cancelling and purge automation, which may change flows and pipe sizes. The last test
 * calls the header sizing directly, with a flow rate set by hand.
 */
#include "Networks.h"

#include "core/base/Texts.h"
#include "core/piping/HeaderSizing.h"
#include "core/piping/PumpLinks.h"

#include <gtest/gtest.h>
#include <random>

static QString noSolution()
{
    return modResource::GetResString(Text::DoesNotConverge);
}

static double flowIn(const PipingUnit &unit, PipeSide side, FlowCase flowCase)
{
    return unit.pipeSection[side].pipeFlowInfo[flowCase].flowRate;
}

// Returns the pressure drop of a pipe with its fittings in the purge case.
static double dropIn(const PipingUnit &unit, PipeSide side)
{
    double drop = unit.pipeSection[side].pipeFlowInfo[purgeFlow].pressureDrop;
    // pipeOfFittings assigns each category to one of the two pipes, so no fitting is counted twice
    // when the drops of both sides are added up.
    for (int category = 0; category < unit.fittingCategoryCount; ++category) {
        for (const PipeFitting &fitting : unit.fittingList[category])
            drop += pipeOfFittings(category) == side ? fitting.fittingFlowInfo[purgeFlow].pressureDrop : 0;
    }
    return drop;
}

// Checks that no flow gets lost. An element's supply pipe carries as much as the supply pipes of all its children. In a
// reverse-return header, the two pipes of each pair together carry the whole flow of the header.
static void expectFlowsAddUp(const PipingDocument &document)
{
    const std::vector<PipingUnit> &units = document.network.units;
    for (const FlowCase flowCase : flowCases) {
        // The tolerance scales with the flow. In a case without flow it is zero, so the sums must
        // then match exactly.
        const double tolerance = 1e-7 * document.flowRate[flowCase];
        for (const PipingUnit &unit : units) {
            const double supply = flowIn(unit, supplyPipe, flowCase), back = flowIn(unit, returnPipe, flowCase);
            ASSERT_TRUE(supply >= 0 && back >= 0) << unit.key.toStdString();
            // An element without children has nothing to pass on, so it is compared with itself
            // and the check below holds trivially.
            double passedOn = unit.children.empty() ? supply : 0;
            for (const int child : unit.children)
                passedOn += flowIn(units[child], supplyPipe, flowCase);
            ASSERT_NEAR(passedOn, supply, tolerance) << unit.key.toStdString();
            // Each root carries the full flow of the document, not a share of it, however many
            // roots there are. The value is copied, not summed, so it must be equal to the last
            // bit.
            if (unit.parent == PipingNetwork::none) {
                ASSERT_EQ(supply, document.flowRate[flowCase]);
            } else if (unit.isReverseReturn()) {
                const PipingUnit &above = units[unit.parent];
                // The pair above adds its return flow only if it is part of the header itself.
                // Take P(C R(C R(C))) with a flow of 1 in each circuit: the P supplies 3, the
                // first R has 2 in supply and 1 in return, the second 1 and 2. The sum stays 3 all
                // along.
                const double backAbove = above.isReverseReturn() ? flowIn(above, returnPipe, flowCase) : 0;
                ASSERT_NEAR(supply + back, flowIn(above, supplyPipe, flowCase) + backAbove, tolerance);
            } else {
                ASSERT_EQ(back, supply);
            }
        }
    }
}

// Checks that all paths through a tree have the same pressure drop. Each path leads to one
// of the last circuits and back.
static void expectAllPathsLoseTheSameHead(const PipingNetwork &network)
{
    for (const int root : network.roots) {
        const std::vector<int> tree = network.subTree(root);
        // Both vectors are indexed by place in network.units, not by position in the tree.
        // returnHeaderBehind holds the drop of all return pipes of the header below an element,
        // lost the drop on the path so far.
        std::vector<double> returnHeaderBehind(network.units.size()), lost(network.units.size());
        // Going backwards reaches children before their parents, so the value of a pair is final
        // before its parent takes it over. The plain assignment relies on a parent having no more
        // than one reverse-return child, which randomShape observes.
        for (auto place = tree.rbegin(); place != tree.rend(); ++place) {
            if (const PipingUnit &unit = network.units[*place]; unit.isReverseReturn())
                returnHeaderBehind[unit.parent] = returnHeaderBehind[*place] + dropIn(unit, returnPipe);
        }
        const double total = network.units[root].flowResults[purgeFlow].branchTotalPressureDrop;
        // Here parents must come before their children, as lost[unit.parent] is read for each
        // element below the root.
        for (const int place : tree) {
            const PipingUnit &unit = network.units[place];
            lost[place] = (place == root ? 0 : lost[unit.parent]) + dropIn(unit, supplyPipe);
            // Water that leaves a circuit in a reverse-return header flows on through the return
            // pipes of the deeper pairs. In P(C R(C R(C))) the first circuit passes both return
            // pipes and no supply pipe of the header, the last one both supply pipes and no return
            // pipe. A pair of the header adds only its supply pipe here, since its return pipe is
            // not on the way of its own circuits.
            if (!unit.isReverseReturn())
                lost[place] += dropIn(unit, returnPipe) + (place == root ? 0 : returnHeaderBehind[unit.parent]);
            if (unit.children.empty()) {
                ASSERT_NEAR(lost[place], total, 1e-6 * total) << unit.key.toStdString();
            }
        }
    }
}

// Calculates the document and applies both checks to the result. It demands a run without notices,
// so it suits only networks that are free of faults.
static void expectSolved(const PipingDocument &document)
{
    const PipingRun run = calculated(document);
    EXPECT_TRUE(run.notices.empty());
    // An incomplete run ends the function here, before the document is dereferenced.
    ASSERT_TRUE(run.complete);
    expectFlowsAddUp(*run.document);
    expectAllPathsLoseTheSameHead(run.document->network);
}

// Builds the text of a random network that the calculation must accept: every branch ends in a
// circuit, and each reverse-return pair has a circuit in parallel. Each nested call lowers the
// depth by one, which ends the recursion.
static QString randomShape(std::mt19937 &random, int depth)
{
    // In one of three calls this adds another sibling. It never yields a bare R, so a level keeps
    // at most one reverse-return pair.
    const auto sometimesMore = [&] { return random() % 3 ? QString() : ' ' + randomShape(random, depth - 1); };
    if (depth <= 0)
        return "C";
    switch (random() % 4) {
    case 0:
        return "C(" + randomShape(random, depth - 1) + ')';
    case 1:
        return "P(" + randomShape(random, depth - 1) + ' ' + randomShape(random, depth - 1) + sometimesMore() + ')';
    // Two of the four numbers lead here, so about half of the choices are reverse-return headers.
    default:
        QString header = randomShape(random, depth - 1);
        // The header grows from its far end outwards, by 2 to 6 pairs, as fewer than 2 would be
        // refused. With two pairs, "C" may become "C R(C)", then "R(C R(C)) C", and at last "P(R(C
        // R(C)) C)", which has three circuits.
        for (unsigned pairs = 2 + random() % 5; pairs > 0; --pairs)
            header = (random() % 2 ? "C R(" + header + ')' : "R(" + header + ") C") + sometimesMore();
        return "P(" + header + ')';
    }
}

TEST(PipingRun, conservesFlowAndBalancesHeadOnRandomTrees)
{
    for (unsigned seed = 0; seed < 200; ++seed) {
        // Names the seed in a failure, so that the failing tree can be run alone.
        SCOPED_TRACE(seed);
        std::mt19937 random(seed);
        // Two roots of different depth, as each root must be solved on its own with the whole
        // flow.
        PipingDocument document = networkOf(randomShape(random, 3) + ' ' + randomShape(random, 2));
        for (PipingUnit &unit : document.network.units) {
            for (Pipe &pipe : unit.pipeSection) {
                // Headers may get the length 0 and then lose no head in the pipe itself. Circuits
                // get 150 to 449, because one whose pipes both have no length is refused.
                pipe.length = unit.isCircuit() ? 150 + random() % 300 : random() % 4 * 10;
                pipe.choose({int(unit.isCircuit() ? 3 + random() % 3 : 8 + random() % 3), pipeSDR11});
            }
            unit.fittingList[random() % 3][0].eqvLength = random() % 10;
        }
        expectSolved(document);
    }
}

TEST(PipingRun, solvesModulesOfAnySize)
{
    // The last two fields have defaults, so only the rows that need several circuits per loop or
    // per row name them.
    const struct {
        int circuits, headerSize;
        ReturnType returnType;
        int perLoop = 1, perRow = 1;
    } rows[] = {
        {20, 6, reverseReturn},         {30, 7, reverseReturn},   {32, 7, reverseReturn},
        {200, 5, reverseReturn},        {12, 7, reverseReturn, 3}, {80, 7, directReturn, 1, 80},
        {3000, 21, reverseReturn},      {3000, 21, directReturn}, {3000, 7, reverseReturn},
        {3000, 3, directReturn},
    };
    for (const auto &row : rows) {
        SCOPED_TRACE(testing::Message() << row.circuits << " circuits on size " << row.headerSize);
        PipingDocument document;
        // The flow grows with the number of circuits, so each circuit gets a similar share in a
        // small and in a vast module. For 20 circuits the rates are 40, 60 and 120, for 3000 they
        // are 6000, 9000 and 18000.
        document.flowRate = {2.0 * row.circuits, 3.0 * row.circuits, 6.0 * row.circuits};
        addModule(document, ghxModule,
                  {.returnType = row.returnType, .sectionOutletNumber = row.circuits,
                   .sectionOutletPipeSize = row.headerSize, .circuitsPerParallelLoop = row.perLoop,
                   .circuitsPerOneWayLength = row.perRow},
                  "", "");
        expectSolved(document);
    }
}

TEST(PipingRun, givesACircuitThatStandsAloneAtItsOutletAsMuchAsTheOthers)
{
    // The third level of this header has one circuit where the others have three, 13 circuits in
    // all.
    PipingDocument document = networkOf("P(C C C R(C C C R(C R(C C C R(C C C)))))");
    const auto circuits = std::ranges::count_if(document.network.units, &PipingUnit::isCircuit);
    for (PipingUnit &unit : document.network.units) {
        for (Pipe &pipe : unit.pipeSection) {
            pipe.length = unit.isCircuit() ? 300 : 10;
            pipe.choose({unit.isCircuit() ? 4 : 9, pipeSDR11});
        }
    }
    const PipingRun run = calculated(document);
    for (const PipingUnit &unit : run.document.value().network.units) {
        if (unit.isCircuit()) {
            // The header pipes are short and wide compared with the circuits, so an even share for
            // each of the 13 is expected, apart from the small tolerance.
            EXPECT_NEAR(unit.pipeSection[supplyPipe].pipeFlowInfo[purgeFlow].flowRate,
                        document.flowRate[purgeFlow] / circuits, 0.07);
        }
    }
}

TEST(PipingRun, solvesAnyNumberOfHeaders)
{
    PipingDocument document = networkOf("P");
    // The modules all hang below the same root and have 3 to 7 outlets in turn. Five modules have
    // 25 outlets, so the 60 have 300.
    for (int module = 0; module < 60; ++module)
        addModule(document, ghxModule, {.sectionOutletNumber = 3 + module % 5}, "", "PKey - 0");
    document.flowRate = {900, 1000, 1800};
    expectSolved(document);
}

TEST(PipingRun, tellsTheFirstFaultOfARootAndCalculatesTheOthers)
{
    const QString perPair = "*Reverse return system requires \rat least one circuit per pipe pair.";
    const QString inParallel = " requires \rat least one circuit in parallel with each Reverse Return pipe pair.";
    // The two texts differ only in the case of one word. The first is for the pair with which a
    // header begins, the second for a pair further down.
    const QString atFirst = "*Reverse return system" + inParallel, later = "*Reverse Return System" + inParallel;
    const QString open = "*Open loop detected.  Please close all loops by adding circuits.";
    const QString noPipe = "*Pipe without length or inner diameter.  Please modify design and recalculate.";
    // Keys are numbered through the whole shape from 0, whatever the kind. In "P(C P P)" both
    // inner pairs are open, but only the first, "PKey - 2", is told. The default spoil changes
    // nothing.
    const struct {
        const char *shape;
        std::vector<PipingNotice> notices;
        void (*spoil)(PipingUnit &last) = [](PipingUnit &) {};
    } rows[] = {
        {"P(C P P)", {{open, "PKey - 2"}}},
        {"P(C R(C R))", {{open, "PRRKey - 4"}}},
        {"R(C)", {{reverseReturnAtRootLevel, "PRRKey - 0"}}},
        {"P(R(C R(C)))", {{atFirst, "PRRKey - 1"}}},
        {"P(P(C) R(C R(C)))", {{perPair, "PRRKey - 3"}, {atFirst, "PRRKey - 3"}}},
        {"P(R(C R(C)) C R(C R(C)))", {{atFirst, "PRRKey - 1"}}},
        {"P(C R(C))",
         {{"*Reverse Return System requires \ra minimum of 2 cascaded Reverse Return pipe pairs (3 Circuits).",
           "PRRKey - 2"}}},
        {"P(C R(C R(R(C))))", {{later, "PRRKey - 4"}}},
        {"P(C C)", {{noPipe, "CKey - 2"}}, [](PipingUnit &last) { last.pipeSection[returnPipe].pipeDiameter = {}; }},
        {"P(C C)", {{noPipe, "CKey - 2"}}, [](PipingUnit &last) { last.pipeSection[supplyPipe].length = -1; }},
        {"P(C C)", {{noPipe, "CKey - 2"}},
         [](PipingUnit &last) { last.pipeSection[supplyPipe].length = last.pipeSection[returnPipe].length = 0; }},
    };
    for (const auto &row : rows) {
        SCOPED_TRACE(row.shape);
        PipingDocument document = networkOf(row.shape);
        // This must come before the extra circuit is added below, as back() would otherwise be
        // that circuit and not the last element of the shape.
        row.spoil(document.network.units.back());
        // A result that is left over from an earlier calculation.
        document.network.units[0].pipeSection[supplyPipe].pipeFlowInfo[peakLoadFlow].flowRate = 5;
        addCirculationPump(document, keyAt(document, 0));
        // A circuit with its own root, free of faults. It must get its results although the other
        // root is refused.
        addElement(document, UnitType::Circuit, "");
        document.purgeAutomation = PurgeAutomation::FlowAndSize;

        const PipingRun run = calculated(document);
        EXPECT_TRUE(run.notices == row.notices);
        EXPECT_FALSE(run.complete);
        ASSERT_TRUE(run.document);
        const std::vector<PipingUnit> &units = run.document->network.units;
        // The pump is linked to the faulty root. Its flow must be 0 and not the 5 left over from
        // before.
        EXPECT_EQ(run.document->circPump[0].flowRate, 0);
        // Volumes need no solved flow, so they are summed over the children even for the faulty
        // root.
        EXPECT_GT(units.front().branchTotalFluidVolume, units.front().localFluidVolume);
        for (const FlowCase flowCase : flowCases)
            EXPECT_EQ(units.back().flowResults[flowCase].localEquivalentFlowRate, document.flowRate[flowCase]);
    }
}

TEST(PipingRun, tellsOfASizeThatIsNotMadeAndTakesTheStoredDiameters)
{
    const PipingDocument made = networkOf("P(C C)");
    PipingDocument document = made;
    for (PipingUnit &unit : document.network.units) {
        // Set directly and not through choose, so the diameters stay those of the former size. The
        // results must therefore equal those of the unchanged network.
        unit.pipeSection[returnPipe].pipeSize = 2;
        unit.pipeSection[returnPipe].pipeType = pipeRAUPEX;
    }
    const PipingRun run = calculated(document);
    // All three elements have the impossible size, but one notice at the first of them is enough.
    // The run still counts as complete.
    ASSERT_EQ(run.notices.size(), 1u);
    EXPECT_TRUE(run.notices[0].text.startsWith("RAUPEX pipe doesn't come in the size 5/8 in. (17 mm)."));
    EXPECT_EQ(run.notices[0].key, "PKey - 0");
    EXPECT_TRUE(run.complete);
    EXPECT_TRUE(run.document->network.units[0].flowResults == calculated(made).document->network.units[0].flowResults);
}

TEST(PipingRun, endsWithoutADocumentWhereNoNumbersMakeSense)
{
    // Rows without a key expect a notice that belongs to no element.
    const struct {
        const char *what;
        void (*spoil)(PipingDocument &);
        const char *key = "";
    } rows[] = {
        {"no viscosity", [](PipingDocument &document) { document.fluid.fluidViscosity = 0; }},
        {"no density", [](PipingDocument &document) { document.fluid.fluidDensity = 0; }},
        {"a negative flow", [](PipingDocument &document) { document.flowRate[equipmentFlow] = -1; }},
        {"a vast flow", [](PipingDocument &document) { document.flowRate[peakLoadFlow] = 1e200; }},
        {"a vast length", [](PipingDocument &document) { document.network.units[3].pipeSection[0].length = 1e307; }},
        {"no purging flow to start from",
         [](PipingDocument &document) {
             document.flowRate[purgeFlow] = 0;
             document.purgeAutomation = PurgeAutomation::Flow;
         }},
        {"a circuit between two pinched headers",
         [](PipingDocument &document) {
             // The circuit CKey - 3 gets its water through the supply pipe of element 2 and gives
             // it back through the return pipe of element 4. It alone has both narrow pipes on its
             // path, so the notice names it.
             document.network.units[2].pipeSection[supplyPipe].choose({0, pipeSDR11});
             document.network.units[4].pipeSection[returnPipe].choose({0, pipeSDR11});
         },
         "CKey - 3"},
    };
    for (const auto &row : rows) {
        PipingDocument document = networkOf("P(C R(C R(C)))");
        row.spoil(document);
        const PipingRun run = calculated(document);
        EXPECT_FALSE(run.document) << row.what;
        EXPECT_TRUE((run.notices == std::vector<PipingNotice>{{noSolution(), row.key}})) << row.what;
    }

    // A root without any children ends the whole run, unlike the open loops below a root that are
    // tested above. Roots are counted from 1, so the second P is #2.
    const PipingRun run = calculated(networkOf("P(P) P"));
    EXPECT_FALSE(run.document);
    EXPECT_EQ(run.notices.at(0).text, "*Open loop, root node #2.  Please close all loops by adding circuits.");
}

TEST(PipingRun, calculatesAnEmptyDocumentAndAStillOne)
{
    PipingDocument document;
    document.purgeAutomation = PurgeAutomation::FlowAndSize;
    // Nothing to calculate is no failure: the document comes back unchanged, even with automation
    // switched on.
    EXPECT_TRUE(calculated(document).document == document);

    document = networkOf("P(C C)");
    // Without flow in one case, its flows must all be exactly zero, while the other cases are
    // solved as usual.
    document.flowRate[peakLoadFlow] = 0;
    expectSolved(document);
}

TEST(PipingRun, saysNothingWhenCancelled)
{
    // Lets the run go on until it reports 0.3 or more as done, so it is stopped midway.
    struct : RunControl {
        bool proceed(double done) override { return done < 0.3; }
    } control;
    PipingDocument document = networkOf("P(C C)");
    document.purgeAutomation = PurgeAutomation::FlowAndSize;
    const PipingRun run = calculatePiping(document, control);
    // A cancelled run has no document, like a failed one, but also no notice. That tells the two
    // apart.
    EXPECT_FALSE(run.document);
    EXPECT_TRUE(run.notices.empty());
}

TEST(PipingRun, purgesTheSlowestCircuitAtTheTargetAndVolumesFollowTheNewSizes)
{
    PipingDocument document;
    addModule(document, ghxModule, {.sectionOutletNumber = 10}, "", "");
    const double volumeBefore = calculated(document).document.value().network.units[0].branchTotalFluidVolume;
    document.purgeAutomation = PurgeAutomation::FlowAndSize;

    // Copied into a vector of its own, because the run is a temporary that is gone after this
    // statement.
    const std::vector<PipingUnit> units = calculated(document).document.value().network.units;
    double slowest = 100;
    // Either pipe of a circuit would do here, as both carry the same flow. The start value of 100
    // only has to lie above the real velocities.
    for (const PipingUnit &unit : units)
        slowest = unit.isCircuit() ? std::min(slowest, unit.pipeSection[0].pipeFlowInfo[purgeFlow].velocity) : slowest;
    EXPECT_NEAR(slowest, document.purgingVelocityLimits[minimumVelocity], 0.005);
    EXPECT_LT(units[0].branchTotalFluidVolume, volumeBefore - 1);
}

TEST(PipingRun, sizesAllOtherHeadersWhereOneHasNoLargerSizeAndEndsWithTheNextRun)
{
    PipingDocument document;
    addModule(document, ghxModule, {.sectionOutletNumber = 48}, "", ""); // far too many circuits for a header of 2 in.
    document.purgeAutomation = PurgeAutomation::FlowAndSize;
    document.purgingVelocityLimits[maximumVelocity] = 5;
    const PipingRun first = calculated(document);
    EXPECT_EQ(first.notices.size(), 1u);
    EXPECT_FALSE(first.complete);

    // The second run starts from the document of the first, with the sizes reached there, and must
    // find nothing more to complain about.
    const PipingRun second = calculated(first.document.value());
    EXPECT_TRUE(second.complete);
    for (const PipingUnit &unit : second.document.value().network.units) {
        if (!unit.isCircuit()) {
            EXPECT_LT(unit.pipeSection[supplyPipe].pipeFlowInfo[purgeFlow].velocity, 5) << qPrintable(unit.key);
        }
    }
}

TEST(HeaderSizing, takesOnlySizesThatAreAllowedAndThatTheTypeHas)
{
    constexpr int sdr11 = pipeSDR11, raupex = pipeRAUPEX; // RAUPEX has no size 2 and none above 7
    // Each row gives the chosen pipe, its purge flow and the highest velocity allowed, then the
    // size expected after sizing. withinLimit is false where even the largest size that can be
    // taken is too fast.
    const struct {
        CataloguePipe pipe;
        double flowRate, maximum;
        std::vector<int> forbidden;
        int size;
        bool withinLimit = true;
    } rows[] = {
        {{7, sdr11}, 20, 100, {}, 7},        // 2.16 ft/s
        {{7, sdr11}, 18.31, 100, {}, 7},     // 1.981
        {{7, sdr11}, 18.29, 100, {}, 6},     // 1.979
        {{7, sdr11}, 18, 100, {6, 5}, 4},
        {{7, sdr11}, 0.1, 100, {}, 1},       // the smallest size is never used
        {{7, sdr11}, 20, 100, {7}, 6},
        {{7, sdr11}, 20, 3, {7}, 6},         // too fast, but too slow in the next allowed size
        {{7, sdr11}, 95, 5, {}, 9},
        {{23, sdr11}, 5000, 100, {}, 21},
        {{4, raupex}, 1.8, 100, {}, 1},
        {{4, raupex}, 100, 5, {}, 7, false},
        {{7, sdr11}, 100000, 5, {21}, 20, false},
        {{1, sdr11}, 3, 5, {1, 2, 3, 4, 5, 6}, 1}, // too slow in the next size, so it keeps one that isn't allowed
    };
    for (const auto &row : rows) {
        PipingDocument document = networkOf("P(C)");
        document.purgingVelocityLimits[maximumVelocity] = row.maximum;
        for (const int size : row.forbidden)
            document.availablePipeSizes[size] = false;
        Pipe &pipe = document.network.units[0].pipeSection[supplyPipe];
        pipe.choose(row.pipe);
        pipe.pipeFlowInfo[purgeFlow].flowRate = row.flowRate;
        // A copy that takes the expected size through choose, so that the diameter can be compared
        // with the catalogue's and not only the size number.
        Pipe expected = pipe;
        expected.choose({row.size, row.pipe.pipeType});

        EXPECT_EQ(autoSizePipesAndCheckSizesSuffice(document), row.withinLimit) << row.flowRate;
        EXPECT_EQ(pipe.pipeSize, row.size) << row.flowRate;
        EXPECT_EQ(pipe.pipeDiameter, expected.pipeDiameter) << row.flowRate;
        // Only headers are sized. The circuit must keep its pipe.
        EXPECT_EQ(document.network.units[1].pipeSection[supplyPipe].pipeSize, oneInchPipe);
    }
}
