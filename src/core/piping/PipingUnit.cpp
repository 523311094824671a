/*
 * Builds elements and their pipes, keeps both in line with the pipe catalogue, and clears results.
 * newPipingUnit() passes each pipe to Pipe::choose(), which takes the diameters from the
 * catalogue. clearFlowResults() resets the element, its pipes and its fittings, but leaves the
 * volumes alone.
 */
#include "PipingUnit.h"

#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"

using modPipeDiameterList::GetPipeDimension;
using modResource::GetResString;

bool CataloguePipe::exists() const
{
    return modPipeDiameterList::isMade(pipeSize, pipeType);
}

void Pipe::choose(CataloguePipe choice)
{
    // The check comes before the first assignment, so a refused choice leaves size, type and
    // diameters as they were.
    if (!choice.exists())
        throw RuntimeError::withMessage(RuntimeError::InvalidCall,
                                        modPipeDiameterList::missingSizeMessage(choice.pipeSize, choice.pipeType)
                                       + GetResString(Text::ChooseAnotherPipeSize));
    for (const PipeFace which : {pipeOutside, pipeInside})
        pipeDiameter[which] = GetPipeDimension(which, choice.pipeSize, choice.pipeType);
    pipeSize = choice.pipeSize;
    pipeType = choice.pipeType;
}

double Pipe::CalculateVolume() const
{
    constexpr double piTimesGallonsPerCubicFoot = 23.5005007775888;
    // This halves the diameter and divides it by 12 in/ft. With 12 in inside, the radius is 0.5
    // ft, and 10 ft of pipe hold 0.5 × 23.5 × 0.5 × 10 = 58.75 gal.
    const double radius = pipeDiameter[pipeInside] / 24; // ft
    return radius > 0 ? radius * piTimesGallonsPerCubicFoot * radius * (extraEqvLength + length) : 0;
}

void PipingUnit::clearFlowResults()
{
    flowResults = {};
    for (Pipe &pipe : pipeSection)
        pipe.pipeFlowInfo = {};
    clearFittingResults();
}

void PipingUnit::clearFittingResults()
{
    // The loop also clears lists beyond fittingCategoryCount, because newPipingUnit() fills these,
    // too.
    for (Fittings &fittings : fittingList) {
        for (PipeFitting &fitting : fittings)
            fitting.fittingFlowInfo = {};
    }
}

QString unitTypeName(UnitType type)
{
    // The order must be that of UnitType, whose value is the index here.
    static constexpr std::array names{Text::PipePair, Text::Circuit, Text::ReverseReturnPipePair};
    return GetResString(names[size_t(type)]);
}

static QString pipeName(UnitType type, PipeSide side)
{
    if (type == UnitType::PipePair)
        return GetResString(side == supplyPipe ? Text::SupplySide : Text::ReturnSide);
    return GetResString(Text::Pipe) + (side == supplyPipe ? " 1" : " 2");
}

PipingUnit newPipingUnit(UnitType type, const QString &name, double length, double extraEqvLength, CataloguePipe choice)
{
    PipingUnit unit;
    unit.unitType = type;
    unit.name = name;
    // End fittings lie where the two pipes of a circuit meet.
    unit.fittingCategoryCount = unit.isCircuit() ? categoriesWithEndFittings : categoriesWithoutEndFittings;
    for (const PipeSide side : pipeSides) {
        Pipe &pipe = unit.pipeSection[side];
        pipe.name = pipeName(type, side);
        pipe.length = length;
        pipe.extraEqvLength = extraEqvLength;
        // If the type isn't made in this size, this throws, and no element is returned.
        pipe.choose(choice);
    }
    // The list of end fittings is filled in any case, because buildModule() later allows such fittings for one kind of
    // pipe pair: the pipes that lead to a manifold.
    for (Fittings &fittings : unit.fittingList)
        fittings.push_back({.pipeSize = choice.pipeSize, .pipeType = choice.pipeType});
    return unit;
}
