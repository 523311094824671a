#pragma once

class Korvane;

// Sets what the commands of File > Export File do. mnuExportAPS stays disabled until an hourly simulation has written
// the data that this command exports.
void connectExportCommands(Korvane &shell);
