#pragma once

#include "platform/Report.h"

// Adds the last pages of the report on a test, which explain the method to the client. These pages are always in
// English.
void addMethodOverview(report::Report &report);
