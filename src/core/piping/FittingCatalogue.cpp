#include "FittingCatalogue.h"

#include "core/base/TextLists.h"

using modResource::GetResStrings;

static constexpr int listedPipeType = 1, firstListedSize = 2, listedSizes = 16;

// Equivalent lengths in ft, a row for each fitting type. The columns are the pipe sizes 5/8, 3/4, 1, 1 1/4, 1 1/2, 2,
// 2 1/2, 3, 3 1/2, 4, 5, 6, 7, 8, 10 and 12 in. Missing lengths are 0. As double, the lengths would be a little
// different from those in existing projects.
static constexpr float eqvLengths[catalogueFittingCount][listedSizes] = {
    {35, 35, 35, 35, 40, 50},                                                                   // socket: U-bend
    {3.3f, 3.3f, 2.6f, 6.3f, 6.5f, 6.8f},                                                       // elbow
    {3.9f, 3.9f, 5.2f, 6.4f, 10, 13},                                                           // tee, branch
    {1.3f, 1.3f, 1.3f, 0.9f, 2, 2.8f},                                                          // tee, straight
    {4, 4, 6.2f, 4, 3.9f, 4.2f},                                                                // reducer
    {},                                                                                         // joint
    {3, 3, 3, 3, 3, 3.5f, 3.75f, 4},                                                            // flange adaptor
    {12.5f, 12.5f, 22.3f, 35, 43, 50},                                                          // butt: U-bend
    {7.2f, 7.2f, 9.8f, 18.5f, 10.7f, 12.3f, 22.15f, 32, 35, 38, 44.5f, 51, 57, 63, 75, 87},     // elbow
    {7.5f, 7.5f, 7.2f, 17.2f, 10.7f, 15.2f, 23.1f, 31, 34, 37, 43.5f, 50, 56, 62, 74, 86},      // tee, branch
    {4.6f, 4.6f, 2.6f, 5.5f, 2.9f, 4.1f, 5.45f, 6.8f, 6.95f, 7.1f, 7.4f, 7.7f, 8, 8.3f, 9, 10}, // tee, straight
    {5, 5, 4.9f, 5.5f, 6, 6.8f, 8.55f, 10.3f, 11.85f, 13.4f, 16.7f, 20, 23, 26, 33, 39},        // reducer
    {1.3f, 1.3f, 1.3f, 1.3f, 1.3f, 1.2f, 1, 0.8f, 0.9f, 1},                                     // joint
    {3, 3, 3, 3, 3, 3.5f, 3.75f, 4, 4, 4, 4.05f, 4.1f, 4.1f, 4.1f, 3.6f, 4.1f},                 // flange adaptor
};

QStringList listOfFittingNames()
{
    return GetResStrings(std::array{Text::None, Text::Other})
           + GetResStrings(textList::run<Text::SocketUBend, Text::SocketFlangeAdaptor>())
           + GetResStrings(textList::run<Text::ButtUBend, Text::ButtFlangeAdaptor>());
}

double catalogueEquivalentLengthOrZero(int fittingTypeID, CataloguePipe pipe)
{
    const int column = pipe.pipeSize - firstListedSize;
    const bool listed = fittingTypeID >= 0 && fittingTypeID < catalogueFittingCount && pipe.pipeType == listedPipeType
                        && column >= 0 && column < listedSizes;
    return listed ? eqvLengths[fittingTypeID][column] : 0;
}
