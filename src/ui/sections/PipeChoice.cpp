/*
 * Supplies the entries and the values for two linked lists, pipe type and pipe size. No choice is
 * stored here: the functions ask `current` each time they run, so the sizes follow the type that
 * is set at that moment. A new type or size is joined with the other half of the present pair, and
 * `choose` is called only if that pair is made.
 */
#include "PipeChoice.h"

#include "core/base/TextLists.h"

#include <algorithm>

using modResource::GetResString;
using namespace modPipeDiameterList;

static int pipeTypeNamed(Text name)
{
    // The position in the list serves as the number of the type. A name that isn't listed would
    // give the length of the list.
    return int(std::ranges::find(textList::pipeTypes, name) - textList::pipeTypes.begin());
}

// Returns the pipe types that the user can choose. The Japanese types are only offered in the Japanese program. But if
// a document already uses one of them, this type is offered, too.
QList<ListEntry> offeredPipeTypes(int current)
{
    using enum Text;
    QList<ListEntry> types;
    const auto offer = [&types](int type) { types.append({type, GetPipeTypeName(type)}); };
    for (const Text name : {PipeSDR7, PipeSDR7_3, PipeSDR9, PipeSDR11, PipeSDR13_5, PipeSDR15_5, PipeSDR17, PipeSDR21,
                            PipeSDR26, PipeSDR32_5, PipeSCH40, PipeSCH80, PipeRaupex, PipeCopper})
        offer(pipeTypeNamed(name));
    const bool isJapanese = GetResString(LanguageMark) == "_JP.";
    // Goes through positions, so the list must hold the Japanese types side by side, from
    // PipeJapan1 to PipeJapan13.
    for (int type = pipeTypeNamed(PipeJapan1); type <= pipeTypeNamed(PipeJapan13); ++type) {
        if (isJapanese || type == current)
            offer(type);
    }
    return types;
}

QList<ListEntry> offeredPipeSizes(int smallest, int largest, int current)
{
    QList<ListEntry> sizes;
    for (int size = 0; size < sizeCount; ++size) {
        // With the sizes 1 to 3 and a present size of 0, this offers 0, 1, 2 and 3. The default of
        // -1 for `current` matches no size.
        if ((size >= smallest && size <= largest) || size == current)
            sizes.append({size, GetResString(textList::pipeSizes[size])});
    }
    return sizes;
}

static void chooseIfListed(const PipeChoice &choice, PipeChoice::Chosen pipe)
{
    if (isMade(pipe.size, pipe.type))
        choice.choose(pipe);
}

ListEntries PipeChoice::types() const
{
    return [current = current] { return offeredPipeTypes(current().type); };
}

ListEntries PipeChoice::sizes() const
{
    return [*this] {
        const Chosen pipe = current();
        QList<ListEntry> sizes = offeredPipeSizes(smallestSize, largestSize, pipe.size);
        // The present size stays even if it isn't made in this type, so that the list still has an
        // entry for it.
        sizes.removeIf(
            [&](const ListEntry &size) { return size.value != pipe.size && !isMade(size.value, pipe.type); });
        return sizes;
    };
}

FieldValue PipeChoice::type() const
{
    return {[*this] { return current().type; }, [*this](int type) { chooseIfListed(*this, {type, current().size}); }};
}

FieldValue PipeChoice::size() const
{
    return {[*this] { return current().size; }, [*this](int size) { chooseIfListed(*this, {current().type, size}); }};
}
