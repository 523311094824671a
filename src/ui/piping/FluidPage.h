#pragma once

class frmPiping;

// The flows of the three cases, the purging velocities and the fluid.
void addFluidPage(frmPiping &window);
