#pragma once

class Korvane;

// Export File of the File menu. The hourly simulation enables mnuExportAPS, whose source it writes.
void addExports(Korvane &shell);
