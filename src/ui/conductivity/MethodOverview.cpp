/*
 * Appends an explanation of the test method to a report. The texts are constants in a table of
 * titles and paragraphs, and addMethodOverview() turns each pair into a chapter with a framed
 * paragraph, in the order of the table.
 */
#include "MethodOverview.h"

// Adjacent string literals are joined without a separator, so each piece must end with its own
// space. The texts contain "π", so this file must stay in UTF-8, which QString expects of a char
// pointer. The limits in the last topic are plain text: a changed threshold in the data quality
// checks does not change them here. As an example of the calculation described, 60 W/m and a slope
// of 2 K give 60 / (4π x 2), or about 2.4 W/(m K).
static constexpr std::pair<const char *, const char *> topics[] = {
    {"Thermal Conductivity Test Overview",
     "In a thermal conductivity test a known, constant heat power is injected into a borehole heat exchanger, and the "
     "temperature response of the circulating water is measured. A competent test yields the undisturbed temperature "
     "of the formation, its thermal conductivity, the borehole thermal resistance and an estimate of the thermal "
     "diffusivity. These are the values that a geothermal design program needs to size a loop field."},
    {"Undisturbed Ground Temperature Determination",
     "The undisturbed ground temperature is normally measured before the heated test begins. The analyser estimates it "
     "automatically from the loop's temperature before the heater starts, or the tester enters a value that was "
     "measured with probes. Drilling and grouting warm the ground, so a test that is started too soon gives a wrong "
     "value. A wait of at least 5 days after installing the borehole is recommended."},
    {"Thermal Conductivity Calculation",
     "The analyser uses the line-source model, which takes the borehole for an infinitely thin heat source in a "
     "homogeneous medium. The mean of the entering and leaving water temperatures is plotted against the natural "
     "logarithm of time, and a straight line is fitted by least squares. Its slope gives the conductivity: the heat "
     "input per length of bore, divided by 4π times the slope. The analysis may be repeated over several intervals. "
     "About the first 10 hours are left out, so that the result reflects steady rather than transient conduction."},
    {"Borehole Thermal Resistance Calculation",
     "The borehole thermal resistance is not measured but computed from the line-source equation once the conductivity "
     "is known. It represents the whole test bore: the type and spacing of its pipes, its grout and its diameter. It "
     "may be used for the final field design when the production boreholes match the test bore. The general equation "
     "is found in the research literature."},
    {"Thermal Diffusivity Estimation",
     "The thermal diffusivity is estimated from the computed conductivity together with estimates of the formation's "
     "specific heat, density and moisture content. It governs the rate of conductive heat transfer and the interaction "
     "between neighbouring boreholes."},
    {"Test Procedure Recommendations",
     "The following points are among the ASHRAE recommendations for in-situ thermal conductivity and thermal response "
     "tests (ASHRAE 2007 HVAC Applications Handbook).\n\n"
     "A) Time between test bore installation and start of TC test:  A 5 day minimum wait time is recommended.\n"
     "B) Undisturbed ground temperature measurement: The undisturbed ground temperature should be recorded prior to "
     "test start up. \n"
     "C) Test Duration: Test duration typically should be for 48 hours or longer.\n"
     "D) Power Quality: The power standard deviation should be equal to or less than 1.5% of the average power and the "
     "maximum power variation should be less than 10% of the average power. The average heat flux should fall within "
     "the 15 W/ft to 25 W/ft (49 W/m to 82 W/m) range to best simulate the expected peak loads in the borehole.  "}};

// Adds no page break before the first chapter, so the caller decides where the explanation starts.
// The texts don't depend on the document or the units, which is why the report is the only
// parameter.
void addMethodOverview(report::Report &report)
{
    for (const auto &[title, text] : topics) {
        // The title is passed as it stands and not looked up with GetResString(), so it is the
        // same in every language, like the text below it.
        report.add(report::Chapter{title});
        report.add(report::Paragraph{.text = text, .framed = true});
    }
}
