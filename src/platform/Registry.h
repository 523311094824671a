#pragma once

#include <QString>

// Texts that are stored in the user's settings, and are still there when the program starts again. A key is a path such
// as "Software\Help Files". Each key can have texts with names, and one text without a name. Keys and names ignore
// case.
namespace registry {

bool hasTexts(const QString &key);                                        // whether the key or a subkey has a text
QString read(const QString &key, const QString &name = {});               // empty if there is no such text
bool write(const QString &key, const QString &name, const QString &text); // returns false if the text wasn't stored
bool remove(const QString &key, const QString &name);

}
