#pragma once

#include <QByteArray>
#include <QRandomGenerator>

// The text with one to three injuries: cut off; lines swapped, dropped or doubled; a number replaced by an odd one or
// by words; bytes overwritten.
QByteArray damaged(QByteArray text, QRandomGenerator &dice);
