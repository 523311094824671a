#pragma once

class Korvane;

// Link and Unlink of the Loads menu: which design and which loads window they mean.
void addLinkCommands(Korvane &shell);
