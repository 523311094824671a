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

static int appendUnit(PipingBranch &module, const PipingUnit &pattern, int parent, int number = 0)
{
    module.push_back(pattern);
    module.back().parent = parent;
    if (number > 0)
        module.back().name = withNumber(pattern.name, number);
    return int(module.size()) - 1;
}

static PipingUnit newSection(UnitType type, Text name, const ModuleSettings &settings)
{
    return newPipingUnit(type, GetResString(name), settings.sectionOutletSeparation,
                         settings.sectionOutletExtraSeparation,
                         {settings.sectionOutletPipeSize, settings.sectionOutletPipeType});
}

static void appendManifoldSections(PipingBranch &module, ModuleKind kind, const ModuleSettings &settings)
{
    const Text name = kind == manifold ? Text::ManifoldPipeSection : Text::UltraManifoldPipeSection;
    const PipingUnit pattern = newSection(UnitType::PipePair, name, settings);
    for (int number = 1; number <= settings.sectionOutletNumber; ++number)
        appendUnit(module, pattern, number - 1, number);
}

static void appendHeaderAndCircuits(PipingBranch &module, const ModuleSettings &settings)
{
    const CataloguePipe circuitPipe{settings.circuitPipeSize, settings.circuitPipeType};
    const UnitType headerType = settings.returnType == reverseReturn ? UnitType::ReverseReturn : UnitType::PipePair;
    const PipingUnit header = newSection(headerType, Text::GHXHeaderSection, settings);
    const PipingUnit circuit =
        newPipingUnit(UnitType::Circuit, unitTypeName(UnitType::Circuit), settings.oneWayCircuitLength,
                      settings.oneWayCircuitExtraLength, circuitPipe);
    const PipingUnit joint =
        newPipingUnit(UnitType::PipePair, unitTypeName(UnitType::PipePair), settings.sectionOutletSeparation,
                      settings.sectionOutletExtraSeparation, circuitPipe);
    const int perLoop = std::max(1, settings.circuitsPerParallelLoop);
    const int perRow = std::max(1, settings.circuitsPerOneWayLength);
    const int rowsPerOutlet = std::max(1, toInt32(double(perLoop) / perRow));

    int circuits = 0, outlet = 0;
    const auto circuitsLeft = [&] { return circuits < settings.sectionOutletNumber; };
    for (int sections = 0; circuitsLeft(); ++sections) {
        if (sections > 0)
            outlet = appendUnit(module, header, outlet, sections);
        int above = outlet;
        for (int row = 1; row <= rowsPerOutlet && circuitsLeft(); ++row) {
            if (row > 1)
                above = appendUnit(module, joint, above);
            for (int inRow = 1; inRow <= perRow && circuitsLeft(); ++inRow) {
                const int added = appendUnit(module, circuit, above, ++circuits);
                const bool loopIsFull = inRow * row % perLoop == 0;
                above = loopIsFull ? outlet : added;
            }
        }
    }
}

PipingBranch buildModule(ModuleKind kind, const ModuleSettings &settings, const QString &groupName)
{
    if (settings.sectionOutletNumber > PipingNetwork::mostUnits)
        throw RuntimeError(RuntimeError::Overflow);

    const QString runout = moduleKindName(kind) + " - " + GetResString(Text::SupplyReturnRunout);
    PipingBranch module{newPipingUnit(UnitType::PipePair, runout, settings.leadPipeDistance,
                                      settings.leadPipeExtraDistance, {settings.leadPipeSize, settings.leadPipeType})};
    if (kind == ghxModule) {
        appendHeaderAndCircuits(module, settings);
    } else {
        module.front().fittingCategoryCount = 3;
        appendManifoldSections(module, kind, settings);
    }
    for (PipingUnit &unit : module)
        unit.groupName = groupName;
    return module;
}
