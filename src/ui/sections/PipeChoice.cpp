#include "PipeChoice.h"

#include "core/base/TextLists.h"

using modResource::GetResString;
using namespace modPipeDiameterList;

// A document may hold one of the types that are offered in Japan only.
QList<ListEntry> offeredPipeTypes(int current)
{
    QList<ListEntry> types;
    for (const int type : {20, 21, 0, 1, 22, 23, 2, 24, 25, 26, 3, 4, 5, 6})
        types.append({type, GetPipeTypeName(type)});
    const bool japan = GetResString(Text::DecimalSeparator) == "_JP.";
    for (int type = 7; type <= 19; ++type) {
        if (japan || type == current)
            types.append({type, GetPipeTypeName(type)});
    }
    return types;
}

QList<ListEntry> offeredPipeSizes(int smallest, int largest, int current)
{
    QList<ListEntry> sizes;
    for (int size = 0; size < sizeCount; ++size) {
        if ((size >= smallest && size <= largest) || size == current)
            sizes.append({size, GetResString(textList::pipeSizes[size])});
    }
    return sizes;
}

static void chooseIfMade(const PipeChoice &choice, PipeChoice::Chosen pipe)
{
    if (GetPipeDimension(pipeOutside, pipe.size, pipe.type) > 0
        && GetPipeDimension(pipeInside, pipe.size, pipe.type) > 0)
        choice.choose(pipe);
}

ListEntries PipeChoice::types() const
{
    return [current = current] { return offeredPipeTypes(current().type); };
}

ListEntries PipeChoice::sizes() const
{
    return [*this] { return offeredPipeSizes(smallestSize, largestSize, current().size); };
}

FieldValue PipeChoice::type() const
{
    return {[*this] { return current().type; }, [*this](int type) { chooseIfMade(*this, {type, current().size}); }};
}

FieldValue PipeChoice::size() const
{
    return {[*this] { return current().size; }, [*this](int size) { chooseIfMade(*this, {current().type, size}); }};
}
