/*
 * Builds piping trees with the module builders and with the add, paste, move and delete edits,
 * then compares them as short shape strings. In a shape, P is a pipe pair, R a reverse return pair
 * and C a circuit, with the children in brackets. `networkOf` turns such a string into a document
 * and numbers its elements from 0 in reading order, so "CKey - 3" means the fourth letter. The
 * edits find elements by these keys, and an empty key stands for the root. A forbidden edit
 * returns a refusal or throws, and the document must then be unchanged.
 */
#include "Networks.h"

#include "core/piping/PumpLinks.h"

#include <gtest/gtest.h>

// As the target of a row below, this index means that the element goes to the root.
static constexpr int rootLevel = PipingNetwork::none;

TEST(ModuleBuilders, hangTheCircuitsAsTheSettingsSay)
{
    // With 5 circuits, loops of 2 and rows of 1, the groups are 2, 2 and 1: a full loop is
    // C(P(C)), and the next group hangs in an R beside it. With rows of 2, the second circuit of a
    // row hangs directly in the first, as C(C), and a pipe pair comes between rows. For 6
    // circuits, loops of 5 and rows of 2, the groups are 4 and 2, so the loop is cut to whole
    // rows. Zero and negative sizes act as 1.
    const struct {
        int circuits, perLoop, perRow;
        ReturnType returnType;
        const char *shape;
    } rows[] = {
        {0, 1, 1, directReturn, "P"},
        {1, 1, 1, reverseReturn, "P(C)"},
        {3, 1, 1, directReturn, "P(C P(C P(C)))"},
        {3, 1, 1, reverseReturn, "P(C R(C R(C)))"},
        {5, 2, 1, reverseReturn, "P(C(P(C)) R(C(P(C)) R(C)))"},
        {4, 2, 2, directReturn, "P(C(C) P(C(C)))"},
        {4, 1, 2, directReturn, "P(C C P(C C))"},
        {6, 5, 2, directReturn, "P(C(C(P(C(C)))) P(C(C)))"},
        {2, 0, -1, directReturn, "P(C P(C))"},
    };
    for (const auto &row : rows) {
        PipingDocument document;
        addModule(document, ghxModule,
                  {.returnType = row.returnType, .sectionOutletNumber = row.circuits,
                   .circuitsPerParallelLoop = row.perLoop, .circuitsPerOneWayLength = row.perRow},
                  "", "");
        EXPECT_EQ(shapeOf(document.network), row.shape);
    }
}

TEST(ModuleBuilders, makeExactlyTheCircuitsAskedForAndCloseEveryLoop)
{
    // 23 is prime, so each loop size from 2 to 7 leaves an incomplete last loop: loops of 5 leave
    // 3 circuits over.
    for (int perLoop = 1; perLoop <= 7; ++perLoop) {
        for (int perRow = 1; perRow <= 7; ++perRow) {
            const PipingBranch module = buildModule(
                ghxModule,
                {.sectionOutletNumber = 23, .circuitsPerParallelLoop = perLoop, .circuitsPerOneWayLength = perRow}, "");
            EXPECT_EQ(std::ranges::count_if(module, &PipingUnit::isCircuit), 23) << perLoop << ' ' << perRow;
            EXPECT_EQ(module.back().name, "Circuit #23") << perLoop << ' ' << perRow;
            PipingNetwork network;
            network.add(module, PipingNetwork::none);
            // A pipe pair without children would lead nowhere, so each leaf must be a circuit.
            for (const PipingUnit &unit : network.units)
                EXPECT_TRUE(unit.isCircuit() || !unit.children.empty()) << perLoop << ' ' << perRow;
        }
    }
}

