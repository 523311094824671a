#include "ModuleBuilders.h"

#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"

#include <QSet>

using modResource::GetResString;

static QString withNumber(const QString &name, int number)
{
    return name + " #" + QString::number(number).rightJustified(2, '0');
}

QString moduleKindName(ModuleKind kind)
{
    return GetResString(kind == ghxModule ? Text::GHXModule : kind == manifold ? Text::Manifold : Text::UltraManifold);
}

QString freeGroupName(const PipingNetwork &network, ModuleKind kind)
{
    QSet<QString> taken;
    for (const PipingUnit &unit : network.units)
        taken.insert(unit.groupName);
    const QString name = moduleKindName(kind);
    int number = 1;
    while (taken.contains(withNumber(name, number)))
        ++number;
    return withNumber(name, number);
}

// Adds a copy of an element to the module, below the element with the index `parent`. Returns the new element's index.
static int appendUnit(PipingBranch &module, const PipingUnit &pattern, int parent)
{
    module.push_back(pattern);
    module.back().parent = parent;
    return int(module.size()) - 1;
}

static int appendNumberedUnit(PipingBranch &module, const PipingUnit &pattern, int parent, int number)
{
    const int added = appendUnit(module, pattern, parent);
    module[added].name = withNumber(pattern.name, number);
    return added;
}

static PipingUnit newSection(UnitType type, Text name, const ModuleSettings &settings)
{
    return newPipingUnit(type, GetResString(name), settings.sectionOutletSeparation,
                         settings.sectionOutletExtraSeparation,
                         {settings.sectionOutletPipeSize, settings.sectionOutletPipeType});
}

static constexpr int runoutIndex = 0; // the runout is the first element of a module

// Adds the sections of a manifold, each one below the section before.
static void appendManifoldSections(PipingBranch &module, ModuleKind kind, const ModuleSettings &settings)
{
    const Text name = kind == manifold ? Text::ManifoldPipeSection : Text::UltraManifoldPipeSection;
    const PipingUnit pattern = newSection(UnitType::PipePair, name, settings);
    int above = runoutIndex;
    for (int number = 1; number <= settings.sectionOutletNumber; ++number)
        above = appendNumberedUnit(module, pattern, above, number);
}

namespace {

// Adds the header and the circuits of a GHX module. The first circuits are connected to the runout, the others to the
// sections of the header. If each loop has 4 circuits in rows of 2, the module looks like this:
//
//     runout ─┬─ circuit 1 ── circuit 2 ── pipe pair ── circuit 3 ── circuit 4
//             └─ section 1 ─┬─ circuit 5 ── circuit 6 ── pipe pair ── circuit 7 ── circuit 8
//                           └─ section 2 ─ ...
class HeaderBuilder
{
public:
    HeaderBuilder(PipingBranch &module, const ModuleSettings &settings)
        : m_module(module), m_circuitsNeeded(settings.sectionOutletNumber),
          m_perLoop(std::max(1, settings.circuitsPerParallelLoop)),
          m_perRow(std::max(1, settings.circuitsPerOneWayLength)),
          m_rowsPerOutlet(std::max(1, toInt32(double(m_perLoop) / m_perRow))),
          m_section(newSection(settings.returnType == reverseReturn ? UnitType::ReverseReturn : UnitType::PipePair,
                               Text::GHXHeaderSection, settings)),
          m_circuit(newPipingUnit(UnitType::Circuit, unitTypeName(UnitType::Circuit), settings.oneWayCircuitLength,
                                  settings.oneWayCircuitExtraLength, circuitPipe(settings))),
          m_pairBetweenRows(newPipingUnit(UnitType::PipePair, unitTypeName(UnitType::PipePair),
                                          settings.sectionOutletSeparation, settings.sectionOutletExtraSeparation,
                                          circuitPipe(settings)))
    {
    }

    void build()
    {
        int outlet = runoutIndex;
        appendCircuits(outlet);
        for (int section = 1; needsCircuits(); ++section) {
            outlet = appendNumberedUnit(m_module, m_section, outlet, section);
            appendCircuits(outlet);
        }
    }

private:
    static CataloguePipe circuitPipe(const ModuleSettings &settings)
    {
        return {settings.circuitPipeSize, settings.circuitPipeType};
    }

    bool needsCircuits() const { return m_circuits < m_circuitsNeeded; }

    // Returns whether a loop ends with this circuit, the one with the number `inRow` in this row of the outlet. This is
    // exact if each loop fills whole rows, or each row whole loops. Otherwise it isn't: loops of 6 circuits in rows of
    // 4 become loops of 7 and 1. It is kept nevertheless, so that the same settings always give the same module.
    bool isLoopFull(int row, int inRow) const { return inRow * row % m_perLoop == 0; }

    // Adds the circuits that are connected to one outlet: to the runout or to a section of the header. Each circuit is
    // put below the one before, in series, until their loop is full. The next loop begins at the outlet again.
    void appendCircuits(int outlet)
    {
        int above = outlet;
        for (int row = 1; row <= m_rowsPerOutlet && needsCircuits(); ++row) {
            if (row > 1) // a supply and a return pipe lead from row to row
                above = appendUnit(m_module, m_pairBetweenRows, above);
            for (int inRow = 1; inRow <= m_perRow && needsCircuits(); ++inRow) {
                const int circuit = appendNumberedUnit(m_module, m_circuit, above, ++m_circuits);
                above = isLoopFull(row, inRow) ? outlet : circuit;
            }
        }
    }

    PipingBranch &m_module;
    int m_circuits = 0; // how many circuits the module has already
    const int m_circuitsNeeded, m_perLoop, m_perRow, m_rowsPerOutlet;
    const PipingUnit m_section, m_circuit, m_pairBetweenRows; // the patterns of the elements
};

}

PipingBranch buildModule(ModuleKind kind, const ModuleSettings &settings, const QString &groupName)
{
    if (settings.sectionOutletNumber > PipingNetwork::mostElements)
        throw RuntimeError(RuntimeError::Overflow);

    const QString runout = moduleKindName(kind) + " - " + GetResString(Text::SupplyReturnRunout);
    PipingBranch module{newPipingUnit(UnitType::PipePair, runout, settings.leadPipeDistance,
                                      settings.leadPipeExtraDistance, {settings.leadPipeSize, settings.leadPipeType})};
    if (kind == ghxModule) {
        HeaderBuilder(module, settings).build();
    } else {
        // Of all pipe pairs, only the one that leads to a manifold can have end fittings.
        module.front().fittingCategoryCount = categoriesWithEndFittings;
        appendManifoldSections(module, kind, settings);
    }
    for (PipingUnit &unit : module)
        unit.groupName = groupName;
    return module;
}
