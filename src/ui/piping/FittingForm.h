#pragma once

class FieldSet;
class QWidget;
struct PipingUnit;

// Returns a form for one category of an element's fittings, such as the supply fittings. The form has a list of the
// fittings, and beside the list the values of the selected fitting.
QWidget *fittingForm(FieldSet &fields, PipingUnit &element, int category);
