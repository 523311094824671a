#pragma once

// The options of the Settings menu. A file in the program folder keeps them for the next start.
struct ProgramSettings {
    bool energyPiles = false; // borehole designs are energy piles
    bool energySlabs = false; // horizontal designs are energy slabs

    void read(); // changes nothing if there is no file
    void write() const;
};
