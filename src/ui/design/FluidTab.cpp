#include "FluidTab.h"

#include "DesignWindow.h"
#include "LoadsLink.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/calc/Antifreeze.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/base/Steppers.h"
#include "ui/base/Style.h"

#include <QCheckBox>
#include <QComboBox>
#include <QPushButton>
#include <QRadioButton>

using modResource::GetResString;

static void build(Page *page, const FluidTabOptions &options)
{
    Section *inlet = page->left()->section("FLFrame(1)", GetResString(Text::DesignInletFluidTemperatures));
    for (const int side : {cooling, heating})
        inlet->row(label(element("FLInletTempLabel", side), GetResString(textList::sideCaptions[side])),
                   numberBox(element("FLInletTempText", side), side), unitLabel(element("FLdegCLabel", side)));
    Section *flow = page->left()->section("FLFrame(2)", GetResString(Text::DesignSystemFlowRate));
    flow->row(label("FLFlowRateLabel", GetResString(Text::FlowRate) + ':'), numberBox("FLFlowRateText"),
              unitLabel("FLFlowRateUnitsLabel"));
    if (options.minimumFlow) {
        Section *minimum = page->left()->section("FLFrame(4)", GetResString(Text::MinimumCircuitFlowRate));
        for (const int side : {cooling, heating})
            minimum->row(label(element("FLMinFlowLabel", side), GetResString(textList::sideCaptions[side])),
                         numberBox(element("FLMinFlowText", side)), unitLabel(element("FLMinFlowUnitsLabel", side)));
    }

    Section *solution = page->right()->section("FLFrame(3)", GetResString(options.solutionTitle));
    solution->wide(checkBox("FLAutoEntryCheck", GetResString(Text::AutomaticEntryMode)));
    QComboBox *type = listBox("FLFluidTypeCombo", fluidNames());
    type->setEditable(true);
    type->setCompleter(nullptr);
    type->setInsertPolicy(QComboBox::NoInsert);
    type->lineEdit()->setObjectName("FLFluidNameText");
    solution->row(label("FLFluidTypeLabel", GetResString(Text::FluidType)), type);
    solution->row(nullptr, new StepBox("FLPercentAntifreezeText", 0, 100), unitLabel("FLPercentLabel", "%"));
    solution->row(label("FLFreezingPointLabel(0)", GetResString(Text::FreezingPoint) + ':'),
                  listBox("FLFreezePointCombo"), unitLabel("FLFreezingPointLabel(1)"));
    solution->row(nullptr, label("FLFreezingPointLabel(2)"));
    solution->choices(nullptr, {optionButton("optPercent(0)", GetResString(Text::PercentByWeight)),
                                optionButton("optPercent(1)", GetResString(Text::PercentByVolume))});
    solution->row(label("FLSpecificHeatLabel", GetResString(Text::SpecificHeat)), numberBox("FLSpecificHeatText"),
                  unitLabel("FLSpecificHeatUnitsLabel"));
    solution->row(label("FLDensityLabel", GetResString(Text::Density)), numberBox("FLFluidDensityText"),
                  unitLabel("FLDensityUnitsLabel"));
    solution->row(label("FLDesignTemperatureLabel", GetResString(Text::DesignTemperature) + ':'),
                  numberBox("FLDesignTemperatureText"), unitLabel("FLDesignTemperatureUnitsLabel"));
    solution->buttons({button("FLTablesButton", GetResString(Text::CheckFluidTables))});
}

static bool byWeight(const FluidInputs &fluid) // else the antifreeze counts by volume
{
    return fluid.percentByWeight || alwaysByWeight(fluid.fluidType);
}

static void bindInletAndFlow(DesignWindow &window, const FluidTabOptions &options)
{
    FieldSet &fields = window.fields;
    for (const int side : {cooling, heating}) {
        fields.bind({element("FLInletTempText", side), element("FLInletTempText", side + 2)},
                    [&window, side] { return &window.document().inletTemp[side]; },
                    {.quantity = &quantity::temperature, .low = 0, .high = 212, .outside = options.inletTemp[side],
                     .empty = 32, .leadingNumber = true},
                    {.committed = [&window] { window.loads().sendInletTemps(); }});
    }
    fields.unit({"FLdegCLabel(0)", "FLdegCLabel(1)", "FLdegCLabel(2)", "FLDesignTemperatureUnitsLabel",
                 "FLFreezingPointLabel(1)"},
                quantity::temperature);
    fields.enabled({"FLInletTempText(0)", "FLInletTempText(1)", "FLInletTempText(2)", "FLInletTempText(3)"},
                   [&window] { return !window.document().fixedLengthMode; });

    fields.bind({"FLFlowRateText"}, [&window] { return &window.document().flowRate; },
                {.quantity = &quantity::flowPerTon, .low = 0, .high = 212, .outside = 3, .empty = 3},
                {.committed = [&window] { window.loads().sendFlowRate(); }});
    fields.unit({"FLFlowRateUnitsLabel"}, quantity::flowPerTon);
    if (options.minimumFlow) {
        for (const int side : {cooling, heating})
            fields.bind({element("FLMinFlowText", side)}, [flow = options.minimumFlow, side] { return flow(side); },
                        {.quantity = &quantity::flow, .low = 0, .high = 212, .outside = 3, .empty = 3});
        fields.unit({"FLMinFlowUnitsLabel(0)", "FLMinFlowUnitsLabel(1)"}, quantity::flow);
    }
}

