#include "PowerTab.h"

#include "DesignWindow.h"
#include "WhileTyped.h"

#include "core/design/DesignQuantities.h"
#include "ui/base/Caption.h"

#include <algorithm>
#include <array>
#include <cmath>

static constexpr FieldRule shaftRule = amountTo(quantity::typedShaftPower, 10000);
static constexpr FieldRule efficiencyRule = upTo(quantity::typedMotorEfficiency, 100).outOfRangeBecomes(100);

namespace {
struct Motor {
    double *shaft, *efficiency, *input;

    // Calculates the input power, rounded to the one decimal that its box shows.
    void updateInput() const
    {
        if (*efficiency != 0)
            *input = std::round(10 * *shaft / (*efficiency / 100)) / 10;
    }
};
}

// Returns the object name of the box for one of the powers in DesignDocument::extraKW. place: the index of this power,
// such as towerPump.
static QString powerBox(int place)
{
    return elementName("EKWPumpPowerText", place);
}

static void addCirculationPumps(DesignWindow &window, PageColumn *column)
{
    DesignDocument &document = window.document();
    auto &power = document.extraKW;
    const Motor motor{&power[circulationPumpsShaft], &document.pumpMotorEfficiency, &power[circulationPumps]};

    Rows pumps(window.fields, column, "EKWFrame(1)", Text::CirculationPumps);
    pumps.addEventsToRows({.eachChange = [motor] { motor.updateInput(); }});
    pumps.number(powerBox(circulationPumpsShaft), Text::PumpPowerCaption, motor.shaft, shaftRule);
    pumps.number("EKWPumpEfficiencyText(0)", Text::PumpMotorEfficiencyCaption, motor.efficiency, efficiencyRule);
    pumps.output(powerBox(circulationPumps), Text::RequiredInputPowerCaption, {motor.input, quantity::power});
    pumps.button("EKWPumpPowerCommand", Text::PumpPowerCalculator).runsCommand(window.shell(), "mnuPumpPowerCalc");
}

// Adds the section for the motors of the cooling tower's pump and fan. Even if `shown` returns false, the section is
// visible while the tower has a share of the load or a power, because these powers are part of the results.
static void addCoolingTower(DesignWindow &window, PageColumn *column, const Condition &shown)
{
    DesignDocument &document = window.document();
    auto &power = document.extraKW;
    auto &[pumpEfficiency, fanEfficiency] = document.coolingTowerMotorEfficiency;
    const Motor pump{&power[towerPumpShaft], &pumpEfficiency, &power[towerPump]};
    const Motor fan{&power[towerFanShaft], &fanEfficiency, &power[towerFan]};

    Condition visible = [&document, shown] {
        const auto hasPower = [&document](int place) { return document.extraKW[place] != 0; };
        return shown() || document.hybridPercent[cooling] != 0 ||
            std::ranges::any_of(std::array{towerPump, towerPumpShaft, towerFan, towerFanShaft}, hasPower);
    };
    Rows tower(window.fields, column, "EKWFrame(3)", Text::OptionalCoolingTower);
    tower.tabGoesAcross().heads(Text::Pump, Text::Fan);
    const Row powers = tower.boxPair({powerBox(towerPumpShaft), powerBox(towerFanShaft)}, Text::Power,
                                     {pump.shaft, fan.shaft}, shaftRule);
    const Row efficiencies = tower.boxPair({"EKWPumpEfficiencyText", 1}, Text::MotorEfficiency,
                                           {pump.efficiency, fan.efficiency}, efficiencyRule);
    for (Row boxes : {powers, efficiencies}) {
        boxes.plainBoxPair(); // removes the colours for cooling and heating, which pairs of boxes usually have
        Row ofPump = boxes[0], ofFan = boxes[1];
        ofPump.onEachChange([pump] { pump.updateInput(); });
        ofFan.onEachChange([fan] { fan.updateInput(); });
        // The section must not vanish while the user is typing there, for example when a power becomes 0 meanwhile.
        visible = orWhileTypingIn(window.fields, ofPump, visible);
        visible = orWhileTypingIn(window.fields, ofFan, visible);
    }
    tower.outputPair({powerBox(towerPump), powerBox(towerFan)}, Text::RequiredInputPowerCaption,
                     {Readout(pump.input, quantity::power), Readout(fan.input, quantity::power)});
    tower.shownWhile(visible);
}

void addPowerTab(DesignWindow &window, const PowerTabOptions &options)
{
    const auto shown = [&window, options] { return !options.shortInResidential || window.commercial(); };
    double &additional = window.document().extraKW[additionalPower];
    Page *page = window.addTab(Text::ExtraKW);
    addCirculationPumps(window, page->left());
    Rows more(window.fields, page->left(), "EKWFrame(2)", Text::AdditionalPowerRequirements);
    const Row box = more.number(powerBox(additionalPower), Text::AdditionalPower, &additional,
                                amountTo(quantity::typedPower, 10000));
    more.shownWhile(orWhileTypingIn(window.fields, box, [&additional, shown] { return shown() || additional != 0; }));
    if (options.coolingTower)
        addCoolingTower(window, page->right(), shown);
}
