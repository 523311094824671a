#pragma once

class ChildWindow;
class Shell;

// Asks which open borehole design takes a grid or gives one. Null without one, which the user is told, and after a
// Cancel.
ChildWindow *chooseBoreholeDesign(const Shell &shell);
