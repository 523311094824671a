/*
 * Brings captions to one form by stripping their ending before a colon or detail is added.
 */
#include "Words.h"

QString withoutColon(const Words &caption)
{
    QString text = caption.trimmed();
    // Mixed endings go too: "Depth :" becomes "Depth". A caption of colons alone becomes empty.
    while (text.endsWith(':') || text.endsWith(' '))
        text.chop(1);
    return text;
}

QString withColon(const Words &caption)
{
    const QString text = withoutColon(caption);
    return text.isEmpty() ? text : text + ':';
}

QString withDetail(const Words &caption, const Words &detail)
{
    return detail.isEmpty() ? withoutColon(caption) : withoutColon(caption) + " (" + detail + ')';
}
