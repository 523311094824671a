#include "SurfaceWaterDocument.h"

SurfaceWaterDocument::SurfaceWaterDocument()
{
    inletTemp = {55, 36};
    outletTemp = {65, 30};
    pumpMotorEfficiency = 80;
    seasonalFactor = 0;
}
