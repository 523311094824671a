#include "ModuleForm.h"

#include "EveryPick.h"

#include "core/piping/PipingNetwork.h"
#include "ui/base/Caption.h"
#include "ui/sections/PipeChoice.h"

static constexpr double longest = 10000; // ft

static Row addCount(Rows &rows, const QString &name, Text caption, int &count)
{
    return rows.number(name, caption, &count, countTo(PipingNetwork::mostElements));
}

ModuleForm::ModuleForm(FieldSet &fields, ModuleKind kind, ModuleSettings &settings, Purpose purpose)
    : m_fields(fields), m_kind(kind), m_settings(settings), m_forNewModule(purpose == Purpose::NewModule)
{
}

QString ModuleForm::nameFor(const QString &control) const
{
    return m_forNewModule ? control : elementName(control, m_kind);
}

void ModuleForm::addLengths(Rows &rows, Text caption, const Length &main, const FieldRule &rule,
                            const Length &extra) const
{
    const Row mainBox = m_fields.bind(numberBox(main.name), main.feet, rule);
    const Row extraBox = m_fields.bind(numberBox(extra.name), extra.feet, amountTo(quantity::length, longest));
    rows.row(withUnit(caption, quantity::length), mainBox, extraBox).withoutUnit();
}

// Adds a row with two lists, in which the user chooses the type and the size of a pipe. Returns the list of sizes. The
// lists refer to `type` and `size`, so these must exist as long as the lists.
Row ModuleForm::addPipeLists(Rows &rows, Text caption, const QString &typeListName, int &type,
                             const QString &sizeListName, int &size) const
{
    // Both values are read and stored together, because not every type of pipe is made in every size.
    const PipeChoice choice{[&type, &size] { return PipeChoice::Chosen{type, size}; },
                            [&type, &size](PipeChoice::Chosen chosen) {
                                type = chosen.type;
                                size = chosen.size;
                            }};
    const Row types = m_fields.list(typeListName, choice.types(), choice.type());
    const Row sizes = m_fields.list(sizeListName, choice.sizes(), choice.size());
    // Both lists are as narrow as their entries allow, because they share one row.
    for (QWidget *list : {types, sizes}) {
        list->setMinimumWidth(0);
        list->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Fixed);
    }
    rows.row(caption, m_fields.control(beside(types, sizes)));
    return sizes;
}

QWidget *ModuleForm::addOutletBoxes(PageColumn *column) const
{
    return m_kind == ghxModule ? addCircuitBoxes(column) : addManifoldBoxes(column);
}

// An invalid length of a circuit is replaced. The dialog for a new module and the presets have different replacements.
FieldRule ModuleForm::circuitLengthRule() const
{
    const FieldRule upToLongest = upTo(quantity::length, longest);
    return m_forNewModule ? upToLongest.outOfRangeBecomes(200) : upToLongest.outOfRangeBecomes(20).zeroBecomes(300);
}

// Adds the section for the circuits of a GHX module and for the header to which they are connected. Returns the box for
// the number of circuits, so that the dialog can move the cursor there. The tab with the presets of all kinds of module
// needs different names for their controls. So nameFor() adds the kind's number to names that several kinds have.
QWidget *ModuleForm::addCircuitBoxes(PageColumn *column) const
{
    ModuleSettings &settings = m_settings;
    Rows rows(m_fields, column, nameFor("frmCircuitInformation"), Text::CircuitInformation);
    int &circuits = settings.sectionOutletNumber; // for a manifold, this is the number of sections
    const Row numberBox = addCount(rows, nameFor("txtCircuitNumber"), Text::NumberOfCircuits, circuits);
    rows.tabGoesAcross().heads({}, Text::Extra);
    addOutletSeparation(rows, Text::CircuitSeparation);
    addLengths(rows, Text::OneWayCircuitLength, {"txtCircuitLength", &settings.oneWayCircuitLength},
               circuitLengthRule(), {"txtCircuitExtraLength", &settings.oneWayCircuitExtraLength});
    addPipeLists(rows, Text::CircuitPipeSizeCaption, "cbxCircuitPipeType", settings.circuitPipeType,
                 "cbxCircuitPipeSize", settings.circuitPipeSize);
    addHeaderPipe(rows, Text::HeaderPipeSize);

    Row perLoop = addCount(rows, "txtCircuitsPerParallelLoop", Text::CircuitsPerParallelLoop,
                           settings.circuitsPerParallelLoop);
    // In the dialog for a new module, choosing reverse return sets one circuit per loop, see addReturnStyleList(). On
    // the page of a preset, the return type has no effect on this number.
    if (m_forNewModule)
        perLoop.enabledWhile([&settings] { return settings.returnType == directReturn; });
    addCount(rows, "txtCircuitsPerOneWayLength", Text::CircuitsPerOneWayLength, settings.circuitsPerOneWayLength);
    return numberBox;
}

