#include "HorizontalTabs.h"
#include "TrenchDrawing.h"
#include "frmHZDesign.h"

#include "core/base/Texts.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Steppers.h"
#include "ui/base/Style.h"

#include <QCheckBox>
#include <QRadioButton>
#include <QToolButton>

using modResource::GetResString;

static constexpr Quantity inches{0, 2.54, "###0.0", "###0", Text::UnitInches, Text::UnitCentimetres};

// Rules correct other values too; what the user must know is said.
template <class Rule> static std::function<void()> applied(frmHZDesign &window, Rule rule)
{
    return [&window, rule] { window.showNotices(rule(window.document())); };
}

static void addTrenchLayout(frmHZDesign &window, PageColumn *column)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Section *layout = column->section("PAFrame(1)", GetResString(Text::TrenchLayout));
    layout->row(caption("PASeparationLabel(3)", Text::Number), new StepBox("PASeparationText(6)", 1, 1000));
    layout->row(caption("PASeparationLabel(0)", Text::Separation), numberBox("PASeparationText(0)"),
                unitLabel("PASeparationUnitsLabel(0)"));
    layout->row(caption("PASeparationLabel(1)", Text::Depth), numberBox("PASeparationText(1)"),
                unitLabel("PASeparationUnitsLabel(1)"));
    layout->row(caption("PASeparationLabel(2)", Text::Width), numberBox("PASeparationText(2)"),
                unitLabel("PASeparationUnitsLabel(2)"));

    fields.bind({"PASeparationText(6)", "PASeparationText(7)"}, [&document] { return &document.numberOfTrenches; },
                {.quantity = &quantity::count, .low = 1, .high = 1000, .outside = 1, .empty = 1, .whenLeft = true},
                {.changed = applied(window, trenchCountChanged)});
    fields.enabled({"PASeparationText(6)", "PASeparationText(7)"}, [&document] { return !document.fixedLengthMode; });
    const struct {
        const Quantity &quantity;
        double high, usual;
        Notices (*left)(HorizontalDocument &);
    } dimensions[] = {{quantity::length, 1000, 15, trenchSeparationLeft},
                      {quantity::length, 1000, 6, trenchDepthLeft},
                      {inches, 1000, 8, trenchWidthLeft}};
    for (const int which : {0, 1, 2}) {
        const auto &dimension = dimensions[which];
        fields.bind({element("PASeparationText", which), element("PASeparationText", which + 3)},
                    [&document, which] { return &document.trenchDimension[size_t(which)]; },
                    {.quantity = &dimension.quantity, .low = 0, .high = dimension.high, .outside = dimension.usual,
                     .empty = dimension.usual, .leadingNumber = true},
                    {.committed = applied(window, dimension.left)});
    }
    fields.unit({"PASeparationUnitsLabel(0)", "PASeparationUnitsLabel(1)", "PASeparationUnitsLabel(3)",
                 "PASeparationUnitsLabel(5)"},
                quantity::length);
    fields.unit({"PASeparationUnitsLabel(2)", "PASeparationUnitsLabel(4)"}, inches);
}

