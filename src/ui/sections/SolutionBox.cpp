#include "SolutionBox.h"

#include "core/base/Numbers.h"
#include "core/base/Words.h"
#include "ui/base/Steppers.h"

#include <QComboBox>
#include <QLabel>
#include <algorithm>
#include <cmath>

using modResource::GetResString;

// In metric units, a typed specific heat is converted with the factor 4.186, but it is shown with 4.184.
static constexpr Quantity typedSpecificHeat{.factor = 4.186, .english = "###0.00", .metric = "###0.000",
                                            .englishUnit = Text::BtuPerPoundFahrenheit,
                                            .metricUnit = Text::KilojoulesPerKgKelvin};
static constexpr double specificHeatOfWater = 1; // Btu/(lb·°F)
static constexpr FieldRule specificHeatRule{.quantity = &typedSpecificHeat,
                                            .low = 0,
                                            .high = 10000,
                                            .outside = specificHeatOfWater,
                                            .insteadOfZero = specificHeatOfWater,
                                            .shownAs = &quantity::specificHeat};
static constexpr FieldRule shareRule = zeroTo(quantity::percent, 100).outOfRangeBecomes(20);

// Adds the list of fluids. It contains a box in which the user can also type the name of a fluid. List and box are
// bound separately: choosing an entry doesn't call the functions for typing.
static void addFluidType(Rows &rows, FluidInputs &fluid)
{
    // The name of a listed fluid, or otherwise the name that the user has typed for a fluid that isn't in the list.
    const auto name = [&fluid] { return fluidNames().value(fluid.fluidType, fluid.fluidName); };
    auto *list = rows.list("FLFluidTypeCombo", Text::FluidType, fluidNames(),
                           {[&fluid] { return fluid.fluidType; }, [&fluid](int type) { applyFluidType(fluid, type); }})
                     .as<QComboBox>();
    list->setEditable(true);
    list->setCompleter(nullptr);
    list->setInsertPolicy(QComboBox::NoInsert);
    list->lineEdit()->setObjectName("FLFluidNameText");
    FieldSet &fields = rows.fields();
    // While the user types, the fluid keeps its properties. They change when the finished text is the name of another
    // listed fluid.
    fields.bind(list->lineEdit(), {name, [&fluid](const QString &typed) { nameFluid(fluid, typed); }})
        .onFinished([&fluid, &fields](const QString &former) {
            switchToNamedFluid(fluid, former);
            emit fields.inputChanged(); // only now have the properties changed
        });
}

static Row addFreezingPoint(Rows &rows, FluidInputs &fluid)
{
    const auto points = [&fields = rows.fields()] {
        QStringList texts;
        for (const double point : listedFreezePoints)
            texts.append(plainNumber(std::round(100 * quantity::temperature.shown(point, fields.units())) / 100));
        return texts;
    };
    // Returns the index of the freezing point in the list. If it isn't in the list, returns the index behind the last
    // entry. Then nothing is selected.
    const auto place = [&fluid] {
        return std::ranges::find(listedFreezePoints, fluid.freezePoint) - listedFreezePoints.begin();
    };
    const auto choose = [&fluid](size_t chosen) {
        fluid.freezePoint = listedFreezePoints[chosen];
        applyAntifreezeTable(fluid);
    };
    return rows.list("FLFreezePointCombo", Text::FreezingPoint, points, {place, choose})
        .unit(unitOf(quantity::temperature));
}

SolutionRows addFluidRows(Rows rows, Shell &shell, FluidInputs &fluid, const SolutionOptions &options)
{
    const auto automatic = [&fluid] { return fluid.automaticEntry; };
    const auto byHand = [&fluid] { return !fluid.automaticEntry; };
    const auto isMissingInTable = [&fluid] { return fluid.automaticEntry && fluid.fluidType == fluidNamedByUser; };
    const auto canHaveAntifreeze = [&fluid, isMissingInTable] {
        return fluid.fluidType != waterFluid && !isMissingInTable();
    };
    const auto note = [&fluid, options] {
        if (!fluid.automaticEntry)
            return GetResString(Text::FluidCountsAsTyped);
        const QString text = GetResString(Text::FluidPropertiesByHand);
        return options.allowsTypedProperties() ? text : text + ' ' + GetResString(Text::ChooseCommercialFirst);
    };
    const auto share = [&fluid] {
        return formatNumber(fluid.percentAntifreeze, "##0.0")
               + GetResString(isByWeight(fluid) ? Text::PercentByWeight : Text::PercentByVolume);
    };
    const auto choosePercentage = [&fluid](bool byWeight) {
        fluid.percentByWeight = byWeight;
        if (fluid.automaticEntry)
            applyAntifreezeTable(fluid);
    };

    rows.check("FLAutoEntryCheck", Text::AutomaticEntryMode, &fluid.automaticEntry)
        .onEachChange([&fluid] {
            if (fluid.automaticEntry)
                applyAntifreezeTable(fluid);
        })
        .shownWhile(options.allowsTypedProperties);
    addFluidType(rows, fluid);
    rows.stepped("FLPercentAntifreezeText", {}, &fluid.percentAntifreeze, shareRule)
        .shownWhile(byHand).editableWhile(canHaveAntifreeze)
        .as<QWidget>()->setAccessibleName(withDetail(Text::FluidType, "%"));
    addFreezingPoint(rows, fluid).shownWhile(automatic).editableWhile(canHaveAntifreeze);
    rows.note("FLFreezingPointLabel(2)", {}, share).shownWhile(automatic);
    rows.options("optPercent", {}, QList<ListEntry>{{true, Text::PercentByWeight}, {false, Text::PercentByVolume}},
                 {[&fluid] { return isByWeight(fluid); }, choosePercentage})
        .editableWhile([&fluid, isMissingInTable] { return !alwaysByWeight(fluid.fluidType) && !isMissingInTable(); });
    rows.subtitle(note, "FLTypedLabel").shownWhile([=] { return byHand() || isMissingInTable(); })
        .as<QLabel>()->setWordWrap(true);
    const Row heat = rows.number("FLSpecificHeatText", Text::SpecificHeat, &fluid.specificHeat, specificHeatRule)
                         .editableWhile(byHand);
    const Row density = rows.number("FLFluidDensityText", Text::Density, &fluid.fluidDensity,
                                    upTo(quantity::density, 10000).outOfRangeBecomes(62.4))
                            .editableWhile(byHand);
    if (options.viscosity)
        rows.number("FLViscosityText", Text::DynamicViscosity, &fluid.fluidViscosity, *options.viscosity)
            .editableWhile(byHand);
    rows.number(options.temperatureBox, Text::DesignTemperature, &fluid.fluidDesignTemperature,
                upTo(quantity::temperature, 212).outOfRangeBecomes(32))
        .shownWhile(byHand);
    rows.button("FLTablesButton", Text::CheckFluidTables).runsCommand(shell, "FluidProperties");
    return {heat, density};
}