// Adds the section for the pipe sections of a manifold. Returns the box for their number.
QWidget *ModuleForm::addManifoldBoxes(PageColumn *column) const
{
    Rows rows(m_fields, column, nameFor("frmCircuitInformation"), Text::SectionOutletInformation);
    const Row number =
        addCount(rows, nameFor("txtCircuitNumber"), Text::SectionOutletNumber, m_settings.sectionOutletNumber);
    rows.tabGoesAcross().heads({}, Text::Extra);
    addOutletSeparation(rows, Text::SectionOutletSeparation);
    addHeaderPipe(rows, Text::SectionOutletPipeSize);
    return number;
}

void ModuleForm::addOutletSeparation(Rows &rows, Text caption) const
{
    const double replacement = m_forNewModule ? 300 : 10; // ft
    addLengths(rows, caption, {nameFor("txtSectionOutletSeparation"), &m_settings.sectionOutletSeparation},
               zeroTo(quantity::length, longest).outOfRangeBecomes(replacement),
               {nameFor("txtSectionOutletExtraSeparation"), &m_settings.sectionOutletExtraSeparation});
}

// Adds the lists for the pipe of the header or manifold. In the dialog for a new module, the runout (the pipes that
// lead to the module) follows this choice.
void ModuleForm::addHeaderPipe(Rows &rows, Text caption) const
{
    ModuleSettings &settings = m_settings;
    const Row headerSize =
        addPipeLists(rows, caption, nameFor("cbxSectionOutletPipeType"), settings.sectionOutletPipeType,
                     nameFor("cbxSectionOutletPipeSize"), settings.sectionOutletPipeSize);
    if (!m_forNewModule)
        return;
    onEveryPick(m_fields, headerSize, [&settings] {
        // If the runout's pipe type isn't made in the new size, the runout keeps its own size.
        if (CataloguePipe{settings.sectionOutletPipeSize, settings.leadPipeType}.exists())
            settings.leadPipeSize = settings.sectionOutletPipeSize;
    });
}

void ModuleForm::addRunoutBoxes(PageColumn *column) const
{
    Rows rows(m_fields, column, nameFor("frmLeadPipeInfo"), Text::SupplyReturnRunoutInformation);
    rows.tabGoesAcross().heads({}, Text::Extra);
    addLengths(rows, Text::OneWayLength, {nameFor("txtLeadPipeDistance"), &m_settings.leadPipeDistance},
               zeroTo(quantity::length, longest).outOfRangeBecomes(100),
               {nameFor("txtLeadPipeExtraDistance"), &m_settings.leadPipeExtraDistance});
    addPipeLists(rows, Text::PresetPipeSize, nameFor("cbxLeadPipeType"), m_settings.leadPipeType,
                 nameFor("cbxLeadPipeSize"), m_settings.leadPipeSize);
}

// Adds the list in which the user chooses between reverse return and direct return. In the dialog for a new module, the
// choice also sets how many circuits in series form a loop.
void ModuleForm::addReturnStyleList(PageColumn *column) const
{
    Rows rows(m_fields, column, nameFor("frmReturnType"), Text::ReturnPipingStyle);
    Row style = rows.list(nameFor("cbxReturnType"), Text::ReturnType, {Text::ReverseReturn, Text::DirectReturn},
                          &m_settings.returnType);
    if (!m_forNewModule)
        return; // on the page of a preset, the choice changes nothing else

    const bool hasChoice = m_kind == ghxModule; // a manifold shows the list, but is built without regard to it
    style.enabledWhile([hasChoice] { return hasChoice; });
    // Choosing reverse return sets one circuit per loop. If the user goes back to direct return, the number that was
    // entered for direct return is restored.
    onEveryPick(m_fields, style, [&settings = m_settings, ofDirectReturn = std::optional<int>()]() mutable {
        int &perLoop = settings.circuitsPerParallelLoop;
        if (settings.returnType == reverseReturn && !ofDirectReturn) {
            ofDirectReturn = perLoop;
            perLoop = 1;
        } else if (settings.returnType == directReturn && ofDirectReturn) {
            perLoop = *ofDirectReturn;
            ofDirectReturn.reset();
        }
    });
}
