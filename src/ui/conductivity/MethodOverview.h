#pragma once

#include "platform/Report.h"

// The last pages of a test's report tell the client how its figures come about; in English in every language.
void addMethodOverview(report::Report &report);
