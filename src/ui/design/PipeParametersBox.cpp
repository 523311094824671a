#include "PipeParametersBox.h"

#include "DesignWindow.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/calc/PipeSizes.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"

#include <QComboBox>
#include <QPushButton>

using modResource::GetResString;

// Pipe types in the order of their wall; a document may hold one of those offered in Japan only.
static QList<int> offeredTypes(int current)
{
    QList<int> types{20, 21, 0, 1, 22, 23, 2, 24, 25, 26, 3, 4, 5, 6};
    for (int type = 7; type <= 19; ++type) {
        if (GetResString(Text::DecimalSeparator) == "_JP." || type == current)
            types.append(type);
    }
    return types;
}

static QList<int> offeredSizes(const PipeParametersOptions &options)
{
    QList<int> sizes;
    for (int size = 0; size < modPipeDiameterList::sizeCount; ++size) {
        if ((size >= options.smallestSize && size <= options.largestSize) || size == options.pipe().pipeSizeIndex)
            sizes.append(size);
    }
    return sizes;
}

void addPipeParameters(DesignWindow &window, Section *section, const PipeParametersOptions &options)
{
    section->row(label("PIPipeResistanceLabel(1)", GetResString(Text::PipeTypeCaption)),
                 listBox("PIPipeResistanceCombo(0)"));
    section->row(label("PIPipeResistanceLabel(2)", GetResString(Text::FlowType)),
                 listBox("PIPipeResistanceCombo(1)",
                         {GetResString(Text::Turbulent), GetResString(Text::Transition), GetResString(Text::Laminar)}));
    section->row(label("PIPipeResistanceLabel(3)", GetResString(Text::PipeSizeCaption)),
                 listBox("PIPipeDiameterCombo"));
    for (const int which : {0, 1})
        section->row(label(element("PIPipeDiameterLabel", which),
                           GetResString(std::array{Text::OuterDiameter, Text::InnerDiameter}[which]) + ':'),
                     numberBox(element("PIPipeDiameterText", which)),
                     unitLabel(element("PIPipeDiameterUnitsLabel", which)));
    section->row(label("PIPipeResistanceLabel(0)", GetResString(Text::PipeResistance)),
                 numberBox("PIPipeResistanceText"), unitLabel("PIPipeResistanceUnitsLabel"));
    section->buttons({button("PIPipeTablesCommand", GetResString(Text::CheckPipeTables))});

    FieldSet &fields = window.fields;
    const auto renewResistance = [options] {
        PipeInputs &pipe = options.pipe();
        if (pipe.pipeDiameter[1] > 0 && pipe.pipeDiameter[1] < pipe.pipeDiameter[0])
            pipe.pipeResistance = options.resistance();
    };
    // Another type or size takes the catalogue's diameters, unless the catalogue lacks it.
    const auto choose = [options, renewResistance](int type, int size) {
        PipeInputs &pipe = options.pipe();
        const PipeInputs before = pipe;
        const std::array<double, 2> diameter{modPipeDiameterList::GetPipeDimension(0, size, type),
                                             modPipeDiameterList::GetPipeDimension(1, size, type)};
        if (diameter[0] <= 0 || diameter[1] <= 0)
            return;
        pipe.pipeTypeIndex = type;
        pipe.pipeSizeIndex = size;
        pipe.pipeDiameter = diameter;
        if (!options.accepts()) {
            pipe = before;
            return;
        }
        renewResistance();
        options.changed();
    };
    fields.entries("PIPipeResistanceCombo(0)", [options] {
        QStringList names;
        for (const int type : offeredTypes(options.pipe().pipeTypeIndex))
            names.append(modPipeDiameterList::GetPipeTypeName(type));
        return names;
    });
    fields.bindComputed(
        {"PIPipeResistanceCombo(0)"},
        [options] { return int(offeredTypes(options.pipe().pipeTypeIndex).indexOf(options.pipe().pipeTypeIndex)); },
        [options, choose](int row) {
            choose(offeredTypes(options.pipe().pipeTypeIndex)[row], options.pipe().pipeSizeIndex);
        });
    fields.entries("PIPipeDiameterCombo", [options] {
        QStringList names;
        for (const int size : offeredSizes(options))
            names.append(GetResString(textList::pipeSizes[size]));
        return names;
    });
    fields.bindComputed(
        {"PIPipeDiameterCombo"}, [options] { return int(offeredSizes(options).indexOf(options.pipe().pipeSizeIndex)); },
        [options, choose](int row) { choose(options.pipe().pipeTypeIndex, offeredSizes(options)[row]); });
    fields.bind({"PIPipeResistanceCombo(1)"}, [options] { return &options.pipe().flowRegime; },
                {.changed = [options, renewResistance] {
                    renewResistance();
                    options.changed();
                }});

    for (const int which : {0, 1}) {
        const auto diameter = [options, which] { return &options.pipe().pipeDiameter[size_t(which)]; };
        const auto renew = [options, renewResistance] {
            renewResistance();
            options.changed();
        };
        fields.bind({element("PIPipeDiameterText", which)}, diameter,
                    {.quantity = &quantity::diameter, .low = 0, .high = 1000, .outside = 0, .whenLeft = true},
                    {.changed = renew, .committed = renew, .accepts = [options, diameter, which] {
                         const PipeInputs &pipe = options.pipe();
                         if (*diameter() == 0)
                             *diameter() = modPipeDiameterList::GetPipeDimension(which, pipe.pipeSizeIndex,
                                                                                 pipe.pipeTypeIndex);
                         return options.accepts();
                     }});
    }
    fields.unit({"PIPipeDiameterUnitsLabel(0)", "PIPipeDiameterUnitsLabel(1)"}, quantity::diameter);
    fields.bind({"PIPipeResistanceText"}, [options] { return &options.pipe().pipeResistance; },
                {.quantity = &quantity::resistance, .low = 0, .high = 1000, .outside = -1},
                {.changed = [options, renewResistance] {
                    if (options.pipe().pipeResistance < 0) {
                        options.pipe().pipeResistance = 0;
                        renewResistance();
                    }
                    options.changed();
                }});
    fields.unit({"PIPipeResistanceUnitsLabel"}, quantity::resistance);
    window.shell().offer(window.findChild<QPushButton *>("PIPipeTablesCommand"), "PipeProperties");
}
