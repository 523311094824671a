#include "PowerTab.h"

#include "DesignWindow.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"

#include <QPushButton>
#include <cmath>

using modResource::GetResString;

// The motor's input power, kept with the one decimal that is shown.
static void renewInputPower(double &input, double shaft, double efficiency)
{
    if (efficiency != 0)
        input = std::round(10 * shaft / (efficiency / 100)) / 10;
}

static void build(Page *page, bool coolingTower)
{
    const auto power = [](int index) { return numberBox(element("EKWPumpPowerText", index)); };
    const auto unit = [](int index) { return unitLabel(element("EKWPumpPowerUnitsLabel", index)); };
    const auto efficiency = [](int index) { return numberBox(element("EKWPumpEfficiencyText", index)); };

    Section *pumps = page->left()->section("EKWFrame(1)", GetResString(Text::CirculationPumps));
    pumps->row(label("EKWPumpPowerLabel(1)", GetResString(Text::PumpPowerCaption)), power(1), unit(1));
    pumps->row(label("EKWPumpEfficiencyLabel(0)", GetResString(Text::PumpMotorEfficiencyCaption)), efficiency(0),
               unitLabel("EKWPumpEfficiencyLabel(1)", "%"));
    pumps->row(label("EKWPumpPowerLabel(0)", GetResString(Text::RequiredInputPowerCaption)), power(0), unit(0));
    pumps->buttons({button("EKWPumpPowerCommand", GetResString(Text::PumpPowerCalculator))});
    Section *additional = page->left()->section("EKWFrame(2)", GetResString(Text::AdditionalPowerRequirements));
    additional->row(label("EKWPumpPowerLabel(2)", GetResString(Text::AdditionalPower) + ':'), power(2), unit(2));
    if (!coolingTower)
        return;

    Section *tower = page->right()->section("EKWFrame(3)", GetResString(Text::OptionalCoolingTower));
    tower->heads(boldHead("EKWCoolingTowerLabel(0)", GetResString(Text::Pump)),
                 boldHead("EKWCoolingTowerLabel(1)", GetResString(Text::Fan)));
    tower->twin(label("EKWPumpPowerLabel(3)", GetResString(Text::Power) + ':'), power(4), power(6), unit(4));
    tower->twin(label("EKWPumpEfficiencyLabel(3)", GetResString(Text::MotorEfficiency) + ':'), efficiency(1),
                efficiency(2), unitLabel("EKWPumpEfficiencyLabel(2)", "%"));
    tower->twin(label("EKWPumpPowerLabel(4)", GetResString(Text::RequiredInputPowerCaption)), power(3), power(5),
                unit(3));
}

void addPowerTab(DesignWindow &window, const PowerTabOptions &options)
{
    build(window.addTab(Text::ExtraKW), options.coolingTower);

    static constexpr Quantity percent{0, 1, "#0", "#0"};
    FieldSet &fields = window.fields;
    const auto bindMotor = [&](int motor, int input, int shaft) {
        const auto efficiency = [&window, motor] {
            DesignDocument &document = window.document();
            return motor == 0 ? &document.pumpMotorEfficiency
                              : &document.coolingTowerMotorEfficiency[size_t(motor - 1)];
        };
        const auto renew = [&window, efficiency, input, shaft] {
            auto &power = window.document().extraKW;
            renewInputPower(power[size_t(input)], power[size_t(shaft)], *efficiency());
        };
        fields.bind({element("EKWPumpPowerText", shaft)},
                    [&window, shaft] { return &window.document().extraKW[size_t(shaft)]; },
                    {.quantity = &quantity::shaftPower, .low = 0, .high = 10000, .outside = 0}, {.changed = renew});
        fields.bind({element("EKWPumpEfficiencyText", motor)}, efficiency,
                    {.quantity = &percent, .low = 0, .high = 100, .outside = 100, .empty = 100}, {.changed = renew});
        fields.output({element("EKWPumpPowerText", input)}, [&window, input] {
            return quantity::power.text(window.document().extraKW[size_t(input)], Units::English);
        });
    };
    bindMotor(0, circulationPumps, circulationPumpsShaft);
    fields.unit({"EKWPumpPowerUnitsLabel(1)"}, quantity::shaftPower);
    fields.bind({"EKWPumpPowerText(2)"}, [&window] { return &window.document().extraKW[additionalPower]; },
                {.quantity = &quantity::power, .low = 0, .high = 10000, .outside = 0});
    fields.unit({"EKWPumpPowerUnitsLabel(0)", "EKWPumpPowerUnitsLabel(2)"}, quantity::power);
    if (options.coolingTower) {
        bindMotor(1, towerPump, towerPumpShaft);
        bindMotor(2, towerFan, towerFanShaft);
        fields.unit({"EKWPumpPowerUnitsLabel(3)"}, quantity::power);
        fields.unit({"EKWPumpPowerUnitsLabel(4)"}, quantity::shaftPower);
    }
    if (options.shortInResidential)
        fields.visible(options.coolingTower ? QStringList{"EKWFrame(2)", "EKWFrame(3)"} : QStringList{"EKWFrame(2)"},
                       [&window] { return !window.residential(); });
    window.shell().offer(window.findChild<QPushButton *>("EKWPumpPowerCommand"), "mnuPumpPowerCalc");
}
