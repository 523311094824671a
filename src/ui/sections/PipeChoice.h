#pragma once

#include "core/calc/PipeSizes.h"
#include "ui/base/FieldValue.h"

// Two lists in which the user chooses the type and the size of a pipe from the catalogue. Only sizes that exist for the
// present type are offered. If a new type doesn't exist in the present size, the list goes back to the old type.
//
//     rows.list("cbxPipeType", Text::PipeTypeCaption, choice.types(), choice.type());
//     rows.list("cbxPipeSize", Text::PipeSizeCaption, choice.sizes(), choice.size());
struct PipeChoice {
    struct Chosen {
        int type, size;
    };
    std::function<Chosen()> current;
    std::function<void(Chosen)> choose; // called only with pipes that exist in the catalogue
    // The smallest and the largest size that are offered. The present size is always offered.
    int smallestSize = 0, largestSize = modPipeDiameterList::sizeCount - 1;

    ListEntries types() const;
    ListEntries sizes() const;
    FieldValue type() const;
    FieldValue size() const;
};

QList<ListEntry> offeredPipeTypes(int current); // returns the SDR types first, from thick to thin walls
QList<ListEntry> offeredPipeSizes(int smallest, int largest, int current = -1);
