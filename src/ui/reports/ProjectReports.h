#pragma once

#include "ReportFrame.h"

struct BoreholeDocument;
struct HorizontalDocument;
struct SurfaceWaterDocument;

// In the order of the dialog that asks for one. Those with loads or temperatures are a bore field's alone.
enum class ProjectForm {
    Concise,
    Detailed,
    WithLoads,
    WithLoadsAndTemperatures,
    Temperatures,
    TemperaturesOnly,
    Residential // takes the place of the concise form
};

// The report of a design as it stands: nothing is calculated for it.
report::Report projectReport(const BoreholeDocument &, ProjectForm, const PrintContext &);
report::Report projectReport(const HorizontalDocument &, ProjectForm, const PrintContext &);
report::Report projectReport(const SurfaceWaterDocument &, ProjectForm, const PrintContext &);
