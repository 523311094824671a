#include "ConductivityTabs.h"
#include "frmConductivity.h"

#include "core/conductivity/TestQuantities.h"
#include "platform/Dialogs.h"
#include "ui/base/Rows.h"
#include "ui/sections/PipeChoice.h"

// The smallest and the largest pipe that the user can choose: 3/4 in. and 1 1/2 in., as indices in the list of all pipe
// sizes.
static constexpr int smallestPipe = 3, largestPipe = 6;
// A ground temperature of 0 is a missing one, so it is also shown as 0 in °C.
static constexpr FieldRule groundTempRule{
    .quantity = &quantity::temperature, .low = 0, .high = 212, .outside = 62, .zeroPattern = "###0.0"};
static constexpr FieldRule anyDiameter{.quantity = &quantity::diameter, .low = -unlimited, .high = unlimited};

// Returns whether the pipes fit into the borehole, and shows a message if they don't.
static bool CheckBoreholeDiameter(frmConductivity &window)
{
    const PipesInHole pipes = window.document().pipesInHole();
    if (!pipes.fit())
        message(pipes.pipesDoNotFitNotice(window.units()));
    return pipes.fit();
}

void addBoreTab(frmConductivity &window)
{
    ConductivityDocument &document = window.document();
    Page *page = window.addTab(Text::Bore);

    Rows bore(window.fields, page->left(), "TCTitleLabel(1)", Text::DrillingDetails);
    bore.number("txtGroundTemp", Text::UndisturbedGroundTemperature, &document.groundTemp, groundTempRule)
        .editableWhile([&document] { return !document.estimatesGroundTemp; });
    bore.check("GTAutoEntryCheck", Text::AutomaticEstimatorMode, &document.estimatesGroundTemp)
        .onEachChange([&document] { document.resetGroundTemp(); });
    bore.gap();
    bore.number("txtBoreholeLength", Text::BoreholeLength, &document.boreholeLength,
                upTo(quantity::length, 10000).otherwise(300))
        .onEachChange([&document] { document.lengthEntered = true; });
    // A diameter is stored even if the pipes don't fit. A pipe size that doesn't fit is refused, see below.
    bore.number("txtBoreholeDiameter", Text::BoreholeDiameter, &document.boreholeDiameter, anyDiameter)
        .onFinished([&window] { CheckBoreholeDiameter(window); });

    Rows details(window.fields, page->right(), "frmBoreReference", Text::DetailsReferenceOnly);
    details.addEventsToRows({.emitsInputChanged = false}); // no result depends on these details
    const auto sizes = [&document] { return offeredPipeSizes(smallestPipe, largestPipe, document.pipeSize); };
    details.list("cbxPipeDiameter", Text::PipeSizeCaption, sizes, &document.pipeSize)
        .acceptedIf([&window] { return CheckBoreholeDiameter(window); });
    details.number("txtGroutConductivity", Text::GroutThermalConductivity, &document.groutConductivity,
                   upTo(quantity::conductivity, 10).otherwise(0.85));
    details.text("txtDrillingMethod", Text::DrillingMethod, &document.drillingMethod);
    details.number("txtDrillingTime", Text::DrillingTime, &document.drillingTime,
                   zeroTo(testQuantity::hours, 1000).otherwise(5));
}
