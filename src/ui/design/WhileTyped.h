#pragma once

#include "ui/base/FieldSet.h"

// Returns a condition for an input that is sometimes hidden. It is true if `shown` returns true, and also while the box
// has the focus. So the box never disappears while the user is typing there.
inline Condition orWhileTypingIn(FieldSet &fields, Row box, const Condition &shown)
{
    box.onLeave([&fields] { fields.show(); });
    return [shown, box = static_cast<QWidget *>(box)] { return shown() || box->hasFocus(); };
}
