#pragma once

#include "core/base/Notice.h"
#include "core/base/Units.h"

#include <optional>
#include <vector>

// The positions of the bores in a field, as saved in a file of the folder "Grid Files".

struct GridPoint {
    double x = 0, y = 0; // ft
    int group = 1, ID = 0;
    bool operator==(const GridPoint &) const = default;
};

inline constexpr int maxGridPoints = 32767;

struct Grid {
    Units units = Units::English; // the units of the coordinates in the file; `points` has them in ft
    std::vector<GridPoint> points;

    // Returns x and y of each point in metres, for the g-function.
    std::vector<std::array<double, 2>> coordinatesInMetres() const;
};

struct GridFileResult {
    std::optional<Grid> grid;
    std::vector<Notice> notices; // if there is no grid: why the file can't be used
};
GridFileResult ReadGridFile(const QString &path);

void WriteGridFile(const QString &path, const std::vector<GridPoint> &points, Units units);

// The filter for openFileDialog and saveFileDialog, which translate it for Qt.
inline constexpr const char *gridFileTypes = "All Files (*.*)|*.*|Text Files(*.txt)|*.txt";
