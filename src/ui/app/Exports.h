#pragma once

class Korvane;

// Adds the commands of File > Export File. mnuExportAPS stays disabled until an hourly simulation has written the data
// that this command exports.
void addExports(Korvane &shell);
