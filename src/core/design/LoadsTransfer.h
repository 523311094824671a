#pragma once

#include "DesignDocument.h"

std::optional<Sides<double>> fieldTemp(const DesignDocument &); // what its field reaches, if that is given, °F

// The design takes over zones, typed temperatures, flow and zone file of a loads window.
void copyZonesToDesign(const LoadsDocument &loads, DesignDocument &design);

// The reverse. The loads window's document then has no unsaved changes but those remembered by the design.
void copyZonesToWindow(const DesignDocument &design, LoadsDocument &loads);

// Project and client, for the loads window's reports. Its comments and the designer's phone and e-mail stay.
void handOverProject(const ProjectInfo &design, ProjectInfo &loads);

Sides<double> simulatedHoursAtPeak(const Zone &); // 4 where the zone gives none
