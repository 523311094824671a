#pragma once

#include "Spectrum.h"

// Calculates a convolution step by step. Each input can depend on the sums before it:
//
//     sum after input i = input[0]·response[i] + input[1]·response[i - 1] + ... + input[i]·response[0]
//
// Adding up all products one by one would take n² multiplications. This class is much faster, because it calculates
// most of the products in large groups, with Fourier transforms.
class RunningConvolution
{
public:
    // The response must have at least as many values as there will be inputs.
    explicit RunningConvolution(std::vector<double> response);

    double add(double input); // adds the next input and returns the convolution's value for it

private:
    struct Level {
        size_t span;

        // The spectra of the response. Number k is that of the values from k * span to (k + 2) * span.
        std::vector<Spectrum> responses;

        // The spectra of the inputs in each finished span, within the current longer span.
        std::vector<Spectrum> inputs;

        Spectrum sums{span};
    };

    // Adds the effect of earlier inputs to the next sums. The inputs are divided into spans of 32. Each 16 of these
    // make up a longer span, and so on. When a span begins, the finished spans of the same length, within the current
    // longer span, are added to all sums of the new span.
    void addFinishedSpans(Level &);

    std::vector<double> m_response, m_inputs, m_sums;
    std::vector<Level> m_levels;
    Spectrum::Roots m_roots;
};
