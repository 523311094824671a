#pragma once

#include <QString>

// The part of HTMLHelp that finds help files. Help > Help uses it to find the manual in the program folder.
//
// A registered file is found by its name alone, in whatever folder it is. Korvane registers no files. Registration
// exists for extensions that use HTMLHelp.
class HelpFiles
{
public:
    void HHRegister(QString FileToRegister);
    void HHUnRegister(const QString &FileToUnRegister);
    // Looks for a registered help file and stores the answer in the following three members. If the file isn't
    // registered, its name and path are empty. The path ends with "/".
    void HHCheckRegistry(QString FileToCheck);
    QString HHRegFileName, HHRegFilePath;
    bool HHRegFileExists = false;

    // Replaces the file's name by its full path. If there is no such file, shows a message and returns false.
    bool EnsureFileExists(QString &FileToFind);

protected:
    static bool IsCHMFile(const QString &name); // shows a message if it isn't a help file
};
