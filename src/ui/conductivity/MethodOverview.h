#pragma once

#include "platform/Report.h"

// Adds the last pages of the report on a test, which explain the method to the client. They are in English, whatever
// the language of the interface is.
void addMethodOverview(report::Report &report);
