#include "LengthMode.h"

void switchFixedLength(DesignDocument &document, bool on, const Sides<double> &startTemp)
{
    document.fixedLengthMode = on;
    if (on) {
        forgetReachedTemperatures(document, startTemp);
    } else {
        document.givenFieldTemps.reset();
        // Earlier versions saved only the temperatures that a given field reaches, and 0 for a side without load.
        for (const int side : {cooling, heating}) {
            if (document.inletTemp[side] == 0)
                document.inletTemp[side] = EnteringFluid().inletTemp[side];
        }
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
