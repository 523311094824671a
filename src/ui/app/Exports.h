#pragma once

class Korvane;

// Export File of the File menu. The windows that write the source files enable mnuFileExportIDF and mnuExportAPS.
void addExports(Korvane &shell);
