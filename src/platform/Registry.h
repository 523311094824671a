#pragma once

#include <QString>

// Texts that outlast the program, kept among the user's settings. A key is a path such as "Software\Help Files" and
// holds texts by name; the one without a name is the key's own. Letter case doesn't count.
namespace registry {

bool holds(const QString &key);                                           // some text stands in the key or below it
QString read(const QString &key, const QString &name = {});               // empty when there is none
bool write(const QString &key, const QString &name, const QString &text); // false: nothing has changed
bool remove(const QString &key, const QString &name);

}
