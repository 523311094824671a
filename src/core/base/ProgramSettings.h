#pragma once

// What the Settings menu keeps for the next start, in the program folder.
struct ProgramSettings {
    bool energyPiles = false; // borehole designs are energy piles
    bool energySlabs = false; // horizontal designs are energy slabs

    void read(); // without a file all stays as it is
    void write() const;
};
