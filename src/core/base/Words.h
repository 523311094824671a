#pragma once

#include "Texts.h"

// A text of the library, or a ready one.
struct Words : QString {
    Words() = default;
    Words(Text text) : QString(modResource::GetResString(text)) {}
    Words(const QString &text) : QString(text) {}
    Words(const char *text) : QString(text) {}
};

// Some texts of the library bring a colon and some don't; these take both alike.
QString withoutColon(const Words &caption);
QString withColon(const Words &caption);                       // "Depth:"; no words stay none
QString withDetail(const Words &caption, const Words &detail); // "Depth (ft)"; without a detail the caption alone
