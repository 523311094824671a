/*
 * Checks the texts that describe piping elements: the caption of one element and the table of them
 * all. The fixture builds a pipe pair with a circuit below it and gives the pair fixed results, so
 * no calculation is needed. Each test then chooses pipes, quantities and units through
 * DisplayOptions and compares the finished text.
 */
#include "core/piping/ElementTexts.h"

#include "core/piping/TreeEdits.h"

#include <gtest/gtest.h>

class ElementTexts : public testing::Test
{
protected:
    ElementTexts()
    {
        const QString key = addElement(document, UnitType::PipePair, {});
        addElement(document, UnitType::Circuit, key);
        document.flowCase = equipmentFlow;
        PipingUnit &loop = *document.network.find(key);
        loop.name = "Loop A";
        loop.groupName = "North";
        loop.flowResults[equipmentFlow].branchTotalPressureDrop = 12.34;
        // Just the supply pipe gets another size, so that a caption or column that takes the wrong
        // pipe shows 25 mm instead of 32 mm.
        loop.pipeSection[supplyPipe].choose({5, 20});
        for (Pipe &pipe : loop.pipeSection)
            pipe.pipeFlowInfo[equipmentFlow] = {12, 2.5, 845.6, 10, 0};
    }

    static DisplayOptions pipePairs(std::array<bool, 2> pipes, std::initializer_list<DisplayQuantity> quantities)
    {
        DisplayOptions options{.pipePairs = true, .pipes = pipes};
        for (const DisplayQuantity quantity : quantities)
            options.quantities[quantity] = true;
        return options;
    }

    PipingDocument document;
};

TEST_F(ElementTexts, ACaptionTellsWhatIsChosen)
{
    // Values of the return pipe stand in parentheses and those of the branch in brackets. With
    // neither pipe chosen, a chosen flow rate or size is left out, but the branch pressure drop
    // stays. Metric values are converted before rounding: 12 gpm become 0.757, shown as 0.76 L/s,
    // and 12.34 ft become 3.76, shown as 3.8 m.
    const std::tuple<DisplayOptions, Units, const char *> captions[]{
        {pipePairs({true, true}, {displaySize, displayFlowRate}), Units::Metric,
         "Loop A     | 32 mm | (25 mm) |  0.76 L/s | (0.76 L/s) | "},
        {pipePairs({false, true}, {displayFlowRate, displayVelocity}), Units::English,
         "Loop A     | (12.00 gpm) |  (2.50 ft/s) | "},
        {pipePairs({true, false}, {displayType, displayLength, displayReynoldsNumber}), Units::Metric,
         "Loop A     | SDR7 |  61.0 m |  846 | "},
        {pipePairs({}, {displayFlowRate, displayBranchPressureDrop}), Units::Metric, "Loop A     | [3.8 m. hd] | "},
        {pipePairs({}, {displaySize, displayBranchPressureDrop}), Units::English, "Loop A [12.3 ft. hd] | "},
        {pipePairs({true, true}, {displayGroupName}), Units::English, "Loop A"},
    };
    for (const auto &[options, units, caption] : captions) {
        EXPECT_EQ(elementCaption(document.network.units[0], options, equipmentFlow, units), caption);
        // The options don't include circuits, so the circuit shows its bare name.
        EXPECT_EQ(elementCaption(document.network.units[1], options, equipmentFlow, units), "Circuit");
    }
}

TEST_F(ElementTexts, TheReviewHasAColumnForEachPipeAndQuantity)
{
    // The order given here has no effect, as each quantity just sets a flag. The columns have an
    // order of their own, with the size before the pressure drop.
    DisplayOptions options =
        pipePairs({true, true}, {displayPressureDrop, displaySize, displayBranchPressureDrop, displayGroupName});
    EXPECT_EQ(csvText(tableOfElements(document, options, Units::English).table),
              "Name,Group Name,Pipe 1 Size,Pipe 2 Size,Pipe 1 Pressure Drop,Pipe 2 Pressure Drop,"
              "Total Branch Pressure Drop,\r\n"
              "Loop A,North,1 1/4\",1\",10.0 ft. hd,10.0 ft. hd,12.3 ft. hd,");

    options = pipePairs({false, true}, {displayVolume});
    options.pipePairs = false;
    options.circuits = true;
    const ElementReview review = tableOfElements(document, options, Units::Metric);
    EXPECT_EQ(csvText(review.table), "Name,Pipe 2 Volume,\r\nCircuit,53.6 L,");
    // The keys tell which element a row belongs to. Here the pair is left out, so the first row is
    // the second element.
    EXPECT_EQ(review.keys, QStringList{"CKey - 1"});
}
