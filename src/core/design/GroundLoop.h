#pragma once

#include <QString>
#include <optional>

struct BoreholeDocument;
struct HorizontalDocument;
struct SurfaceWaterDocument;

// The size of the ground loop that a design needs, for the cost analysis.
struct GroundLoop {
    double length = 0;           // ft of bore or pipe, for the governing side
    std::optional<double> area;  // ft² of ground to dig up, for trenches and slabs
    std::optional<double> years; // prediction time
    QString fileKind;            // kind of the design, such as "Borehole Design"
};

GroundLoop groundLoop(const BoreholeDocument &);
GroundLoop groundLoop(const HorizontalDocument &);
GroundLoop groundLoop(const SurfaceWaterDocument &);
