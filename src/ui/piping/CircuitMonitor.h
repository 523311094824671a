#pragma once

class frmPiping;
class QWidget;

// Returns the circuit monitor: a small table with the total length and the number of circuits that the design requires,
// that the network includes, and that remain to be added.
QWidget *makeCircuitMonitor(frmPiping &window);
