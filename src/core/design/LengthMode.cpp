#include "LengthMode.h"

void switchFixedLength(DesignDocument &document, bool on, const Sides<double> &startTemp)
{
    if (on)
        document.reached = {startTemp, document.outletTempInUse()};
    else
        document.reached.reset();
    document.fixedLengthMode = on;
    document.fixedBySimulation &= on;
}
