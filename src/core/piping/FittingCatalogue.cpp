#include "FittingCatalogue.h"

#include "core/base/TextLists.h"

using modResource::GetResStrings;

static constexpr int listedPipeType = 1, firstListedSize = 2, listedSizes = 10;

static constexpr float eqvLengths[catalogueFittingCount][listedSizes] = {
    // 5/8, 3/4, 1, 1 1/4, 1 1/2, 2, 2 1/2, 3, 3 1/2, 4 in.
    {35, 35, 40, 50},                                            // socket: U-bend
    {2.3f, 6.3f, 6.5f, 6.8f},                                    // elbow
    {6, 6.4f, 10, 13},                                           // tee, branch
    {3, 0.9f, 2, 2.8f},                                          // tee, straight
    {4, 4, 3.9f, 4.2f},                                          // reducer
    {},                                                          // joint
    {3, 3, 3, 3.5f, 4},                                          // flange adaptor
    {30, 35, 43, 50},                                            // butt: U-bend
    {22, 18.5f, 10.7f, 12.3f, 32, 38, 51, 63, 75, 87},           // elbow
    {17, 17.2f, 10.7f, 15.2f, 31, 37, 50, 62, 74, 86},           // tee, branch
    {5, 5.5f, 2.9f, 4.1f, 6.8f, 7.1f, 7.7f, 8.3f, 9, 10},        // tee, straight
    {5, 5.5f, 6, 6.8f, 10.3f, 13.4f, 20, 26, 33, 39},            // reducer
    {1.3f, 1.3f, 1.3f, 1.2f, 0.8f, 1},                           // joint
    {3, 3, 3, 3.5f, 4, 4, 4.1f, 4.1f, 3.6f, 4.1f},               // flange adaptor
};

QStringList listOfFittingNames()
{
    return GetResStrings(std::array{Text::None, Text::Other})
           + GetResStrings(textList::run<Text::SocketUBend, Text::SocketFlangeAdaptor>())
           + GetResStrings(textList::run<Text::ButtUBend, Text::ButtFlangeAdaptor>());
}

double catalogueEqvLength(int fittingTypeID, CataloguePipe pipe)
{
    const int column = pipe.pipeSize - firstListedSize;
    const bool listed = fittingTypeID >= 0 && fittingTypeID < catalogueFittingCount && pipe.pipeType == listedPipeType
                        && column >= 0 && column < listedSizes;
    return listed ? eqvLengths[fittingTypeID][column] : 0;
}
