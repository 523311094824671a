#include "PipeParametersBox.h"

#include "core/base/TextLists.h"
#include "ui/base/Caption.h"
#include "ui/sections/PipeChoice.h"

using modPipeDiameterList::GetPipeDimension;

static void renewResistance(PipeInputs &pipe, const PipeParametersOptions &options)
{
    if (pipe.pipeDiameter[pipeInside] > 0 && pipe.pipeDiameter[pipeInside] < pipe.pipeDiameter[pipeOutside])
        pipe.pipeResistance = options.resistance();
    options.changed();
}

// Another type or size takes the catalogue's diameters.
static void choosePipe(PipeInputs &pipe, PipeChoice::Chosen chosen, const PipeParametersOptions &options)
{
    const PipeInputs before = pipe;
    pipe.pipeTypeIndex = chosen.type;
    pipe.pipeSizeIndex = chosen.size;
    pipe.takeCatalogueDiameters();
    if (options.accepts())
        renewResistance(pipe, options);
    else
        pipe = before;
}

void addPipeParameters(Rows rows, Shell &shell, PipeInputs &pipe, const PipeParametersOptions &options)
{
    const PipeChoice choice{[&pipe] { return PipeChoice::Chosen{pipe.pipeTypeIndex, pipe.pipeSizeIndex}; },
                            [&pipe, options](PipeChoice::Chosen chosen) { choosePipe(pipe, chosen, options); },
                            options.smallestSize, options.largestSize};
    const auto renew = [&pipe, options] { renewResistance(pipe, options); };
    const auto addDiameter = [&](PipeFace face, Text caption) {
        const auto accepts = [&pipe, options, face] { // an emptied box takes the catalogue's value
            if (pipe.pipeDiameter[face] == 0)
                pipe.pipeDiameter[face] = GetPipeDimension(face, pipe.pipeSizeIndex, pipe.pipeTypeIndex);
            return pipe.pipeDiameter[face] > 0 && options.accepts();
        };
        rows.number(element("PIPipeDiameterText", face), caption, &pipe.pipeDiameter[face],
                    zeroTo(quantity::diameter, 1000).with(&FieldRule::whenLeft))
            .onChange(renew).onCommit(renew).acceptedIf(accepts).shownWhile(options.showsNumbers);
    };
    constexpr double computeAnew = -1; // in place of an impossible resistance or none
    const auto resistanceTyped = [&pipe, options] {
        if (pipe.pipeResistance >= 0)
            return options.changed();
        pipe.pipeResistance = 0;
        renewResistance(pipe, options);
    };

    rows.list("PIPipeResistanceCombo(0)", Text::PipeTypeCaption, choice.types(), choice.type());
    rows.list("PIPipeResistanceCombo(1)", Text::FlowType, textList::flowTypes, &pipe.flowRegime).onChange(renew);
    rows.list("PIPipeDiameterCombo", Text::PipeSizeCaption, choice.sizes(), choice.size());
    addDiameter(pipeOutside, Text::OuterDiameter);
    addDiameter(pipeInside, Text::InnerDiameter);
    rows.number("PIPipeResistanceText", Text::PipeResistance, &pipe.pipeResistance,
                zeroTo(quantity::resistance, 1000, computeAnew).emptiedAs(computeAnew))
        .onChange(resistanceTyped).shownWhile(options.showsNumbers);
    rows.button("PIPipeTablesCommand", Text::CheckPipeTables).offers(shell, "PipeProperties");
}
