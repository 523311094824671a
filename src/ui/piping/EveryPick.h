#pragma once

#include "ui/base/Row.h"

// Does the work after each pick from the list, also of the entry that shows already, and shows all anew.
void onEveryPick(FieldSet &fields, const Row &list, std::function<void()> work);
