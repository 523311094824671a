#pragma once

class FieldSet;
class QWidget;
struct PipingUnit;

// One list of an element's fittings, and beside it the values of the selected one.
QWidget *fittingForm(FieldSet &fields, PipingUnit &unit, int category);
