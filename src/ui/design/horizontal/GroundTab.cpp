#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/base/Texts.h"
#include "core/design/horizontal/GroundModel.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/design/SoilPropertiesBox.h"

#include <QGridLayout>
#include <QPushButton>

using modResource::GetResString;

static QString indexed(const char *name, int index)
{
    return QString("%1(%2)").arg(name).arg(index);
}

// January to June at the left, July to December at the right.
static QWidget *monthGrid()
{
    auto *place = new QWidget;
    auto *grid = new QGridLayout(place);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(6);
    for (int month = 0; month < 12; ++month) {
        QLabel *number = label(indexed("SOMonthNumberLabel", month), QString::number(month + 1));
        number->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        const int column = 2 * (month / 6) + 1;
        grid->addWidget(number, month % 6, column);
        grid->addWidget(numberBox(indexed("SORoomTempText", month)), month % 6, column + 1);
    }
    grid->setColumnMinimumWidth(0, 0);
    grid->setColumnStretch(5, 1);
    return place;
}

static void addCorrectedTemperatures(Section *section)
{
    section->twin(label("SOCorrectedTempLabel"), numberBox("SOCorrectedTempText(0)"), numberBox("SOCorrectedTempText(1)"));
}

static QWidget *season(int index, int text)
{
    return sideHead(indexed("SOSeasonLabel", index), index % 2, GetResString(text));
}

void addGroundTab(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(2004);
    addSoilProperties(window, page->left(),
                      {.soil = [&document]() -> SoilInputs & { return document; }, .conductivity = 0.75, .diffusivity = 0.62});
    fields.visible({"SOSoilTypeLabel", "SOSoilTypeCombo"}, [&window] { return window.residential(); });
    fields.visible({"SOSoilCommand(0)", "SOSoilCommand(1)"}, [&window] { return !window.residential(); });

    if (document.energySlabMode) {
        Section *air = page->right()->section("SOEnergySlabSwingTempFrame", GetResString(14443));
        air->wide(label("SOMonthlyTempsLabel"));
        air->wide(monthGrid());
        air->gap();
        air->heads(season(2, 3314), season(3, 3313));
        addCorrectedTemperatures(air);
        fields.output({"SOMonthlyTempsLabel"}, [&window] {
            return GetResString(9011) + ' ' + GetResString(window.units() == Units::Metric ? 4231 : 4232);
        });
        for (int month = 0; month < 12; ++month)
            fields.bind({indexed("SORoomTempText", month)}, [&document, month] { return &document.airSpaceTemperature[size_t(month)]; },
                        {.quantity = &quantity::temperature, .low = -100, .high = 212, .outside = 20, .empty = 32});
    } else {
        Section *wave = page->right()->section("SOTempCorrectionsFrame", GetResString(3304));
        wave->row(label("SOAirTempSwingLabel", GetResString(3312)), numberBox("SOAirTempSwingText"), unitLabel("SOSwingdegCLabel"));
        wave->heads(season(0, 3314), season(1, 3313));
        wave->twin(label("SOExtremeDayLabel", GetResString(3315)), numberBox("SODayText(0)"), numberBox("SODayText(1)"));
        addCorrectedTemperatures(wave);
        wave->buttons({button("SOSoilCommand(2)", GetResString(5042))});
        fields.bind({"SOAirTempSwingText"}, [&document] { return &document.airTemperatureSwing; },
                    {.quantity = &quantity::temperatureDifference, .low = 0, .high = 212, .outside = 22});
        fields.unit({"SOSwingdegCLabel"}, quantity::temperature);
        for (const int side : {0, 1}) {
            const double day = side == 0 ? 225 : 34;
            fields.bind({indexed("SODayText", side)}, [&document, side] { return &document.extremeTemperatureDay[side]; },
                        {.quantity = &quantity::count, .low = 0, .high = 365, .outside = day, .empty = day, .leadingNumber = true});
        }
        window.shell().offer(window.findChild<QPushButton *>("SOSoilCommand(2)"), "SoilProperties");
    }

    fields.output({"SOCorrectedTempLabel"}, [&window] { return GetResString(window.units() == Units::Metric ? 3316 : 3317); });
    for (const int side : {0, 1}) {
        const QString name = indexed("SOCorrectedTempText", side);
        window.findChild<QLineEdit *>(name)->setReadOnly(true);
        fields.output({name}, [&window, &document, side] { return quantity::temperature.text(designGroundTemp(document)[side], window.units()); });
    }
}
