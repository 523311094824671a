/*
 * Gives inherited inputs their starting values, which member initialisers cannot do.
 */
#include "SurfaceWaterDocument.h"

SurfaceWaterDocument::SurfaceWaterDocument()
{
    inletTemp = {55, 36};
    warming = {10, -6};
    pumpMotorEfficiency = 80;
    seasonalFactor = 0;
}
