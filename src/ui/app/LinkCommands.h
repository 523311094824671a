#pragma once

class Korvane;

// Adds the commands Link and Unlink of the Loads menu.
void addLinkCommands(Korvane &shell);
