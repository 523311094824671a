#include "GroundTemperatures.h"

#include "DesignWindow.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

using modResource::GetResString;

void addGroundTemperature(DesignWindow &window, PageColumn *column, const std::function<double *()> &temperature,
                          const std::function<void()> &changed)
{
    column->section("SOFrame(1)", GetResString(Text::UndisturbedGroundTemperature))
        ->row(label("SOGroundTempLabel", GetResString(Text::GroundTemperature)), numberBox("SOGroundTempText"),
              unitLabel("SOGroundTempUnitsLabel"));
    window.fields.bind({"SOGroundTempText"}, temperature,
                       {.quantity = &quantity::temperature, .low = 0, .high = 212, .outside = 62, .empty = 32},
                       {.changed = changed});
    window.fields.unit({"SOGroundTempUnitsLabel"}, quantity::temperature);
}

void addYearlyWave(DesignWindow &window, Section *section, YearlyWave &wave)
{
    section->row(label("SOAirTempSwingLabel", folded(GetResString(Text::RegionalAirTemperatureSwing))),
                 numberBox("SOAirTempSwingText"), unitLabel("SOSwingdegCLabel"));
    section->heads(sideHead("SOSeasonLabel(0)", 0, GetResString(Text::Summer)),
                   sideHead("SOSeasonLabel(1)", 1, GetResString(Text::Winter)));
    section->twin(label("SOExtremeDayLabel", GetResString(Text::ColdestOrWarmestDay)), numberBox("SODayText(0)"),
                  numberBox("SODayText(1)"));

    FieldSet &fields = window.fields;
    fields.bind({"SOAirTempSwingText"}, [&wave] { return &wave.airTemperatureSwing; },
                {.quantity = &quantity::temperatureDifference, .low = 0, .high = 212, .outside = 22});
    fields.unit({"SOSwingdegCLabel"}, quantity::temperature);
    for (const int side : {cooling, heating}) {
        const double day = side == cooling ? 225 : 34;
        fields.bind(
            {element("SODayText", side)}, [&wave, side] { return &wave.extremeTemperatureDay[side]; },
            {.quantity = &quantity::count, .low = 0, .high = 365, .outside = day, .empty = day, .leadingNumber = true});
    }
}

void addTemperaturesAtDepth(DesignWindow &window, Section *section, const std::function<Sides<double>()> &temperatures)
{
    section->twin(label("SOCorrectedTempLabel"), numberBox("SOCorrectedTempText(0)"),
                  numberBox("SOCorrectedTempText(1)"));
    window.fields.output({"SOCorrectedTempLabel"}, [&window] {
        return unitText(window.units(), Text::CorrectedTemperatureMetric, Text::CorrectedTemperatureEnglish);
    });
    for (const int side : {cooling, heating}) {
        const QString name = element("SOCorrectedTempText", side);
        window.fields.output({name}, [&window, temperatures, side] {
            return quantity::temperature.text(temperatures()[side], window.units());
        });
    }
}
