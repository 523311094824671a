#pragma once

#include <QString>

// The part of HTMLHelp that finds help files. Help > Help uses it to find the manual in the program folder. A registered
// file is found by its bare name in any folder; Korvane registers none, so that is there for extensions.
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
