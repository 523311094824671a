#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/base/Texts.h"
#include "core/design/horizontal/GroundModel.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/design/GroundTemperatures.h"
#include "ui/design/SoilPropertiesBox.h"

#include <QGridLayout>
#include <QPushButton>

using modResource::GetResString;

// January to June at the left, July to December at the right.
static QWidget *monthGrid()
{
    auto *place = new QWidget;
    auto *grid = new QGridLayout(place);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(6);
    for (int month = 0; month < 12; ++month) {
        QLabel *number = label(element("SOMonthNumberLabel", month), QString::number(month + 1));
        number->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        const int column = 2 * (month / 6) + 1;
        grid->addWidget(number, month % 6, column);
        grid->addWidget(numberBox(element("SORoomTempText", month)), month % 6, column + 1);
    }
    grid->setColumnMinimumWidth(0, 0);
    grid->setColumnStretch(5, 1);
    return place;
}

void addGroundTab(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(Text::Soil);
    addSoilProperties(
        window, page->left(),
        {.soil = [&document]() -> SoilInputs & { return document; }, .conductivity = 0.75, .diffusivity = 0.62});
    fields.visible({"SOSoilTypeLabel", "SOSoilTypeCombo"}, [&window] { return window.residential(); });
    fields.visible({"SOSoilCommand(0)", "SOSoilCommand(1)"}, [&window] { return !window.residential(); });

    const auto temperatures = [&document] { return designGroundTemp(document); };
    if (document.energySlabMode) {
        Section *air =
            page->right()->section("SOEnergySlabSwingTempFrame", GetResString(Text::GroundTemperatureCorrections));
        QLabel *above = label("SOMonthlyTempsLabel", GetResString(Text::AirTemperatureAboveSlab) + ':');
        above->setWordWrap(true);
        air->wide(above);
        air->line(
            {label("SOMonthNumberLabel(12)", GetResString(Text::Month) + ':'), unitLabel("SOMonthNumberLabel(13)")});
        air->wide(monthGrid());
        air->gap();
        air->heads(sideHead("SOSeasonLabel(2)", 0, GetResString(Text::Summer)),
                   sideHead("SOSeasonLabel(3)", 1, GetResString(Text::Winter)));
        addTemperaturesAtDepth(window, air, temperatures);
        fields.output({"SOMonthNumberLabel(13)"},
                      [&window] { return unitText(window.units(), Text::InCelsius, Text::InFahrenheit); });
        for (int month = 0; month < 12; ++month)
            fields.bind({element("SORoomTempText", month)},
                        [&document, month] { return &document.airSpaceTemperature[size_t(month)]; },
                        {.quantity = &quantity::temperature, .low = -100, .high = 212, .outside = 20, .empty = 32});
    } else {
        Section *wave =
            page->right()->section("SOTempCorrectionsFrame", GetResString(Text::GroundTemperatureCorrections));
        addYearlyWave(window, wave, document);
        addTemperaturesAtDepth(window, wave, temperatures);
        wave->buttons({button("SOSoilCommand(2)", GetResString(Text::CheckSwingTemperatureTable))});
        window.shell().offer(window.findChild<QPushButton *>("SOSoilCommand(2)"), "SoilProperties");
    }
}
