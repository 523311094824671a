#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/horizontal/GroundModel.h"
#include "ui/base/Caption.h"
#include "ui/design/GroundTemperatures.h"
#include "ui/design/SoilPropertiesBox.h"

#include <QGridLayout>

static constexpr FieldRule airRule{.quantity = &quantity::temperature, .low = -100, .high = 212, .outside = 20};

// Makes a table of boxes for twelve monthly temperatures, with January to June at the left and July to December at the
// right.
static QWidget *monthGrid(FieldSet &fields, std::array<double, 12> &temperatures)
{
    auto *place = new QWidget;
    auto *grid = new QGridLayout(place);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(6);
    for (int month = 0; month < 12; ++month) {
        QLabel *number = label({}, QString::number(month + 1));
        number->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        const int column = 2 * (month / 6);
        grid->addWidget(number, month % 6, column);
        grid->addWidget(fields.bind(numberBox(elementName("SORoomTempText", month)), &temperatures[month], airRule),
                        month % 6, column + 1);
    }
    constexpr int behindBoxes = 4;
    grid->setColumnStretch(behindBoxes, 1);
    return place;
}

void addGroundTab(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(Text::Soil);
    // These values in Btu/(h·ft·°F) and ft²/day replace impossible entries.
    const SoilPropertiesOptions usualSoil{.conductivity = 0.75, .diffusivity = 0.62};
    SoilRows soil = addSoilProperties(window, page->left(), document, usualSoil);
    // In Residential mode, the user picks a type of soil. Commercial mode has a table and a calculator instead.
    soil.type.shownWhile(std::not_fn(window.commercial));
    soil.buttons.shownWhile(window.commercial);

    const auto temperatures = [&document] { return designGroundTemp(document); };
    if (document.energySlabMode) {
        Rows air(fields, page->right(), "SOEnergySlabSwingTempFrame", Text::GroundTemperatureCorrections);
        air.subtitle(Wording(Text::AirTemperatureAboveSlab).asCaption()).as<QLabel>()->setWordWrap(true);
        air.section()->line(
            {caption({}, Text::Month), fields.output(mutedLabel({}), byUnits(Text::InCelsius, Text::InFahrenheit))});
        air.section()->wide(monthGrid(fields, document.airSpaceTemperature));
        air.gap();
        air.sideHeads(Text::Summer, Text::Winter);
        addTemperaturesAtDepth(air, temperatures);
    } else {
        Rows corrections(fields, page->right(), "SOTempCorrectionsFrame", Text::GroundTemperatureCorrections);
        addYearlyAirTemperature(corrections, document); // also adds the headings Summer and Winter
        addTemperaturesAtDepth(corrections, temperatures);
        corrections.button("SOSoilCommand(2)", Text::CheckSwingTemperatureTable)
            .runsCommand(window.shell(), "SoilProperties");
    }
}
