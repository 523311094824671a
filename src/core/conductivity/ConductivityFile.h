#pragma once

#include "ConductivityDocument.h"

// The project file (.gtc) contains the inputs, the last results, and the name of the logger's file. The defaults file
// contains the inputs with which new projects start.

// Set the document's list of test units before calling these functions, because files name a unit of this list. If
// reading fails, the values before the faulty line are still applied.
std::vector<Notice> readConductivityFile(ConductivityDocument &, const QString &path);
void readConductivityDefaults(ConductivityDocument &, const QString &path);

void requireConductivityFile(const QString &path); // throws TypeMismatch if this is another kind of file

void saveConductivityFile(const ConductivityDocument &, const QString &path);
void saveConductivityDefaults(const ConductivityDocument &, const QString &path);
