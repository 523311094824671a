#pragma once

#include "ConductivityDocument.h"

// The line-source analysis of a thermal response test. The loop is heated with a steady heat flow q per length of the
// borehole. After the first hours, its temperature at the time t has risen by
//
//     q Rb + q / (4 pi k) * (ln(4 alpha t / r²) - gamma)
//
// where r is the borehole's radius, alpha the ground's diffusivity and gamma Euler's constant. So the slope over ln(t)
// gives the ground's conductivity k, and the intercept gives the borehole resistance Rb.
//
// Source: S. Gehlin, Thermal response test: method development and evaluation, 2002.

// Analyses the document's test and replaces the results. Also estimates the diffusivity if the user wants this. If the
// document's interval doesn't lie within the test, the full range of the test is used, and a notice says so. If an
// error is thrown, the document is unchanged.
std::vector<Notice> analyseTest(ConductivityDocument &);
