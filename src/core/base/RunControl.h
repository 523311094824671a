#pragma once

// How a long run reports its progress and learns of Cancel.
struct RunControl {
    virtual ~RunControl() = default;
    virtual bool proceed(double done) = 0; // done from 0 to 1; false: the user cancelled
};
