#pragma once

#include "core/base/Units.h"

// A row of a design's results as texts, for the window and the reports.
//
//     {.control = "CATotalLengthLabel", .caption = "Total Length (ft):", .value = {"5150.4", "3916.8"},
//      .strip = Lengths}
struct ResultRow {
    enum Tone { Normal, Monthly, Hourly, OutOfRange, Unconverged };
    enum Strip { NotRepeated, Temperatures, Lengths };
    // How the value of the governing side is written. SideColour means bold in the colour of cooling or heating.
    enum Emphasis { Plain, Bold, SideColour };

    // The names of the row's labels begin with this text. Then follows (0) for cooling, (1) for heating or (2) for the
    // caption.
    QString control;
    QString caption;
    Sides<QString> value;
    // The strip above the tabs repeats the most important rows in two groups: temperatures and lengths. The names of
    // its labels also begin with `control`, but other numbers follow: stripCaption() for the caption, and the next two
    // numbers for cooling and heating.
    Strip strip = NotRepeated;
    int stripCaption() const { return strip == Temperatures ? 5 : 3; }
    Emphasis emphasis = Plain;
    Sides<Tone> tone{};
    bool startsGroup = false;
    bool shown = true, enabled = true;
};
