#include "ModuleForm.h"

#include "EveryPick.h"

#include "core/piping/PipingNetwork.h"
#include "ui/base/Caption.h"
#include "ui/sections/PipeChoice.h"

static constexpr double longest = 10000; // ft

static Row addCount(Rows &rows, const QString &name, Text caption, int &count)
{
    return rows.number(name, caption, &count, countTo(PipingNetwork::mostUnits));
}

ModuleForm::ModuleForm(FieldSet &fields, ModuleKind kind, ModuleSettings &settings, Purpose purpose)
    : m_fields(fields), m_kind(kind), m_settings(settings), m_inBuilder(purpose == Purpose::Builder)
{
}

QString ModuleForm::nameFor(const QString &control) const
{
    return m_inBuilder ? control : elementName(control, m_kind);
}

void ModuleForm::addLengths(Rows &rows, Text caption, const Length &main, const FieldRule &rule,
                            const Length &extra) const
{
    const Row mainBox = m_fields.bind(numberBox(main.name), main.feet, rule);
    const Row extraBox = m_fields.bind(numberBox(extra.name), extra.feet, amountTo(quantity::length, longest));
    rows.row(withUnit(caption, quantity::length), mainBox, extraBox).withoutUnit();
}

// Adds a row with two lists, for the type and the size of a pipe. Returns the list of sizes.
Row ModuleForm::addPipeLists(Rows &rows, Text caption, const QString &typeList, int &type, const QString &sizeList,
                             int &size) const
{
    const PipeChoice choice{[&] { return PipeChoice::Chosen{type, size}; },
                            [&](PipeChoice::Chosen chosen) {
                                type = chosen.type;
                                size = chosen.size;
                            }};
    const Row types = m_fields.list(typeList, choice.types(), choice.type());
    const Row sizes = m_fields.list(sizeList, choice.sizes(), choice.size());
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
    ModuleSettings &settings = m_settings;
    const bool circuits = m_kind == ghxModule;
    Rows rows(m_fields, column, nameFor("frmCircuitInformation"),
              circuits ? Text::CircuitInformation : Text::SectionOutletInformation);

    const Row number = addCount(rows, nameFor("txtCircuitNumber"),
                                circuits ? Text::NumberOfCircuits : Text::SectionOutletNumber,
                                settings.sectionOutletNumber);
    rows.tabGoesAcross().heads({}, Text::Extra);
    addLengths(rows, circuits ? Text::CircuitSeparation : Text::SectionOutletSeparation,
               {nameFor("txtSectionOutletSeparation"), &settings.sectionOutletSeparation},
               zeroTo(quantity::length, longest).otherwise(m_inBuilder ? 300 : 10),
               {nameFor("txtSectionOutletExtraSeparation"), &settings.sectionOutletExtraSeparation});
    if (circuits) {
        const FieldRule rule = m_inBuilder ? upTo(quantity::length, longest).otherwise(200)
                                           : upTo(quantity::length, longest).otherwise(20).zeroBecomes(300);
        addLengths(rows, Text::OneWayCircuitLength, {"txtCircuitLength", &settings.oneWayCircuitLength}, rule,
                   {"txtCircuitExtraLength", &settings.oneWayCircuitExtraLength});
        addPipeLists(rows, Text::CircuitPipeSizeCaption, "cbxCircuitPipeType", settings.circuitPipeType,
                     "cbxCircuitPipeSize", settings.circuitPipeSize);
    }

    const Row headerSize = addPipeLists(rows, circuits ? Text::HeaderPipeSize : Text::SectionOutletPipeSize,
                                        nameFor("cbxSectionOutletPipeType"), settings.sectionOutletPipeType,
                                        nameFor("cbxSectionOutletPipeSize"), settings.sectionOutletPipeSize);
    if (m_inBuilder) {
        // When the user picks the header's pipe size, the runout (the pipes that lead to the module) gets the same
        // size. But if the runout's pipe type isn't made in this size, the runout keeps its own.
        onEveryPick(m_fields, headerSize, [&settings] {
            if (CataloguePipe{settings.sectionOutletPipeSize, settings.leadPipeType}.exists())
                settings.leadPipeSize = settings.sectionOutletPipeSize;
        });
    }

    if (circuits) {
        Row perLoop = addCount(rows, "txtCircuitsPerParallelLoop", Text::CircuitsPerParallelLoop,
                               settings.circuitsPerParallelLoop);
        if (m_inBuilder)
            perLoop.enabledWhile([&settings] { return settings.returnType == directReturn; });
        addCount(rows, "txtCircuitsPerOneWayLength", Text::CircuitsPerOneWayLength, settings.circuitsPerOneWayLength);
    }
    return number;
}

void ModuleForm::addRunoutBoxes(PageColumn *column) const
{
    Rows rows(m_fields, column, nameFor("frmLeadPipeInfo"), Text::SupplyReturnRunoutInformation);
    rows.tabGoesAcross().heads({}, Text::Extra);
    addLengths(rows, Text::OneWayLength, {nameFor("txtLeadPipeDistance"), &m_settings.leadPipeDistance},
               zeroTo(quantity::length, longest).otherwise(100),
               {nameFor("txtLeadPipeExtraDistance"), &m_settings.leadPipeExtraDistance});
    addPipeLists(rows, Text::PresetPipeSize, nameFor("cbxLeadPipeType"), m_settings.leadPipeType,
                 nameFor("cbxLeadPipeSize"), m_settings.leadPipeSize);
}

void ModuleForm::addReturnStyleList(PageColumn *column) const
{
    Rows rows(m_fields, column, nameFor("frmReturnType"), Text::ReturnPipingStyle);
    Row style = rows.list(nameFor("cbxReturnType"), Text::ReturnType, {Text::ReverseReturn, Text::DirectReturn},
                          &m_settings.returnType);
    if (!m_inBuilder)
        return;
    style.enabledWhile([kind = m_kind] { return kind == ghxModule; });
    // With reverse return each loop has one circuit. If the user goes back to direct return, the number of circuits
    // that was entered for direct return is restored.
    onEveryPick(m_fields, style, [&settings = m_settings, ofDirectReturn = std::optional<int>()]() mutable {
        int &perLoop = settings.circuitsPerParallelLoop;
        if (settings.returnType == directReturn)
            perLoop = std::exchange(ofDirectReturn, {}).value_or(perLoop);
        else if (!ofDirectReturn)
            ofDirectReturn = std::exchange(perLoop, 1);
    });
}
