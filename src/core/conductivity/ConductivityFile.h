#pragma once

#include "ConductivityDocument.h"

// The project file (.gtc) holds inputs and last results and names the logger's file. The defaults file carries the
// inputs of the last saved project over into the next one.

// Both read into a document that has its test units. After a failure it keeps what was read.
std::vector<Notice> readConductivityFile(ConductivityDocument &, const QString &path);
void readConductivityDefaults(ConductivityDocument &, const QString &path);

void requireConductivityFile(const QString &path); // error 13 for a file of another kind

void saveConductivityFile(const ConductivityDocument &, const QString &path);
void saveConductivityDefaults(const ConductivityDocument &, const QString &path);
