#pragma once

#include "core/base/Units.h"

// A row of a design's results as texts, for the window and the reports.
//
//     {.control = "CATotalLengthLabel", .caption = "Total Length (ft):", .value = {"5150.4", "3916.8"},
//      .strip = Lengths, .stripCaption = 3}
struct ResultRow {
    enum Tone { Normal, Monthly, Hourly, OutOfRange, Unconverged };
    enum Strip { NotRepeated, Temperatures, Lengths };
    enum Weight { Plain, Bold, SideColour }; // for the values of the governing side; SideColour is bold, too

    QString control;      // name of its labels: (0) cooling, (1) heating, (2) caption
    QString caption;
    Sides<QString> value;
    Strip strip = NotRepeated; // the group above the tabs that repeats this row
    int stripCaption = 0;      // index of the caption's label in that group; the two values follow
    Weight weight = Plain;
    Sides<Tone> tone{};
    bool startsGroup = false;
    bool shown = true, enabled = true;
};
