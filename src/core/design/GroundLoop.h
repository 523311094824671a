#pragma once

#include <QString>
#include <optional>

struct BoreholeDocument;
struct HorizontalDocument;
struct SurfaceWaterDocument;

// What has to be built underground or under water, as the design shows it, and for how long it was sized.
struct GroundLoop {
    double length = 0;           // ft of bore or pipe, of the governing side
    std::optional<double> area;  // ft² that are dug up
    std::optional<double> years; // of the prediction
    QString fileKind;            // of the design: what a foot of its length is
};

GroundLoop groundLoop(const BoreholeDocument &);
GroundLoop groundLoop(const HorizontalDocument &);
GroundLoop groundLoop(const SurfaceWaterDocument &);
