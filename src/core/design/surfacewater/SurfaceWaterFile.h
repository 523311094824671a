#pragma once

#include "SurfaceWaterDocument.h"

// The design file of coils in a lake or pond and the defaults that new ones start with.

// Reads into a new document. After a failure it holds the values before the faulty line.
void openKVNFile(SurfaceWaterDocument &, const QString &path);
void saveKVNFile(const SurfaceWaterDocument &, const QString &path);

void readINIFile(SurfaceWaterDocument &, const QString &path); // a failure changes nothing
void saveINIFile(const SurfaceWaterDocument &, const QString &path);
