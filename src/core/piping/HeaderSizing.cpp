#include "HeaderSizing.h"

#include "Hydraulics.h"

#include <optional>

namespace {

class PipeSizer
{
public:
    PipeSizer(const PipingDocument &document, Pipe &pipe) : m_document(document), m_pipe(pipe) {}

    void shrinkWhileTooSlow()
    {
        for (bool change = tooSlow() || !available(m_pipe.pipeSize); change; change = tooSlow()) {
            const std::optional<int> smaller = nextAvailable(-1);
            if (!smaller)
                return;
            take(*smaller);
        }
    }

    // Returns false if the pipe would need a larger size than the largest available one.
    bool growWhileTooFast()
    {
        for (bool change = tooFast() || !available(m_pipe.pipeSize); change; change = tooFast()) {
            const std::optional<int> larger = nextAvailable(+1);
            if (!larger)
                return false;
            const int former = m_pipe.pipeSize;
            take(*larger);
            // In the larger size, the flow may be too slow. Then the pipe gets its former size back, even if the user
            // has excluded this size.
            if (tooSlow() && made(former)) {
                take(former);
                break;
            }
        }
        return true;
    }

private:
    // Returns the purging velocity plus a small margin, because the calculated purging flow isn't exact. Without the
    // margin, a pipe whose velocity is the minimum could seem too slow and get a smaller size.
    double velocity() const
    {
        constexpr double margin = 0.02; // ft/s
        return CalculateVelocity(m_pipe.pipeFlowInfo[purgeFlow].flowRate, m_pipe.pipeDiameter[pipeInside]) + margin;
    }
    bool tooSlow() const { return velocity() <= m_document.purgingVelocityLimits[minimumVelocity]; }
    bool tooFast() const { return velocity() >= m_document.purgingVelocityLimits[maximumVelocity]; }

    bool available(int size) const
    {
        return size < listedPipeSizeCount && m_document.availablePipeSizes[size] && made(size);
    }
    bool made(int size) const { return CataloguePipe{size, m_pipe.pipeType}.exists(); }

    // Returns the next smaller available size if `step` is -1, or the next larger one if it is 1. Returns nothing if
    // there is none. The smallest size of the catalogue is never used.
    std::optional<int> nextAvailable(int step) const
    {
        for (int size = m_pipe.pipeSize + step; size > 0 && (step < 0 || size < listedPipeSizeCount); size += step) {
            if (available(size))
                return size;
        }
        return {};
    }

    void take(int size) { m_pipe.choose({size, m_pipe.pipeType}); }

    const PipingDocument &m_document;
    Pipe &m_pipe;
};

}

bool AutoSizePipes(PipingDocument &document)
{
    bool withinLimits = true;
    for (PipingUnit &unit : document.network.units) {
        if (unit.isCircuit())
            continue;
        for (Pipe &pipe : unit.pipeSection) {
            PipeSizer sizer(document, pipe);
            sizer.shrinkWhileTooSlow();
            withinLimits &= sizer.growWhileTooFast();
        }
    }
    return withinLimits;
}