static void addPipeConfiguration(frmHZDesign &window, PageColumn *column)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Section *pipes = column->section("PAFrame(3)", GetResString(Text::PipeConfigurationInTrench));
    QList<QWidget *> options;
    for (int configuration = singleColumn; configuration <= lyingCoil; ++configuration) {
        QRadioButton *option = optionButton(element("PAConfigurationOption", configuration));
        const int size = option->fontMetrics().height() * 11 / 4;
        option->setIconSize({size, size});
        options.append(option);
        // Picking the present one again starts it anew.
        QObject::connect(option, &QRadioButton::clicked, &window, [&window, &document, configuration] {
            window.settle();
            window.showNotices(chooseConfiguration(document, configuration));
            window.markCalculationStale();
            window.fields.show();
        });
    }
    pipes->line(options);

    auto *count = new Stepper("PAConfigurationUpDown(1)");
    count->value()->setObjectName("PAInTrenchConfigurationLabel(3)");
    pipes->row(label("PAInTrenchConfigurationLabel(0)"), beside(count, numberBox("PAInTrenchConfigurationText(0)")),
               beside(unitLabel("PAInTrenchConfigurationUnitsLabel(0)"),
                      window.helpButton("CODetailsButton", "Trenchinfo.htm")));
    pipes->row(label("PAInTrenchConfigurationLabel(1)"), numberBox("PAInTrenchConfigurationText(1)"),
               unitLabel("PAInTrenchConfigurationUnitsLabel(1)"));
    pipes->row(label("PAInTrenchConfigurationLabel(2)", GetResString(Text::HorizontalSeparation) + " [X]:"),
               numberBox("PAInTrenchConfigurationText(2)"), unitLabel("PAInTrenchConfigurationUnitsLabel(2)"));
    pipes->wide(checkBox("PAOffsetCheck", GetResString(Text::Offset)));
    auto *diagram = new SpacingDiagram("PADiagramPicture");
    pipes->wide(diagram);

    const auto straight = [&document] { return !document.slinky(); };
    const auto layered = [&document] { return !document.slinky() && document.layers() > 1; };
    const auto spreads = [&document] {
        return !document.slinky() && (document.trenchConfiguration > singleColumn || document.offsetPipes);
    };
    fields.onShow([&document, options, count, diagram, layered, spreads] {
        for (int configuration = singleColumn; configuration <= lyingCoil; ++configuration) {
            auto *option = static_cast<QRadioButton *>(options[configuration]);
            const bool chosen = configuration == document.trenchConfiguration;
            if (chosen)
                option->setChecked(true);
            option->setIcon(
                TrenchDrawing{configuration, configuration == singleColumn ? 4 : 2, chosen && document.offsetPipes}
                    .icon(option->iconSize(), chosen ? colours::text : colours::disabled));
            option->setVisible(configuration < standingCoil ||
                               !document.fixedLengthMode); // a given field has straight pipes
        }
        count->value()->setText(QString::number(document.pipesPerTrench));
        diagram->show(document.slinky(), spreads(), layered());
    });
    QObject::connect(count, &Stepper::stepped, &window, [&window, &document](int direction) {
        const int pipesWanted = document.pipesPerTrench + direction * document.pipesPerLayer();
        if (pipesWanted < document.pipesPerLayer() || pipesWanted > mostPipesPerTrench)
            return;
        window.settle();
        window.showNotices(choosePipesPerTrench(document, pipesWanted));
        window.markCalculationStale();
        window.fields.show();
    });
    fields.bindComputed({"PAOffsetCheck"}, [&document] { return document.offsetPipes; },
                        [&window, &document](bool on) { window.showNotices(chooseOffset(document, on)); });

    fields.output({"PAInTrenchConfigurationLabel(0)"}, [straight] {
        return straight() ? GetResString(Text::TotalNumberOfPipes) + ':' : GetResString(Text::LoopPitch) + " [P]:";
    });
    fields.output({"PAInTrenchConfigurationLabel(1)"}, [straight] {
        return straight() ? GetResString(Text::VerticalSeparation) + " [Y]:"
                          : GetResString(Text::LoopDiameter) + " [D]:";
    });
    fields.bind({"PAInTrenchConfigurationText(0)"}, [&document] { return &document.slinkyDimension[0]; },
                {.quantity = &inches, .low = 0, .high = 100, .outside = 18, .empty = 20},
                {.committed = [&document] { loopPitchLeft(document); }});
    fields.bind({"PAInTrenchConfigurationText(1)"},
                [&document] { return document.slinky() ? &document.slinkyDimension[1] : &document.pipeSeparation[0]; },
                {.quantity = &inches, .low = 0, .high = 1000, .outside = 12, .empty = 12},
                {.committed = applied(window, verticalSeparationLeft)});
    fields.bind({"PAInTrenchConfigurationText(2)"}, [&document] { return &document.pipeSeparation[1]; },
                {.quantity = &inches, .low = 0, .high = 1000, .outside = 12, .empty = 12},
                {.committed = applied(window, horizontalSeparationLeft)});
    fields.unit({"PAInTrenchConfigurationUnitsLabel(0)", "PAInTrenchConfigurationUnitsLabel(1)",
                 "PAInTrenchConfigurationUnitsLabel(2)"},
                inches);

    fields.visible({"PAConfigurationUpDown(1)", "PAInTrenchConfigurationLabel(2)", "PAInTrenchConfigurationText(2)",
                    "PAInTrenchConfigurationUnitsLabel(2)"}, straight);
    fields.visible({"PAInTrenchConfigurationText(0)", "PAInTrenchConfigurationUnitsLabel(0)"},
                   [&document] { return document.slinky(); });
    fields.visible({"PAOffsetCheck"}, layered);
    fields.enabled({"PAInTrenchConfigurationLabel(1)"},
                   [&document, layered] { return document.slinky() || layered(); });
    fields.enabled({"PAInTrenchConfigurationText(1)"}, layered);
    fields.enabled({"PAInTrenchConfigurationLabel(2)", "PAInTrenchConfigurationText(2)"}, spreads);
}

