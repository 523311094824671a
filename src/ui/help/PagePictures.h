#pragma once

#include <QImage>

// Returns a drawing from one of the program's windows. Help pages contain it as <img src="drawing:trench/2">. Returns
// a null image for an unknown name.
//
//     trench/0 to trench/4   the five arrangements of pipes in a trench
//     trench/offset          a trench with offset layers of pipes
//     spacing/straight       the distances [X] and [Y] between straight pipes
//     spacing/coil           the pitch [P] and the diameter [D] of a coil
QImage drawingForHelpPage(const QString &name, double pixelRatio);
