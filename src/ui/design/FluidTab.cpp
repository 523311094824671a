#include "FluidTab.h"

#include "DesignWindow.h"
#include "LoadsLink.h"

#include "core/base/TextLists.h"
#include "core/design/DesignQuantities.h"
#include "core/design/SizingResults.h"
#include "ui/base/Caption.h"
#include "ui/sections/SolutionBox.h"

// Adds the section for the temperatures with which the fluid enters the heat pumps. The command panel at the left of
// the window repeats its boxes. `usual` has the temperatures in °F that replace impossible entries.
static void addInletTemperatures(DesignWindow &window, PageColumn *column, const Sides<double> &usual)
{
    // Temperatures in °F. A typed 0 becomes the freezing point, also if the window shows °F.
    constexpr double highest = 212, insteadOfZero = 32;
    DesignDocument &document = window.document();
    Rows inlet(window.fields, column, "FLFrame(1)", Text::DesignInletFluidTemperatures);
    const auto addSide = [&](Side side) {
        // Returns null if a calculation found no temperature for this side. The box is then empty.
        const auto known = [&window, &document, side]() -> double * {
            const MissingResults missing(window.results(), document.fixedLengthMode);
            return missing.temperature[side] ? nullptr : &document.ratingTemps()[side];
        };
        return inlet
            .number(elementName("FLInletTempText", side), textList::sideCaptions[side], known,
                    upTo(quantity::temperature, highest).outOfRangeBecomes(usual[side]).zeroBecomes(insteadOfZero))
            .inColourOf(side)
            .editableWhile([&document] { return !document.fixedLengthMode; })
            .onFinished([&window, &document, side] {
                document.inletFromLoadsWindow[side] = false; // from now on, it is the value typed here
                window.loads().updatePumpsForEnteredConditions();
            });
    };
    const Row coolingBox = addSide(cooling), heatingBox = addSide(heating);

    Rows panel = window.calculations();
    panel.sideHeads(Text::CoolingHead, Text::HeatingHead);
    panel.row(onTwoLines(modResource::GetResString(Text::InletTemperatures)),
              coolingBox.again(numberBox("FLInletTempText(2)", cooling)),
              heatingBox.again(numberBox("FLInletTempText(3)", heating)));
}

void addFluidTab(DesignWindow &window, const FluidTabOptions &options)
{
    DesignDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(Text::Fluid);
    // The usual flow of 3 gpm replaces an entry of 0 or above the limit. The limit is far above any sensible flow, per
    // ton or in a circuit, so it only catches slips of the keyboard.
    constexpr double usualFlow = 3, highestFlow = 212; // gpm
    const auto flowRule = [](const Quantity &flow) { return upTo(flow, highestFlow).outOfRangeBecomes(usualFlow); };

    addInletTemperatures(window, page->left(), options.inletTemp);
    Rows(fields, page->left(), "FLFrame(2)", Text::DesignSystemFlowRate)
        .number("FLFlowRateText", Text::FlowRate, &document.flowRate, flowRule(quantity::flowPerTon))
        .onFinished([&window, &document] {
            document.flowFromLoadsWindow = false;             // from now on, it is the value typed here
            window.loads().updatePumpsForEnteredConditions(); // their capacity and power depend on the flow
        });
    if (options.minimumFlow) {
        Rows minimum(fields, page->left(), "FLFrame(4)", Text::MinimumCircuitFlowRate);
        for (const Side side : {cooling, heating})
            minimum.number(elementName("FLMinFlowText", side), textList::sideCaptions[side],
                           &(*options.minimumFlow)[side], flowRule(quantity::leastCircuitFlow));
    }

    SolutionRows solution =
        addFluidRows({fields, page->right(), "FLFrame(3)", options.solutionTitle}, window.shell(), document.fluid,
                     {.allowsTypedProperties = window.commercial});
    if (options.shortInResidential) {
        solution.specificHeat.shownWhile(window.commercial);
        solution.density.shownWhile(window.commercial);
    }
}