TEST(ModuleBuilders, nameTheirElementsAndProposeAFreeGroupName)
{
    PipingDocument document;
    addModule(document, ultraManifold, {.sectionOutletNumber = 2}, "Ultra Manifold #01", "");
    // This module hangs under the second manifold section. The key numbers run on across modules,
    // so its runout gets 3.
    addModule(document, ghxModule, {.sectionOutletNumber = 2}, "GHX Module #02", "PKey - 2");

    QStringList lines;
    for (const PipingUnit &unit : document.network.units) {
        lines.append(QStringList{unit.key, unit.name, unit.groupName, unit.pipeSection[returnPipe].name,
                                 QString::number(unit.fittingCategoryCount)}.join('|'));
    }
    EXPECT_EQ(lines, (QStringList{"PKey - 0|Ultra Manifold - Supply-Return Runout|Ultra Manifold #01|Return|3",
                                  "PKey - 1|Ultra Manifold Pipe Section #01|Ultra Manifold #01|Return|2",
                                  "PKey - 2|Ultra Manifold Pipe Section #02|Ultra Manifold #01|Return|2",
                                  "PKey - 3|GHX Module - Supply-Return Runout|GHX Module #02|Return|2",
                                  "CKey - 4|Circuit #01|GHX Module #02|Pipe 2|3",
                                  "PRRKey - 5|GHX Header Section #01|GHX Module #02|Pipe 2|2",
                                  "CKey - 6|Circuit #02|GHX Module #02|Pipe 2|3"}));
    EXPECT_EQ(freeGroupName(document.network, ultraManifold), "Ultra Manifold #02");
    // The lowest free number is proposed, not the one after the highest: "GHX Module #02" exists,
    // but #01 is still free.
    EXPECT_EQ(freeGroupName(document.network, ghxModule), "GHX Module #01");
}

TEST(TreeEdits, refuseAPlaceWithTheReason)
{
    const struct {
        const char *shape;
        // Indexes in reading order: in "P(C C) P(R)", source 4 is the R and target 0 is the first
        // P.
        int source, target;
        // An empty text means that the edit is allowed. The carriage returns inside some messages
        // are part of the comparison.
        const char *refusal;
    } rows[] = {
        {"P C", 0, 1, "*Can't copy pipe pairs to circuits."},
        {"P(C R)", 2, 1, "*Can't copy pipe pairs to circuits."},
        {"P(R) P", 2, 1, "*Can't copy Pipe Pairs to Reverse Return Pipe Pairs."},
        {"P(R(R))", 2, 1, "*Can't copy reverse return pipe pairs to \relements with existing reverse return pairs."},
        {"P(C C) P(R)", 4, 0, "*Can't copy reverse return pipe pairs to \relements with more than one circuit."},
        {"P(C R) C", 3, 0,
         "*Can't copy circuits to elements with Reverse Return \rpipes and one or more existing circuits."},
        {"P(R(C))", 2, 1, "*Can't copy circuits to Reverse Return elements\rwith one or more existing circuits."},
        {"P(R)", 1, rootLevel, "*Reverse return elements can't be placed at the root level."},
        {"P(P(P))", 0, 2, "Can't create circular relations."},
        {"C", 0, 0, "Can't create circular relations."},
        {"P(C)", 0, 1, "*Can't copy pipe pairs to circuits."}, // also a circle, but the kinds are checked first
        {"P(C C) C", 3, 0, ""},
        {"P(R(R)) C", 3, 1, ""},
        {"P(C) P(R)", 3, 0, ""},
    };
    for (const auto &row : rows) {
        // Both edits must give the same answer, even for "P(R(C))", where the circuit that a move
        // finds in the way is the moved one itself.
        for (const auto place : {pasteElement, moveElement}) {
            const PipingDocument before = networkOf(row.shape);
            PipingDocument document = before;
            EXPECT_EQ(place(document, keyAt(before, row.source), keyAt(before, row.target)).refusal, row.refusal);
            // The document must stay equal exactly when there is a refusal, so an allowed edit
            // that does nothing fails too.
            EXPECT_EQ(document == before, *row.refusal != 0) << row.shape;
        }
    }
}

