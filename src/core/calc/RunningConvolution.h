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
    // On the first level, the inputs are divided into spans of 32. On each further level, a span is made up of 16 spans
    // of the level before.
    struct Level {
        size_t span; // the number of inputs in each span of this level

        // The spectra of the response. Spectrum k belongs to the values from k * span to (k + 2) * span.
        std::vector<Spectrum> responseSpectra;

        // The spectra of the inputs, one for each span. The first one belongs to the span that began together with the
        // present span of the next level.
        std::vector<Spectrum> inputSpectra;

        Spectrum sumSpectrum{span};
    };

    void addFinishedSpans(Level &);

    std::vector<double> m_response, m_inputs, m_sums;
    std::vector<Level> m_levels;
    Spectrum::Roots m_roots;
};
