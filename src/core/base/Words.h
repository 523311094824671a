#pragma once

#include "Texts.h"

// The type of parameters that accept a text of the text library as well as any string.
struct Words : QString {
    Words() = default;
    Words(Text text) : QString(modResource::GetResString(text)) {}
    Words(const QString &text) : QString(text) {}
    Words(const char *text) : QString(text) {}
};

// Some captions in the text library end with a colon and others don't. These functions accept both.
QString withoutColon(const Words &caption);
QString withColon(const Words &caption);                       // "Depth:"; an empty caption stays empty
QString withDetail(const Words &caption, const Words &detail); // "Depth (ft)"; without a detail: "Depth"
