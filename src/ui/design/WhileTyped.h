#pragma once

#include "ui/base/FieldSet.h"

// Returns a condition for inputs that are sometimes hidden: `shown` returns true or the box has the focus. So a box
// never disappears while the user is typing there.
inline Condition orWhileTyped(FieldSet &fields, Row box, const Condition &shown)
{
    box.onLeave([&fields] { fields.show(); });
    return [shown, box = static_cast<QWidget *>(box)] { return shown() || box->hasFocus(); };
}
