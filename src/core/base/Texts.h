#pragma once

#include "TextNames.h" // enum class Text, made from resources/texts.inc

#include <QStringList>
#include <functional>
#include <span>

inline constexpr Text noText{};

// Every text the program shows comes from the UI-text library. The code knows it by its name, the library by its
// number. The program names the source at start, a test may set a table.
namespace modResource {

QString GetResString(Text text);
QStringList GetResStrings(std::span<const Text> texts); // such as a list of TextLists.h
void setTextSource(std::function<QString(Text)> source); // throws for a text it lacks

}
