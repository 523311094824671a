#include "PipeParametersBox.h"

#include "WhileTyped.h"

#include "core/base/TextLists.h"
#include "core/design/PipeCheck.h"
#include "ui/base/Caption.h"
#include "ui/sections/PipeChoice.h"

#include <cmath>

using modPipeDiameterList::GetPipeDimension;

// Calculates the thermal resistance of the pipe, unless its diameters are impossible.
static void calculateResistance(PipeInputs &pipe, const PipeParametersOptions &options)
{
    if (pipe.pipeDiameter[pipeInside] > 0 && pipe.pipeDiameter[pipeInside] < pipe.pipeDiameter[pipeOutside])
        pipe.pipeResistance = options.resistance();
}

static void updateResistance(PipeInputs &pipe, const PipeParametersOptions &options)
{
    calculateResistance(pipe, options);
    options.changed();
}

// Changes the type and size of the pipe, and its diameters to those in the catalogue. Restores the former pipe if the
// new one isn't accepted.
static void choosePipeIfAccepted(PipeInputs &pipe, PipeChoice::Chosen chosen, const PipeParametersOptions &options)
{
    const PipeInputs before = pipe;
    pipe.pipeTypeIndex = chosen.type;
    pipe.pipeSizeIndex = chosen.size;
    pipe.setCatalogueDiameters();
    options.adaptPipe();
    if (options.accepts())
        updateResistance(pipe, options);
    else
        pipe = before;
}

// Call this when the user has finished an entry for a diameter. An emptied box gets the catalogue's diameter. Returns
// false if the former diameter must come back.
static bool fillEmptiedDiameterAndCheck(PipeInputs &pipe, PipeFace face, double former,
                                        const PipeParametersOptions &options)
{
    double &diameter = pipe.pipeDiameter[face];
    const bool wasEmptied = diameter == 0;
    if (wasEmptied) {
        diameter = former;
        if (!hasTypedDiameter(pipe, face))
            return false; // the box had the catalogue's diameter before, so nothing changes
        diameter = GetPipeDimension(face, pipe.pipeSizeIndex, pipe.pipeTypeIndex);
    }
    if (diameter <= 0)
        return false;
    options.adaptPipe();
    return options.accepts();
}

// Hides the box for a number of the pipe while this number is the usual one, unless the options show all numbers.
static void hideBoxWhileUsual(FieldSet &fields, Row box, const PipeParametersOptions &options,
                              const Condition &isUnusual)
{
    const auto shown = [options, isUnusual] { return options.showsNumbers() || isUnusual(); };
    box.shownWhile(orWhileTypingIn(fields, box, shown));
}

static void addDiameter(Rows &rows, Text caption, PipeInputs &pipe, PipeFace face, const PipeParametersOptions &options)
{
    const auto renew = [&pipe, options] { updateResistance(pipe, options); };
    const auto completeAndCheck = [&pipe, options, face](double former) {
        return fillEmptiedDiameterAndCheck(pipe, face, former, options);
    };
    const Row box = rows.number(elementName("PIPipeDiameterText", face), caption, &pipe.pipeDiameter[face],
                                amountTo(quantity::diameter, 1000))
                        .onEachChange(renew)
                        .acceptedIf(completeAndCheck)
                        .onFinished(renew); // completeAndCheck may have changed the diameter once more
    hideBoxWhileUsual(rows.fields(), box, options, [&pipe, face] { return hasTypedDiameter(pipe, face); });
}

// Adds the box for the pipe's thermal resistance. If the user empties it, the resistance is calculated again. Some
// windows hide the box while it has the resistance of a pipe from the catalogue.
static void addResistance(Rows &rows, PipeInputs &pipe, const PipeParametersOptions &options)
{
    constexpr double calculateAgain = -1; // the box stores this if it was emptied or the entry is impossible
    const auto completeEntryAndReportChange = [&pipe, options] {
        const bool wasTyped = pipe.pipeResistance >= 0;
        if (!wasTyped) {
            pipe.pipeResistance = 0; // stays 0 if the pipe has impossible diameters
            calculateResistance(pipe, options);
        }
        options.changed();
    };
    const auto isUnusual = [&pipe, options] {
        // New horizontal designs begin with a resistance of 0.153 h·ft·°F/Btu, although 0.156 is calculated for their
        // pipe. Such a small difference doesn't mean that the user typed the resistance.
        constexpr double tolerance = 0.004;
        const bool isPipeOfCatalogue = !hasTypedDiameter(pipe, pipeOutside) && !hasTypedDiameter(pipe, pipeInside);
        return !isPipeOfCatalogue || std::abs(pipe.pipeResistance - options.resistance()) > tolerance;
    };
    const Row box =
        rows.number("PIPipeResistanceText", Text::PipeResistance, &pipe.pipeResistance,
                    zeroTo(quantity::resistance, 1000).outOfRangeBecomes(calculateAgain).emptiedAs(calculateAgain))
            .onEachChange(completeEntryAndReportChange);
    hideBoxWhileUsual(rows.fields(), box, options, isUnusual);
}

void addPipeParameters(Rows rows, Shell &shell, PipeInputs &pipe, const PipeParametersOptions &options)
{
    const PipeChoice choice{
        [&pipe] {
            return PipeChoice::Chosen{pipe.pipeTypeIndex, pipe.pipeSizeIndex};
        },
        [&pipe, options](PipeChoice::Chosen chosen) { choosePipeIfAccepted(pipe, chosen, options); },
        options.smallestSize, options.largestSize};
    rows.list("PIPipeResistanceCombo(0)", Text::PipeTypeCaption, choice.types(), choice.type());
    rows.list("PIPipeResistanceCombo(1)", Text::FlowType, textList::flowTypes, &pipe.flowRegime)
        .onEachChange([&pipe, options] { updateResistance(pipe, options); });
    rows.list("PIPipeDiameterCombo", Text::PipeSizeCaption, choice.sizes(), choice.size());
    addDiameter(rows, Text::OuterDiameter, pipe, pipeOutside, options);
    addDiameter(rows, Text::InnerDiameter, pipe, pipeInside, options);
    addResistance(rows, pipe, options);
    rows.button("PIPipeTablesCommand", Text::CheckPipeTables).runsCommand(shell, "PipeProperties");
}
