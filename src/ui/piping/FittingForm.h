#pragma once

class FieldSet;
class QWidget;
struct PipingUnit;

// Returns a form for one category of an element's fittings, such as the supply fittings. Beside a list of the fittings
// it shows the values of the selected one.
QWidget *fittingForm(FieldSet &fields, PipingUnit &unit, int category);
