#include "PipingRun.h"

#include "FlowSolver.h"
#include "HeaderSizing.h"
#include "LayoutFaults.h"
#include "PumpLinks.h"

#include "core/base/Texts.h"

#include <algorithm>
#include <utility>

namespace {

struct Cancelled {};

class Calculation
{
public:
    Calculation(PipingDocument &document, RunControl &control, std::vector<PipingNotice> &notices)
        : m_document(document), m_network(document.network), m_control(control), m_notices(notices)
    {
    }

    // Returns whether all trees got their flows, and Auto-Size found a size for each header.
    bool run()
    {
        std::vector<int> all, sound;
        for (const int root : m_network.roots) {
            const std::vector<int> tree = m_network.subTree(root);
            all.insert(all.end(), tree.begin(), tree.end());
            const std::vector<PipingNotice> fault = noticesOfFirstFault(m_network, tree);
            if (fault.empty())
                sound.insert(sound.end(), tree.begin(), tree.end());
            else
                skipFaultyTree(tree, fault);
        }
        const bool complete = sound.size() == all.size();
        if (!sound.empty()) {
            findFlows(sound, complete ? m_document.purgeAutomation : PurgeAutomation::None);
            std::ranges::copy(noticesOfPipesNotMade(m_network, sound), std::back_inserter(m_notices));
        }
        sumVolumes(all);
        updateFlowAndHeadOfPumps(m_document);
        return complete && m_sized;
    }

private:
    void skipFaultyTree(const std::vector<int> &tree, const std::vector<PipingNotice> &fault)
    {
        m_notices.insert(m_notices.end(), fault.begin(), fault.end());
        for (const int place : tree)
            m_network.units[place].clearFlowResults();
    }

    void findFlows(const std::vector<int> &places, PurgeAutomation automation)
    {
        if (automation == PurgeAutomation::FlowAndSize)
            sizeHeaders(places);
        FlowSolver solver(m_document, places);
        if (automation != PurgeAutomation::None)
            findPurgingFlow(solver);
        beginStep();
        solver.calculateAndStoreAllFlows();
    }

    // Chooses the sizes of the headers for the present purging flow. The new sizes change this flow, so it is
    // calculated again later. Some velocities may leave their limits then, because the sizes aren't chosen a second
    // time.
    void sizeHeaders(const std::vector<int> &places)
    {
        FlowSolver solver(m_document, places);
        findPurgingFlow(solver);
        solver.storePurgingFlows();
        m_sized = autoSizePipesAndCheckSizesSuffice(m_document);
        // In spite of this text, the sizes that were found are kept, and the calculation goes on.
        if (!m_sized)
            m_notices.push_back({"*Pipe size limit reached.  Auto-size abort.", {}});
    }

    // Changes the purging flow until the slowest circuit has the minimum purging velocity. Velocities grow nearly in
    // proportion to the flow, so a few corrections are usually enough. Throws NoSolution if no flow gives this
    // velocity. This can happen where the flow becomes turbulent, because friction changes abruptly there.
    void findPurgingFlow(FlowSolver &solver)
    {
        constexpr int mostAdjustments = 100;
        constexpr double closeEnough = 0.005; // ft/s
        const double target = m_document.purgingVelocityLimits[minimumVelocity];
        for (int adjustments = 0; adjustments <= mostAdjustments; ++adjustments) {
            beginStep();
            const double slowest = solver.calculateSlowestPurgingVelocity();
            if (!(slowest > 0))
                break;
            if (std::abs(slowest - target) < closeEnough)
                return;
            m_document.flowRate[purgeFlow] *= target / slowest;
        }
        throw NoSolution{};
    }

    // Call this before each calculation of the flows. Throws NoSolution if there can't be any, because an input is
    // negative or missing. The purging flow is checked in each step, because findPurgingFlow() changes it. Throws
    // Cancelled if the user has cancelled.
    void beginStep()
    {
        const FluidInputs &fluid = m_document.fluid;
        if (fluid.fluidDensity <= 0 || fluid.fluidViscosity <= 0 || std::ranges::min(m_document.flowRate) < 0)
            throw NoSolution{};
        if (!m_control.proceed(m_done))
            throw Cancelled{};
        // The number of steps isn't known in advance. So each step adds a quarter of the remaining progress.
        m_done += (1 - m_done) / 4;
    }

    void sumVolumes(const std::vector<int> &trees)
    {
        for (auto place = trees.rbegin(); place != trees.rend(); ++place) {
            PipingUnit &unit = m_network.units[*place];
            unit.localFluidVolume = unit.childFluidVolume = 0;
            for (const Pipe &pipe : unit.pipeSection)
                unit.localFluidVolume += pipe.CalculateVolume();
            for (int category = 0; category < unit.fittingCategoryCount; ++category) {
                for (const PipeFitting &fitting : std::as_const(unit.fittingList[category]))
                    unit.localFluidVolume += fitting.volume;
            }
            for (const int child : unit.children)
                unit.childFluidVolume += m_network.units[child].branchTotalFluidVolume;
            unit.branchTotalFluidVolume = unit.localFluidVolume + unit.childFluidVolume;
            if (!std::isfinite(unit.branchTotalFluidVolume))
                throw NoSolution{unit.key};
        }
    }

    PipingDocument &m_document;
    PipingNetwork &m_network;
    RunControl &m_control;
    std::vector<PipingNotice> &m_notices;
    double m_done = 0;
    bool m_sized = true;
};

}

PipingRun calculatePiping(PipingDocument document, RunControl &control)
{
    if (const std::optional<PipingNotice> notice = noticeOfOpenRoot(document.network))
        return {.notices = {*notice}};

    PipingRun run;
    try {
        run.complete = Calculation(document, control, run.notices).run();
        run.document = std::move(document);
    } catch (const NoSolution &failure) {
        run.notices.push_back({modResource::GetResString(Text::DoesNotConverge), failure.key});
    } catch (const Cancelled &) {
        run.notices.clear();
    }
    return run;
}

// Returns a document that contains only what a calculation with this automation depends on.
static PipingDocument inputsOfCalculation(const PipingDocument &document, PurgeAutomation automation)
{
    PipingDocument inputs;
    inputs.network = document.network;
    for (PipingUnit &unit : inputs.network.units) {
        unit.clearFlowResults();
        unit.localFluidVolume = unit.childFluidVolume = unit.branchTotalFluidVolume = 0;
        unit.name.clear();
        unit.groupName.clear();
        for (Pipe &pipe : unit.pipeSection)
            pipe.name.clear();
        for (Fittings &fittings : unit.fittingList) {
            for (PipeFitting &fitting : fittings)
                fitting.name.clear();
        }
    }
    inputs.fluid.fluidDensity = document.fluid.fluidDensity;
    inputs.fluid.fluidViscosity = document.fluid.fluidViscosity;
    inputs.flowRate = document.flowRate;
    if (automation != PurgeAutomation::None)
        inputs.purgingVelocityLimits = document.purgingVelocityLimits;
    if (automation == PurgeAutomation::FlowAndSize)
        inputs.availablePipeSizes = document.availablePipeSizes;
    return inputs;
}

bool arePipingResultsCurrent(const PipingDocument &current, const PipingDocument &calculated)
{
    // The flow and the sizes that Calculate has found are inputs of the next calculation. So the results stay the same
    // if the user switches Auto-Flow or Auto-Size off. If one of them is switched on, they can change.
    const bool findsNothingMore = current.purgeAutomation <= calculated.purgeAutomation;
    return findsNothingMore
           && inputsOfCalculation(current, current.purgeAutomation)
                  == inputsOfCalculation(calculated, current.purgeAutomation);
}
