#pragma once

#include "TextNames.h" // enum class Text, made from resources/texts.inc

#include <QStringList>
#include <functional>
#include <span>

inline constexpr Text noText{};

// Most texts that the program shows come from a text library, which is loaded at start. The code refers to such a text
// by its name in the enum Text, whose value is the number of the text in the library. Some captions and messages are
// written in the code instead.
namespace modResource {

QString GetResString(Text text);
QStringList GetResStrings(std::span<const Text> texts); // returns the words of several texts

// Sets the function from which GetResString gets the words of a text. Tests can set their own function.
void setTextSource(std::function<QString(Text)> source);

}