static void addFixedArea(frmHZDesign &window, PageColumn *column)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Section *area = column->section("PAFixedAreaFrame", GetResString(Text::FixedAreaMode));
    area->wide(checkBox("PAFixedLengthModeCheck", GetResString(Text::OnOff)));
    area->row(caption("PAAreaDimensionLabel(0)", Text::Length), numberBox("PAFixedAreaText(0)"),
              unitLabel("PAAreaDimensionUnitsLabel(0)"));
    area->row(caption("PAAreaDimensionLabel(1)", Text::Width), numberBox("PAFixedAreaText(1)"),
              unitLabel("PAAreaDimensionUnitsLabel(1)"));
    area->row(caption("PATotalAreaLabel(0)", Text::TotalArea), label("PATotalAreaLabel(1)"));

    for (const int which : {0, 1})
        fields.bind({element("PAFixedAreaText", which), element("PAFixedAreaText", which + 2)},
                    [&document, which] { return &document.fieldArea[size_t(which)]; },
                    {.quantity = &quantity::length, .low = 0, .high = 100000, .outside = 300, .empty = 300},
                    {.committed = [&document] {
                         fieldAreaLeft(document);
                         calculateFinalPipeLength(document.results, document);
                     }, .marksStale = false});
    fields.unit({"PAAreaDimensionUnitsLabel(0)", "PAAreaDimensionUnitsLabel(1)", "PAAreaDimensionUnitsLabel(2)",
                 "PAAreaDimensionUnitsLabel(3)"},
                quantity::length);
    fields.enabled({"PAFixedAreaText(1)", "PAFixedAreaText(3)"}, [&document] { return document.fixedLengthMode; });
    fields.output({"PATotalAreaLabel(1)"}, [&window, &document] {
        static constexpr Quantity squares{0, 0.3048 * 0.3048, "###0.0", "###0.0", Text::SquareFeet, Text::SquareMetres};
        return squares.text(document.fieldArea[0] * document.fieldArea[1], window.units()) + ' '
               + squares.unit(window.units());
    });
    fields.bindComputed(
        {"PAFixedLengthModeCheck"}, [&document] { return document.fixedLengthMode; },
        [&window](bool on) { window.setFixedLength(on); });
    fields.bindComputed(
        {"PALengthModeOption(0)", "PALengthModeOption(1)"}, [&document] { return document.fixedLengthMode ? 0 : 1; },
        [&window](int option) { window.setFixedLength(option == 0); });
}

static void addTime(frmHZDesign &window, PageColumn *column)
{
    Rows time(window.fields, column, "PAFrame(4)", Text::ModelingTimePeriod);
    time.shownWhile(window.commercial);
    const Row years = time.number("PATimeText(0)", Text::PredictionTime, &window.document().numberOfYears,
                                  upTo(quantity::years, 100, 10));
    window.calculations().repeat("PATimeText(1)", years);
}

void addArrangementTab(frmHZDesign &window)
{
    Page *page = window.addTab(Text::Configuration);
    if (window.document().energySlabMode) {
        addSlab(window, page->left());
        addTime(window, page->left());
        addFixedArea(window, page->right());
    } else {
        addTrenchLayout(window, page->left());
        addFixedArea(window, page->left());
        addTime(window, page->left());
        addPipeConfiguration(window, page->right());
    }
}
