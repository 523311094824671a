#pragma once

#include "core/calc/PipeSizes.h"
#include "ui/base/FieldValue.h"

// A pipe of the catalogue, chosen in two lists: the sizes are those of its type. A type that lacks the size is refused,
// and the list springs back.
//
//     rows.list("cbxPipeType", Text::PipeTypeCaption, choice.types(), choice.type());
//     rows.list("cbxPipeSize", Text::PipeSizeCaption, choice.sizes(), choice.size());
struct PipeChoice {
    struct Chosen {
        int type, size;
    };
    std::function<Chosen()> current;
    std::function<void(Chosen)> choose; // only ever gets a pipe that the catalogue has
    int smallestSize = 0, largestSize = modPipeDiameterList::sizeCount - 1; // the current one is offered in any case

    ListEntries types() const;
    ListEntries sizes() const;
    FieldValue type() const;
    FieldValue size() const;
};

QList<ListEntry> offeredPipeTypes(int current); // in the order of their wall
QList<ListEntry> offeredPipeSizes(int smallest, int largest, int current = -1);
