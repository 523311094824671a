#include "FluidPage.h"

#include "OptionMenus.h"
#include "frmPiping.h"

#include "core/piping/PipingQuantities.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/sections/SolutionBox.h"

static constexpr FieldRule flowRule = upTo(quantity::pipingFlow, 1e6).otherwise(3).with(&FieldRule::rounds);
static constexpr FieldRule velocityRule = upTo(quantity::velocity, 1e6).otherwise(3).with(&FieldRule::rounds);
static constexpr FieldRule viscosityRule = upTo(quantity::viscosity, 10000).otherwise(3.73849E-05); // water

// If the minimum is above the maximum, the maximum becomes ten times the minimum, and a message tells the user.
static void raiseTooLowMaximumAndTellUser(std::array<double, 2> &limits)
{
    if (limits[minimumVelocity] <= limits[maximumVelocity])
        return;
    limits[maximumVelocity] = 10 * limits[minimumVelocity];
    message("Adjust Maximum first.");
}

static void addFlowRates(frmPiping &window, PageColumn *column)
{
    PipingDocument &document = window.document();
    static constexpr ByFlowCase<Text> captions{Text::PeakLoadFlowRate, Text::InstalledCapacityFlowRate,
                                               Text::PurgingFlowRate};
    Rows flows(window.fields, column, "FLFrame(2)", Text::FluidInformation);
    for (const FlowCase flowCase : flowCases) {
        Row row = flows.number(elementName("FLFlowRateText", flowCase), captions[flowCase],
                               &document.flowRate[flowCase], flowRule);
        if (flowCase != purgeFlow)
            continue;
        // Auto-Flow calculates the purging flow, so the user can only type it while Auto-Flow is off. It may be off
        // only because the window shows another flow case. Then it would come back with the purge case and replace the
        // flow that the user typed. So it is switched off for good.
        row.editableWhile([&document] { return document.purgeAutomation == PurgeAutomation::None; })
            .onFinished([&window] { window.switchPurgeAutomationOffForGood(); });
    }
}

static void addPurgingOptions(frmPiping &window, PageColumn *column)
{
    PipingDocument &document = window.document();
    const auto findsFlow = [&document] { return document.purgeAutomation != PurgeAutomation::None; };
    const auto sizesHeaders = [&document] { return document.purgeAutomation == PurgeAutomation::FlowAndSize; };
    auto &limits = document.purgingVelocityLimits;

    Rows purging(window.fields, column, "FLFlowRateLabel(3)", Text::PurgingVelocityLimits);
    purging.check("chkAutoFlow", Text::AutoFlow, autoFlowValue(window));
    purging.number("FLPurgingVelocityText(0)", Text::Minimum, &limits[minimumVelocity], velocityRule)
        .enabledWhile(findsFlow).onFinished([&limits] { raiseTooLowMaximumAndTellUser(limits); });
    purging.check("chkAutoSize", Text::AutoSize, autoSizeValue(window)).enabledWhile(findsFlow);
    purging.number("FLPurgingVelocityText(1)", Text::Maximum, &limits[maximumVelocity], velocityRule)
        .enabledWhile(sizesHeaders).onFinished([&limits] { raiseTooLowMaximumAndTellUser(limits); });
}

void addFluidPage(frmPiping &window)
{
    Page *page = window.addTab(Text::Fluid);
    addFlowRates(window, page->left());
    addPurgingOptions(window, page->left());
    addFluidRows({window.fields, page->right(), "FLFrame(3)", Text::SolutionProperties}, window.shell(),
                 window.document().fluid, {.temperatureBox = "PIDesignTemperatureText", .viscosity = viscosityRule});
}
