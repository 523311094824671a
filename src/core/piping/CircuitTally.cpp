/*
 * Sums the network's circuits and subtracts them from the required length and number.
 */
#include "CircuitTally.h"

CircuitTally countCircuits(const PipingDocument &document)
{
    CircuitTally included;
    for (const PipingUnit &unit : document.network.units) {
        if (unit.isCircuit()) {
            // Both directions count: 100 ft of supply and 100 ft of return add 200 ft.
            included.length += unit.pipeSection[supplyPipe].length + unit.pipeSection[returnPipe].length;
            ++included.number;
        }
    }
    return included;
}

CircuitTally circuitsStillNeeded(const PipingDocument &document)
{
    const CircuitTally included = countCircuits(document);
    // Not clamped at zero: 500 ft required and 620 ft present give -120.
    return {document.requiredCircuitLength - included.length, document.requiredCircuitNumber - included.number};
}
