#pragma once

// The options of the Settings menu that are kept for the next start, in a file in the program folder.
struct ProgramSettings {
    bool energyPiles = false; // new borehole designs are energy piles
    bool energySlabs = false; // new horizontal designs are energy slabs

    // Reads the saved options. If none were saved, nothing changes.
    void read();

    void write() const;
};
