#include "Texts.h"

namespace modResource {

static std::function<QString(int)> &textSource()
{
    static std::function<QString(int)> source;
    return source;
}

void setTextSource(std::function<QString(int)> source)
{
    textSource() = std::move(source);
}

QString GetResString(int id)
{
    return textSource() ? textSource()(id) : QStringLiteral("Error : No Local Data");
}

}
