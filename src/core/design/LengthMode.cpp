#include "LengthMode.h"

void switchFixedLength(DesignDocument &document, bool on, const Sides<double> &startTemp)
{
    if (on && !document.fixedLengthMode) {
        document.inletTempBeforeFixedLength = document.inletTemp;
        document.outletTempBeforeFixedLength = document.outletTemp;
    }
    if (on) {
        document.inletTemp = startTemp;
    } else if (document.fixedLengthMode) {
        document.inletTemp = document.inletTempBeforeFixedLength;
        document.outletTemp = document.outletTempBeforeFixedLength;
    }
    document.fixedLengthMode = on;
    document.fixedForSimulation &= on;
}
