#pragma once

class frmPiping;
class QWidget;

// Returns the circuit monitor. This small table shows how many circuits the design requires, how many the network has,
// and how many remain to be added. For the total length of the circuits, it shows the same three values.
QWidget *makeCircuitMonitor(frmPiping &window);
