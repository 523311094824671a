#pragma once

#include "Spectrum.h"

// Calculates a convolution step by step, for inputs that depend on the sums before them:
//
//     sum after input i = input[0]·response[i] + input[1]·response[i - 1] + ... + input[i]·response[0]
//
// The direct way would take n² multiplications. To be faster, this class divides the inputs into spans. A fixed number
// of spans makes up a longer span of the next level. When a span begins, a Fourier transform adds the effect of all
// earlier spans in the same longer span to all sums of the new span at once. Only the inputs of the current shortest
// span are added directly.
class RunningConvolution
{
public:
    explicit RunningConvolution(std::vector<double> response); // accepts as many inputs as the response has values

    double add(double input); // returns the sum after this input

private:
    struct Level {
        size_t span;
        std::vector<Spectrum> responses; // spectra of the response: two spans each, from span 0, 1, 2 ... on
        std::vector<Spectrum> inputs;    // spectra of the finished spans within the current longer span
        Spectrum sums{span};
    };

    void beginSpan(Level &);

    std::vector<double> m_response, m_inputs, m_sums;
    std::vector<Level> m_levels;
    Spectrum::Roots m_roots;
};
