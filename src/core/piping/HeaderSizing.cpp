#include "HeaderSizing.h"

#include "Hydraulics.h"

#include <optional>

namespace {

class PipeSizer
{
public:
    PipeSizer(const PipingDocument &document, Pipe &pipe) : m_document(document), m_pipe(pipe) {}

    // Takes smaller sizes until the flow is fast enough in an available one, or no smaller size is available.
    void shrink()
    {
        while (isTooSlow() || !isAvailable(m_pipe.pipeSize)) {
            const std::optional<int> smaller = nextAvailable(Step::Smaller);
            if (!smaller)
                return;
            take(*smaller);
        }
    }

    // Takes larger sizes until the flow is slow enough in an available one. Returns false if there is no such size.
    bool grow()
    {
        while (isTooFast() || !isAvailable(m_pipe.pipeSize)) {
            const std::optional<int> larger = nextAvailable(Step::Larger);
            if (!larger)
                return false;
            const int former = m_pipe.pipeSize;
            take(*larger);
            // In the larger size, the flow may be too slow. Then the pipe gets its former size back, even if the user
            // has excluded this size. A pipe from an older file can have a size that isn't made. It isn't restored.
            if (isTooSlow() && isMade(former)) {
                take(former);
                return true;
            }
        }
        return true;
    }

private:
    enum class Step { Smaller = -1, Larger = 1 };

    // Returns the purging velocity plus a small margin, because the calculated purging flow isn't exact. Without the
    // margin, a pipe whose velocity is the minimum could seem too slow and get a smaller size.
    double velocityWithMargin() const
    {
        constexpr double margin = 0.02; // ft/s
        return CalculateVelocity(m_pipe.pipeFlowInfo[purgeFlow].flowRate, m_pipe.pipeDiameter[pipeInside]) + margin;
    }
    bool isTooSlow() const { return velocityWithMargin() <= m_document.purgingVelocityLimits[minimumVelocity]; }
    bool isTooFast() const { return velocityWithMargin() >= m_document.purgingVelocityLimits[maximumVelocity]; }

    bool isMade(int size) const { return CataloguePipe{size, m_pipe.pipeType}.exists(); }
    bool isAvailable(int size) const // whether Auto-Size may choose this size
    {
        return size < listedPipeSizeCount && m_document.availablePipeSizes[size] && isMade(size);
    }

    // Returns the next smaller or larger available size, or nothing if there is none. The smallest size of the
    // catalogue, which has the index 0, is never chosen.
    std::optional<int> nextAvailable(Step step) const
    {
        for (int size = m_pipe.pipeSize + int(step); size > 0 && size < modPipeDiameterList::sizeCount;
             size += int(step)) {
            if (isAvailable(size))
                return size;
        }
        return {};
    }

    void take(int size) { m_pipe.choose({size, m_pipe.pipeType}); }

    const PipingDocument &m_document;
    Pipe &m_pipe;
};

}

bool autoSizePipesAndCheckSizesSuffice(PipingDocument &document)
{
    bool sizesSuffice = true;
    for (PipingUnit &unit : document.network.units) {
        if (unit.isCircuit())
            continue;
        for (Pipe &pipe : unit.pipeSection) {
            PipeSizer sizer(document, pipe);
            sizer.shrink();
            if (!sizer.grow())
                sizesSuffice = false;
        }
    }
    return sizesSuffice;
}
