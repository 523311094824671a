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

    // Returns false if the pipe would need a larger size than there is.
    bool growWhileTooFast()
    {
        for (bool change = tooFast() || !available(m_pipe.pipeSize); change; change = tooFast()) {
            const std::optional<int> larger = nextAvailable(+1);
            if (!larger)
                return false;
            const int former = m_pipe.pipeSize;
            take(*larger);
            // If the larger size is too slow, the pipe keeps the size it had, even if the user has excluded that size.
            if (tooSlow() && made(former)) {
                take(former);
                break;
            }
        }
        return true;
    }

private:
    // Returns the purging velocity, increased by a small margin. The calculated purging flow isn't exact. Without the
    // margin, a pipe just below the minimum velocity could get a smaller size for no reason.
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

    // Returns the next size that may be used: a smaller one for the step -1, a larger one for +1. Empty if there is
    // none. The smallest size of the catalogue is never used.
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
