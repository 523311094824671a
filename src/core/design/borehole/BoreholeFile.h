#pragma once

#include "BoreholeDocument.h"

// The design file of a bore field and the defaults that new ones start with.

// Reads into a new document. After a failure it holds the values before the faulty line.
void openKVNFile(BoreholeDocument &, const QString &path);
void saveKVNFile(const BoreholeDocument &, const QString &path);

void readINIFile(BoreholeDocument &, const QString &path); // a failure changes nothing
void saveINIFile(const BoreholeDocument &, const QString &path);
