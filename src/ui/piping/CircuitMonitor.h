#pragma once

class frmPiping;
class QWidget;

// The length and number of circuits: required, included, remaining.
QWidget *makeCircuitMonitor(frmPiping &window);
