#pragma once

class GridTarget;
class Shell;

// Asks which open borehole design takes or gives a grid; null after Cancel, or with a message when none is open.
GridTarget *chooseGridTarget(const Shell &shell);
