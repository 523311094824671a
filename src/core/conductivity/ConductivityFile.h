#pragma once

#include "ConductivityDocument.h"

// The project file (.gtc) contains the inputs, the last results, and the name of the logger's file. The defaults file
// contains the inputs of the project that was saved last, with which the next project starts.

// Call these for a document that already has its list of test units. If reading fails, the document keeps the
// values before the faulty line.
std::vector<Notice> readConductivityFile(ConductivityDocument &, const QString &path);
void readConductivityDefaults(ConductivityDocument &, const QString &path);

void requireConductivityFile(const QString &path); // throws error 13 for other kinds of file

void saveConductivityFile(const ConductivityDocument &, const QString &path);
void saveConductivityDefaults(const ConductivityDocument &, const QString &path);
