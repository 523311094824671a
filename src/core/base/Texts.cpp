/*
 * Passes each request for a text to a replaceable function, and returns a fixed message while none
 * is set.
 */
#include "Texts.h"

namespace modResource {

static std::function<QString(Text)> &textSource()
{
    // Created at the first call, so initializers in other files can use it.
    static std::function<QString(Text)> source;
    return source;
}

void setTextSource(std::function<QString(Text)> source)
{
    textSource() = std::move(source);
}

QString GetResString(Text text)
{
    return textSource() ? textSource()(text) : QStringLiteral("Error : No Local Data");
}

QStringList GetResStrings(std::span<const Text> texts)
{
    QStringList words;
    for (const Text text : texts)
        words.append(GetResString(text));
    return words;
}

}