static void bindSolution(FieldSet &fields, const std::function<FluidInputs &()> &fluid)
{
    static constexpr Quantity typedSpecificHeat{
        0, 4.186, "###0.00", "###0.000", Text::BtuPerPoundFahrenheit, Text::KilojoulesPerKgKelvin};

    fields.bindComputed(
        {"FLFluidTypeCombo"}, [fluid] { return fluid().fluidType; }, [fluid](int type) { chooseFluid(fluid(), type); });
    fields.bindComputed(
        {"FLFluidNameText"},
        [fluid] { return fluid().fluidType == fluidNamedByUser ? fluid().fluidName : fluidNames()[fluid().fluidType]; },
        [fluid](const QString &name) { nameFluid(fluid(), name); });
    fields.bind({"FLPercentAntifreezeText"}, [fluid] { return &fluid().percentAntifreeze; },
                {.quantity = &quantity::plain, .low = 0, .high = 100, .outside = 20, .noNumber = 20});
    fields.entries("FLFreezePointCombo", [&fields] {
        QStringList points;
        for (const double point : listedFreezePoints)
            points.append(plainNumber(std::round(100 * quantity::temperature.shown(point, fields.units())) / 100));
        return points;
    });
    fields.bindComputed(
        {"FLFreezePointCombo"},
        [fluid] {
            const auto found = std::find(listedFreezePoints.begin(), listedFreezePoints.end(), fluid().freezePoint);
            return found == listedFreezePoints.end() ? -1 : int(found - listedFreezePoints.begin());
        },
        [fluid](int place) {
            fluid().freezePoint = listedFreezePoints[size_t(place)];
            applyAntifreezeTable(fluid());
        });
    fields.bindComputed({"optPercent(0)", "optPercent(1)"},
                        [fluid] { return byWeight(fluid()) ? 0 : 1; },
                        [fluid](int basis) {
                            fluid().percentByWeight = basis == 0;
                            applyAntifreezeTable(fluid());
                        });
    fields.output({"FLFreezingPointLabel(2)"}, [fluid] {
        return formatNumber(fluid().percentAntifreeze, "##0.0") +
            GetResString(byWeight(fluid()) ? Text::PercentByWeight : Text::PercentByVolume);
    });
    fields.bind({"FLSpecificHeatText"}, [fluid] { return &fluid().specificHeat; },
                {.quantity = &typedSpecificHeat, .low = 0, .high = 10000, .outside = 1, .empty = 1,
                 .shownAs = &quantity::specificHeat});
    fields.unit({"FLSpecificHeatUnitsLabel"}, quantity::specificHeat);
    fields.bind({"FLFluidDensityText"}, [fluid] { return &fluid().fluidDensity; },
                {.quantity = &quantity::density, .low = 0, .high = 10000, .outside = 62.4, .empty = 62.4});
    fields.unit({"FLDensityUnitsLabel"}, quantity::density);
    fields.bind({"FLDesignTemperatureText"}, [fluid] { return &fluid().fluidDesignTemperature; },
                {.quantity = &quantity::temperature, .low = 0, .high = 212, .outside = 32, .empty = 32});
    fields.bind({"FLAutoEntryCheck"}, [fluid] { return &fluid().automaticEntry; }, {.changed = [fluid] {
        if (fluid().automaticEntry)
            applyAntifreezeTable(fluid());
    }});

    const auto automatic = [fluid] { return fluid().automaticEntry; };
    const auto byHand = [fluid] { return !fluid().automaticEntry; };
    fields.visible(
        {"FLFreezePointCombo", "FLFreezingPointLabel(0)", "FLFreezingPointLabel(1)", "FLFreezingPointLabel(2)"},
        automatic);
    fields.visible({"FLPercentAntifreezeText", "FLPercentLabel", "FLDesignTemperatureLabel", "FLDesignTemperatureText",
                    "FLDesignTemperatureUnitsLabel"},
                   byHand);
    fields.enabled({"FLSpecificHeatText", "FLFluidDensityText"}, byHand);
    fields.enabled({"FLPercentAntifreezeText", "FLFreezePointCombo"}, [fluid] { return fluid().fluidType != waterFluid; });
}

void addFluidTab(DesignWindow &window, const FluidTabOptions &options)
{
    build(window.addTab(Text::Fluid), options);
    bindInletAndFlow(window, options);
    FieldSet &fields = window.fields;
    bindSolution(fields, [&window]() -> FluidInputs & { return window.document().fluid; });

    QStringList commercial{"FLAutoEntryCheck"};
    if (options.shortInResidential)
        commercial << "FLSpecificHeatLabel" << "FLSpecificHeatText" << "FLSpecificHeatUnitsLabel" << "FLDensityLabel"
                   << "FLFluidDensityText" << "FLDensityUnitsLabel";
    fields.visible(commercial, [&window] { return !window.residential(); });

    fields.enterTo("FLTablesButton", {"FLInletTempText(0)", "FLInletTempText(1)", "FLFlowRateText"});
    window.shell().offer(window.findChild<QPushButton *>("FLTablesButton"), "FluidProperties");
}
