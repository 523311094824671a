#pragma once

#include <QJsonObject>

// The first place where two results differ, and how; empty when they agree.
// - Of an object only the members are compared that the expected one names.
// - Lists have the same length, but a list of rows that carry a "step", "year" or "hour" holds only some of them.
// - Numbers agree within the relative tolerance, or within 1e-6; true and false are 1 and 0.
// - An expected text of digits alone may stand for the interface text of that number.
QString firstDifference(const QJsonObject &expected, const QJsonObject &actual, double tolerance);
