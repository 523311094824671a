#pragma once

#include <QIcon>

struct PipingDocument;

// The picture of an element's kind, with a pump if it has one.
QIcon elementIcon(const PipingDocument &document, const QString &key);
