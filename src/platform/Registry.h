#pragma once

#include <QString>

// Texts that are stored in the user's settings for the next start of the program. A key is a path such as
// "Software\Help Files". Each key can have several texts with names, and one text without a name. Upper and lower case
// are equal in keys and names.
namespace registry {

bool hasTexts(const QString &key); // whether the key, or a key below it, has a text
QString read(const QString &key, const QString &name = {});               // empty if there is none
bool write(const QString &key, const QString &name, const QString &text); // false if it wasn't stored
bool remove(const QString &key, const QString &name);

}
