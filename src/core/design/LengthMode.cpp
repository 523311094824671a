#include "LengthMode.h"

void switchFixedLength(DesignDocument &document, bool on, const Sides<double> &startTemp)
{
    document.fixedLengthMode = on;
    if (on) {
        forgetReachedTemperatures(document, startTemp);
    } else {
        document.givenFieldTemps.reset();
        document.fixedBySimulation = false;
    }
}

void forgetReachedTemperatures(DesignDocument &document, const Sides<double> &startTemp)
{
    LoopTemperatures start = document.temperaturesInUse();
    for (const int side : {cooling, heating})
        start.moveInlet(side, startTemp[side]);
    document.givenFieldTemps = start;
}
