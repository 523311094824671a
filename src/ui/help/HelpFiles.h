#pragma once

#include <QString>

// The part of HTMLHelp that finds help files. Help > Help uses it to find the manual in the program folder.
//
// HTMLHelp can also register help files, which are then found by their names alone, in whatever folder they are.
// Nothing in Korvane registers files at present.
class HelpFiles
{
public:
    void HHRegister(QString FileToRegister);
    void HHUnRegister(const QString &FileToUnRegister);
    // Looks for a registered help file and stores the result in the three members below. If the file isn't registered,
    // its name and path are empty. HHRegFilePath is the folder, with "/" at the end. If the registered file doesn't
    // exist, shows a message. An empty name changes nothing.
    void HHCheckRegistry(QString FileToCheck);
    QString HHRegFileName, HHRegFilePath;
    bool HHRegFileExists = false;

    // Replaces the name of a file by its full path. If there is no such file, shows a message and returns false.
    bool EnsureFileExists(QString &FileToFind);

protected:
    // Returns whether the name ends in "chm". If it doesn't, shows a message.
    static bool IsCHMFile(const QString &name);
};
