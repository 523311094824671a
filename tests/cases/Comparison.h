#pragma once

#include <QJsonObject>

// Returns where the two results differ first, and how. Returns an empty text if they agree.
// - Members of an object are only compared if the expected object has them.
// - Lists must have the same length. But if rows have a "step", "year" or "hour", the expected list may lack some of
//   them.
// - Numbers agree if they differ by no more than the relative tolerance, or by no more than 1e-6.
// - True and false agree with 1 and 0.
// - An expected text that is a number, such as "500", also agrees with the interface text of this number.
QString firstDifference(const QJsonObject &expected, const QJsonObject &actual, double tolerance);
