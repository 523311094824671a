#pragma once

#include <QString>
#include <optional>

struct BoreholeDocument;
struct HorizontalDocument;
struct SurfaceWaterDocument;

// The size of the ground loop that a design needs, for the cost analysis.
struct GroundLoop {
    double length = 0;           // total length of the bores or pipes in ft, for the governing side
    std::optional<double> area;  // ft² of ground to dig up; only for trenches and slabs
    std::optional<double> years; // prediction time; surface-water designs have none
    QString fileKind;            // kind of the design, such as "Borehole Design"
};

GroundLoop groundLoop(const BoreholeDocument &);
GroundLoop groundLoop(const HorizontalDocument &);
GroundLoop groundLoop(const SurfaceWaterDocument &);
