#pragma once

#include <QImage>

// The drawings of the program's windows for a page: <img src="drawing:trench/2">. Null for an unknown name.
//
//     trench/0 to trench/4   the arrangements      trench/offset   one with offset layers
//     spacing/straight       [X] and [Y]           spacing/coil    [P] and [D]
QImage pagePicture(const QString &name, double pixelRatio);
