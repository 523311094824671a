#pragma once

#include "ui/base/FieldSet.h"

// For an input that is hidden while it changes nothing: it stays in sight while its box is typed into.
inline Condition orWhileTyped(FieldSet &fields, Row box, const Condition &shown)
{
    box.onLeave([&fields] { fields.show(); });
    return [shown, box = static_cast<QWidget *>(box)] { return shown() || box->hasFocus(); };
}
