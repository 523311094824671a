#pragma once

// Lets a long calculation report its progress and ask whether the user cancelled.
struct RunControl {
    virtual ~RunControl() = default;
    virtual bool proceed(double done) = 0; // `done` goes from 0 to 1; returns false if the user cancelled
};