TEST(TreeEdits, aMoveKeepsKeysAndPumpsAndAPasteTakesNeither)
{
    // The keys are P 0, C 1, R 2, C 3, R 4, C 5, P 6 and P 7, so the pump sits in the middle of
    // the branch that moves.
    PipingDocument document = networkOf("P(C R(C R(C))) P(P)");
    addCirculationPump(document, "CKey - 3");

    EXPECT_EQ(moveElement(document, "PKey - 0", "PKey - 7").key, "PKey - 0");
    EXPECT_EQ(shapeOf(document.network), "P(P(P(C R(C R(C)))))");
    moveElement(document, "PKey - 7", "");
    EXPECT_EQ(shapeOf(document.network), "P P(P(C R(C R(C))))");
    // Eight elements were made, and the two moves took no new number.
    EXPECT_EQ(document.network.keyCounter, 8);

    document.network.find("CKey - 3")->pipeSection[returnPipe].length = 123;
    // The copied branch has seven elements, which get 8 to 14 in tree order: R 2 becomes 11 and C
    // 3 becomes 12.
    EXPECT_EQ(pasteElement(document, "PKey - 7", "PKey - 6").key, "PKey - 8");
    EXPECT_EQ(shapeOf(document.network), "P(P(P(C R(C R(C))))) P(P(C R(C R(C))))");
    ASSERT_TRUE(document.network.find("PRRKey - 11"));
    // The copy takes over the pipe data of C 3, but the pump stays with the original.
    EXPECT_EQ(document.network.find("CKey - 12")->pipeSection[returnPipe].length, 123);
    EXPECT_TRUE(pumpOf(document, "CKey - 3"));
    EXPECT_FALSE(pumpOf(document, "CKey - 12"));
}

TEST(TreeEdits, deleteTakesTheBranchAndItsPumps)
{
    PipingDocument document = networkOf("C P(P(C) C) P(C)");
    moveElement(document, "CKey - 0", "PKey - 2"); // now its index is lower than its parent's
    addCirculationPump(document, "CKey - 0");
    addUnlinkedPump(document);
    addCirculationPump(document, "CKey - 6");

    // C 0 must go too, although it is stored before its parent; a search through the later
    // elements alone would miss it. Pump 1 goes with it, while Pump 2, which has no link, and Pump
    // 3 keep their names.
    deleteElement(document, "PKey - 2");
    EXPECT_EQ(shapeOf(document.network), "P(C) P(C)");
    EXPECT_FALSE(document.network.find("CKey - 3"));
    ASSERT_EQ(document.circPump.size(), 2u);
    EXPECT_EQ(pumpOf(document, "CKey - 6")->name, "Pump 3");
    EXPECT_EQ(addUnlinkedPump(document).name, "Pump 1");
    // Key numbers aren't reused while elements are left: 0, 2 and 3 are gone, yet the next is 7.
    EXPECT_EQ(addElement(document, UnitType::Circuit, "PKey - 1"), "CKey - 7");

    deleteElement(document, "PKey - 1");
    deleteElement(document, "PKey - 5");
    // The network has become empty, so the numbers start again at 0.
    EXPECT_EQ(addElement(document, UnitType::PipePair, ""), "PKey - 0");
}

TEST(TreeEdits, changeNothingBeyondTheMostElementsOrLevels)
{
    PipingDocument document;
    addModule(document, manifold, {.sectionOutletNumber = PipingNetwork::mostLevels - 1}, "", "");
    const QString deepest = document.network.units.back().key, second = pasteElement(document, "PKey - 0", "").key;
    pasteElement(document, "PKey - 0", "");
    const PipingDocument before = document;

    EXPECT_THROW(addElement(document, UnitType::Circuit, deepest), RuntimeError);
    // A move adds no elements, so the levels alone can forbid this one. The paste after it goes to
    // the root and makes nothing deeper than before, so there it is the number of elements that is
    // too high.
    EXPECT_THROW(moveElement(document, second, "PKey - 0"), RuntimeError);
    EXPECT_THROW(pasteElement(document, second, ""), RuntimeError);
    // This is close to the largest int, so a sum or product formed from it before the check could
    // overflow.
    EXPECT_THROW(addModule(document, ghxModule, {.sectionOutletNumber = 2'000'000'000}, "", ""), RuntimeError);
    EXPECT_TRUE(document == before);
}
