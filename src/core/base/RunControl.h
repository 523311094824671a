#pragma once

// Lets a long calculation report its progress and ask whether the user cancelled.
struct RunControl {
    virtual ~RunControl() = default;

    // Called again and again during the calculation, which stops if the result is false. `done` rises from 0 to 1.
    virtual bool proceed(double done) = 0;
};
