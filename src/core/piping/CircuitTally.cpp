#include "CircuitTally.h"

CircuitTally includedCircuits(const PipingDocument &document)
{
    CircuitTally included;
    for (const PipingUnit &unit : document.network.units) {
        if (unit.isCircuit()) {
            included.length += unit.pipeSection[supplyPipe].length + unit.pipeSection[returnPipe].length;
            ++included.number;
        }
    }
    return included;
}

CircuitTally remainingCircuits(const PipingDocument &document)
{
    const CircuitTally included = includedCircuits(document);
    return {document.requiredCircuitLength - included.length, document.requiredCircuitNumber - included.number};
}
