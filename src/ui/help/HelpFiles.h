#pragma once

#include <QString>

// The part of HTMLHelp that finds help files. One that is registered is found by its bare name, wherever it lies; the
// others lie in the program folder.
class HelpFiles
{
public:
    void HHRegister(QString FileToRegister);
    void HHUnRegister(const QString &FileToUnRegister);
    void HHCheckRegistry(QString FileToCheck); // answers in these three:
    QString HHRegFileName, HHRegFilePath;      // empty unless it is registered; the path ends in "/"
    bool HHRegFileExists = false;

    bool EnsureFileExists(QString &FileToFind); // which becomes a full path; false after a message

protected:
    static bool IsCHMFile(const QString &name); // false after a message
};
