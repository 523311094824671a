#pragma once

#include "Widgets.h"

#include <gtest/gtest.h>

// Clicks Calculate in a design window and waits until the calculation has ended. `button` can name another control that
// starts a calculation, such as the button for the graph of the temperatures.
inline void runCalculation(const QWidget &design, const QString &button = "CACalculateCommand(1)")
{
    click(design, button);
    EXPECT_TRUE(waitFor([&] { return child(design, "CACalculateCommand(1)").isEnabled(); }));
}
