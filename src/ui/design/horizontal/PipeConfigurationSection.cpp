#include "HorizontalTabs.h"
#include "TrenchDrawing.h"
#include "frmHZDesign.h"

#include "core/design/DesignQuantities.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Steppers.h"
#include "ui/base/Style.h"

#include <QRadioButton>
#include <QToolButton>

using modResource::GetResString;

static constexpr FieldRule separationRule = upTo(quantity::inches, 1000).outOfRangeBecomes(12);

// Makes the option button for one way to lay pipes in a trench. A click on the option that is already chosen resets the
// trench to the usual values of this option. FieldSet::options would ignore such a click, so this button runs a
// command.
static Row configurationOption(frmHZDesign &window, TrenchConfiguration configuration)
{
    HorizontalDocument &document = window.document();
    QRadioButton *option = optionButton(elementName("PAConfigurationOption", configuration));
    const int size = option->fontMetrics().height() * 11 / 4; // nearly three lines of text
    option->setIconSize({size, size});
    window.fields.onShow([&document, option, configuration] {
        const bool chosen = configuration == document.trenchConfiguration;
        if (chosen)
            option->setChecked(true);
        // The icon always shows the same number of layers, even if the trench has more or fewer.
        const int drawnLayers = configuration == singleColumn ? 4 : 2;
        const TrenchDrawing drawing{
            .trenchConfiguration = configuration, .layers = drawnLayers, .offsetPipes = chosen && document.offsetPipes};
        option->setIcon(drawing.icon(option->iconSize(), chosen ? colours::text : colours::disabled));
    });
    const auto choose = [&window, &document, configuration] {
        window.showNotices(applyConfigurationPreset(document, configuration));
    };
    return window.fields.onClick(option, choose).shownWhile([&document, configuration] {
        const bool isCoil = configuration == standingCoil || configuration == lyingCoil;
        const bool isAreaFixed = document.fixedLengthMode;
        return !isCoil || !isAreaFixed; // a fixed area can't have coils
    });
}

// Makes the small arrows that add or remove a layer of pipes.
static Stepper *pipesPerTrenchStepper(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    auto *stepper = new Stepper("PAConfigurationUpDown(1)");
    stepper->value()->setObjectName("PAInTrenchConfigurationLabel(3)");
    window.fields.output(stepper->value(), [&document] { return QString::number(document.pipesPerTrench); });
    QObject::connect(stepper, &Stepper::stepped, &window, [&window, &document](int direction) {
        const int wanted = document.pipesPerTrench + direction * document.pipesPerLayer();
        if (wanted < document.pipesPerLayer() || wanted > mostPipesPerTrench)
            return;
        window.settle();
        window.showNotices(choosePipesPerTrench(document, wanted));
        window.fields.show();
    });
    return stepper;
}

// Adds a row that shows the number of straight pipes or, for a coil, its pitch: the distance from loop to loop.
static void addPipesOrPitch(frmHZDesign &window, Rows &rows)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    const auto coiled = [&document] { return document.slinky(); };
    const Row pipes = fields.control(pipesPerTrenchStepper(window)).shownWhile(std::not_fn(coiled));
    // Coils have a pitch of 10 to 56 in., and limitLoopPitch changes other entries to the nearest of these limits. But
    // 0 or more than 100 in. can't be meant, and becomes a usual pitch.
    const FieldRule pitchRule = upTo(quantity::inches, 100).outOfRangeBecomes(18).zeroBecomes(20);
    const Row pitch =
        fields.bind(numberBox("PAInTrenchConfigurationText(0)"), &document.slinkyDimension[loopPitch], pitchRule)
            .onFinished([&document] { limitLoopPitch(document); })
            .shownWhile(coiled);
    const Row caption = fields.output(label({}), [coiled] {
        return coiled() ? GetResString(Text::LoopPitch) + " [P]:" : GetResString(Text::TotalNumberOfPipes) + ':';
    });
    const Row unit = fields.output(mutedLabel({}), unitOf(quantity::inches)).shownWhile(coiled);
    rows.section()->row(caption, beside(pipes, pitch),
                        beside(unit, window.helpButton("CODetailsButton", "Trenchinfo.htm")));
}

void addPipeConfiguration(frmHZDesign &window, PageColumn *column)
{
    HorizontalDocument &document = window.document();
    const auto straight = [&document] { return !document.slinky(); };
    const auto hasLayers = [&document] { return document.hasLayers(); };
    // The same box shows the distance between layers of straight pipes, or the diameter of a coil's loops.
    const auto separationOrDiameter = [&document] {
        return document.slinky() ? &document.slinkyDimension[loopDiameter] : &document.pipeSeparation[betweenLayers];
    };
    const auto separationOrDiameterCaption = [straight] {
        return straight() ? GetResString(Text::VerticalSeparation) + " [Y]:"
                          : GetResString(Text::LoopDiameter) + " [D]:";
    };

    Rows rows(window.fields, column, "PAFrame(3)", Text::PipeConfigurationInTrench);
    QList<QWidget *> options;
    for (const auto configuration : {singleColumn, twoColumns, threeColumns, standingCoil, lyingCoil})
        options.append(configurationOption(window, configuration));
    rows.section()->line(options);
    addPipesOrPitch(window, rows);
    const auto arrange = [&window, &document] { window.showNotices(updateArrangement(document)); };
    rows.number("PAInTrenchConfigurationText(1)", separationOrDiameterCaption, separationOrDiameter, separationRule)
        .onFinished(arrange)
        .enabledWhile([&document] { return document.slinky() || document.hasLayers(); })
        .editableWhile(hasLayers); // the diameter of a coil's loops can't be chosen, so the box only shows it
    rows.number("PAInTrenchConfigurationText(2)", GetResString(Text::HorizontalSeparation) + " [X]:",
                &document.pipeSeparation[sideBySide], separationRule)
        .onFinished(arrange)
        .enabledWhile([&document] { return document.hasColumns(); })
        .shownWhile(straight);
    rows.check("PAOffsetCheck", Text::Offset,
               {[&document] { return document.offsetPipes; },
                [&window, &document](bool on) { window.showNotices(chooseOffset(document, on)); }})
        .shownWhile(hasLayers);

    auto *diagram = new SpacingDiagram("PADiagramPicture");
    rows.section()->wide(diagram);
    window.fields.onShow([&document, diagram] { diagram->explain(document); });
}
