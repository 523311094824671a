#include "Registry.h"

#include <QSettings>
#include <functional>

namespace {

class Store : public QSettings
{
public:
    Store() : QSettings(IniFormat, UserScope, "Korvane", "Registry") { setFallbacksEnabled(false); }

    // Calls `change`, which changes the settings, and then saves them. Returns false on failure. If the settings file
    // can't be read, nothing is changed.
    bool change(const std::function<void()> &change)
    {
        if (status() != NoError)
            return false;
        change();
        sync();
        return status() == NoError;
    }
};

}

// Returns the name under which a text is stored in the settings. The "@" distinguishes the text from a key of the same
// name.
static QString storedNameOfText(const QString &key, const QString &name)
{
    return QString(key + "/@" + name).replace('\\', '/').toCaseFolded();
}

bool registry::hasTexts(const QString &key)
{
    Store store;
    store.beginGroup(storedNameOfText(key, {}).chopped(2));
    return !store.allKeys().isEmpty();
}

QString registry::read(const QString &key, const QString &name)
{
    return Store().value(storedNameOfText(key, name)).toString();
}

bool registry::write(const QString &key, const QString &name, const QString &text)
{
    Store store;
    return store.change([&] { store.setValue(storedNameOfText(key, name), text); });
}

bool registry::remove(const QString &key, const QString &name)
{
    Store store;
    return store.change([&] { store.remove(storedNameOfText(key, name)); });
}
