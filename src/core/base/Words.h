#pragma once

#include "Texts.h"

// A string that can also be made from a text of the text library. Parameters have this type to accept both.
struct Words : QString {
    Words() = default;
    Words(Text text) : QString(modResource::GetResString(text)) {}
    Words(const QString &text) : QString(text) {}
    Words(const char *text) : QString(text) {}
};

// Returns the caption without a colon at its end. Some captions in the text library have a colon and others don't.
QString withoutColon(const Words &caption);

// Returns "Depth:" for "Depth". An empty caption stays empty.
QString withColon(const Words &caption);

// Returns "Depth (ft)" for "Depth:" and "ft", or "Depth" if there is no detail.
QString withDetail(const Words &caption, const Words &detail);
