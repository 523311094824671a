#pragma once

#include "HorizontalDocument.h"

// The design file of trenches or an energy slab and the defaults that new ones start with.

// Reads into a new document. After a failure it holds the values before the faulty line.
void openKVNFile(HorizontalDocument &, const QString &path);
void saveKVNFile(const HorizontalDocument &, const QString &path);

void readINIFile(HorizontalDocument &, const QString &path); // a failure changes nothing
void saveINIFile(const HorizontalDocument &, const QString &path);
