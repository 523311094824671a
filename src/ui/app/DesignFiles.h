#pragma once

#include <QList>
#include <QString>

class DesignWindow;
class Korvane;
struct DesignLauncher;

// New, Open, Save and Save As of the File menu: they serve the design windows.
class DesignFiles
{
public:
    explicit DesignFiles(Korvane &shell);

    bool save(DesignWindow &design); // false when it did not happen, cancelled or failed
    bool saveAs(DesignWindow &design);

private:
    void create(const DesignLauncher &kind, const QString &path = {});
    void open();
    bool isOpenElsewhere(const QString &path, const DesignWindow *self = nullptr) const;

    Korvane &m_shell;
};

QList<DesignWindow *> designWindows(const Korvane &shell); // the oldest first
