/*
 * Changes pipes and fittings in place and then brings the values that follow from the edit up to
 * date. Edits of an existing fitting end in updateLengthAndClearVolume(), which reads the
 * fitting's type, pipe size and pipe type, so these must be set before it runs. No flows are
 * calculated here.
 */
#include "ElementEdits.h"

#include "FittingCatalogue.h"

#include "core/base/Texts.h"

bool choosePipeIfMade(Pipe &pipe, CataloguePipe choice)
{
    if (choice.exists())
        pipe.choose(choice);
    return choice.exists();
}

static void updateLengthAndClearVolume(PipeFitting &fitting)
{
    // "None" doesn't return here. Its number lies outside 0 to 13, so the lookup gives it the
    // length 0.
    if (fitting.fittingTypeID == PipeFitting::other)
        return; // for the type "Other", the user types the length and the volume
    fitting.eqvLength = catalogueEquivalentLengthOrZero(fitting.fittingTypeID, {fitting.pipeSize, fitting.pipeType});
    fitting.volume = 0; // the catalogue has no volumes
}

// Changing from a catalogue type to "Other" leaves both values at 0, ready for typing, because the
// update then returns early.
void chooseFittingType(PipeFitting &fitting, int fittingTypeID)
{
    // If "Other" is chosen again, the length and the volume that the user typed are kept.
    if (fitting.fittingTypeID != fittingTypeID)
        fitting.eqvLength = fitting.volume = 0;
    fitting.fittingTypeID = fittingTypeID;
    updateLengthAndClearVolume(fitting);
}

void chooseFittingPipe(PipeFitting &fitting, CataloguePipe choice)
{
    fitting.pipeSize = choice.pipeSize;
    fitting.pipeType = choice.pipeType;
    updateLengthAndClearVolume(fitting);
}

void applyPipeTypeToFittings(PipingUnit &unit, PipeSide side)
{
    // Each fitting keeps its own size, which may differ from the pipe's. Only its type is
    // replaced, and its length is looked up again.
    for (int category = 0; category < int(unit.fittingList.size()); ++category) {
        if (pipeOfFittings(category) != side)
            continue;
        for (PipeFitting &fitting : unit.fittingList[category])
            chooseFittingPipe(fitting, {fitting.pipeSize, unit.pipeSection[side].pipeType});
    }
}

QString sideName(int category)
{
    static constexpr std::array names{Text::SupplySide, Text::ReturnSide, Text::EndSide};
    return modResource::GetResString(names[category]);
}

QString fittingLabel(int category)
{
    static constexpr std::array labels{Text::SupplyFitting, Text::ReturnFitting, Text::EndFitting};
    return modResource::GetResString(labels[category]);
}

void addFitting(PipingUnit &unit, int category)
{
    const Pipe &pipe = unit.pipeSection[pipeOfFittings(category)];
    unit.fittingList[category].push_back(
        {.name = fittingLabel(category), .pipeSize = pipe.pipeSize, .pipeType = pipe.pipeType});
}
