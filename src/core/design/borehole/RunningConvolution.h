#pragma once

#include <complex>
#include <vector>

// Adds up the answers to everything that happened so far, while what happens next still depends on them:
//
//     sum after input i = input[0]·response[i] + input[1]·response[i - 1] + ... + input[i]·response[0]
//
// Written out this costs n² steps. But finished inputs never change: each pair of neighbouring spans of 2^k inputs
// meets once, by Fourier transform, as soon as the earlier span is complete. Only within a short span is the sum
// direct.
class RunningConvolution
{
public:
    explicit RunningConvolution(std::vector<double> response); // as many inputs can follow

    double add(double input); // the sum after this input

private:
    using Complex = std::complex<double>;

    void pass(size_t length); // what the last inputs add to the next sums

    std::vector<double> m_response, m_inputs, m_sums;
    std::vector<Complex> m_twiddles, m_work;
    std::vector<std::vector<Complex>> m_spectra; // of the first 2·length responses, by the logarithm of length
};
