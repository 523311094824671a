#pragma once

#include "ConductivityDocument.h"

// The line-source analysis: under a steady heat input q per length, the loop's temperature rises by
//
//     q Rb + q / (4 pi k) * (ln(4 alpha t / r²) - gamma)
//
// once the first hours are over. So the slope over ln(t) gives the ground's conductivity k, and the intercept the
// borehole's resistance Rb. S. Gehlin, Thermal response test: method development and evaluation, 2002.

// Replaces the results of a document that has a test, and an estimated diffusivity. An interval that doesn't lie within
// the test becomes its full range, with a notice. After an error the document is as it was.
std::vector<Notice> analyseTest(ConductivityDocument &);
