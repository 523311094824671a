#pragma once

#include "ui/base/Row.h"

// Calls `work` whenever the user picks an entry of the list, even if this entry is selected already. Then refreshes all
// fields. Row::onEachChange, by contrast, only runs when the value changes.
void onEveryPick(FieldSet &fields, const Row &list, std::function<void()> work);
