#pragma once

#include "Texts.h"
#include "Units.h"

#include <QString>
#include <vector>

// A message that a calculation returns for the window to show.
struct Notice {
    enum Kind { Plain, Information, Warning };

    Text uiString;
    QString tail; // shown after the text
    Kind kind = Plain;
    QString lead; // shown before the text

    // The values that replace %1, %2 and so on in the text, and the quantity that says how to convert and write them.
    std::vector<double> values;

    const Quantity *valueQuantity = &quantity::temperature;

    QString text(Units units = Units::English) const
    {
        QString words = modResource::GetResString(uiString);
        for (const double value : values)
            words = words.arg(valueQuantity->text(value, units) + ' ' + valueQuantity->unit(units));
        return lead + words + tail;
    }
    bool operator==(const Notice &) const = default;
};
