#pragma once

#include <QByteArray>
#include <QRandomGenerator>

// Returns the text with one to three random faults: the end is missing, lines are exchanged, missing or doubled, a
// number is replaced by an unusual number or a word, or bytes are overwritten.
QByteArray damaged(QByteArray text, QRandomGenerator &dice);
