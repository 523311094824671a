#pragma once

#include "ReportFrame.h"

struct BoreholeDocument;
struct HorizontalDocument;
struct SurfaceWaterDocument;

// The forms of a report on a design, in the order in which askProjectReportForm() offers them to the user. Only bore
// fields have the forms with loads or temperatures.
enum class ProjectForm {
    Concise,
    Detailed,
    WithLoads,
    WithLoadsAndTemperatures,
    Temperatures,
    TemperaturesOnly,
    Residential // the only form in Residential mode
};

// These functions return a report on a design with its present results. They don't calculate anything.
report::Report projectReport(const BoreholeDocument &, ProjectForm, const PrintContext &);
report::Report projectReport(const HorizontalDocument &, ProjectForm, const PrintContext &);
report::Report projectReport(const SurfaceWaterDocument &, ProjectForm, const PrintContext &);
