#pragma once

class Korvane;

// Sets what the commands Link and Unlink of the Loads menu do, and when they are enabled.
void connectLinkCommands(Korvane &shell);
