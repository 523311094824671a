#include "LengthMode.h"

void switchFixedLength(DesignDocument &document, bool on, const Sides<double> &startTemp)
{
    LoopTemperatures start = document.temperaturesInUse();
    document.reached.reset();
    if (on) {
        for (const int side : {cooling, heating})
            start.moveInlet(side, startTemp[side]);
        document.reached = start;
    }
    document.fixedLengthMode = on;
    document.fixedBySimulation &= on;
}
