#pragma once

#include "Spectrum.h"

// Adds up the answers to everything that happened so far, while what happens next still depends on them:
//
//     sum after input i = input[0]·response[i] + input[1]·response[i - 1] + ... + input[i]·response[0]
//
// Written out this costs n² steps. But finished inputs never change. Time is cut into spans, so many of which make a
// span of the next level. When a span begins, the earlier ones within that longer span add their part to all its sums
// at once, by Fourier transform. Only within the shortest span is the sum direct.
class RunningConvolution
{
public:
    explicit RunningConvolution(std::vector<double> response); // as many inputs can follow

    double add(double input); // the sum after this input

private:
    struct Level {
        size_t span;
        std::vector<Spectrum> responses; // two spans of them that begin 0, 1, 2 ... spans late
        std::vector<Spectrum> inputs;    // of the finished spans within the longer one
        Spectrum sums{span};
    };

    void beginSpan(Level &);

    std::vector<double> m_response, m_inputs, m_sums;
    std::vector<Level> m_levels;
    Spectrum::Roots m_roots;
};
