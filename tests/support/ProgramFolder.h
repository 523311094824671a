#pragma once

#include "core/base/Folders.h"

#include <QTemporaryDir>
#include <filesystem>

// Gives a test its own program folder, with a copy of the data that are delivered with the program.
class ProgramFolder
{
public:
    ProgramFolder()
    {
        std::filesystem::copy(DATA, m_folder.path().toStdString(), std::filesystem::copy_options::recursive);
        setProgramFolder(m_folder.path());
    }
    ~ProgramFolder() { setProgramFolder(m_former); }

    QString path(const QString &relative) const { return m_folder.filePath(relative); }

private:
    QTemporaryDir m_folder;
    const QString m_former = programFolder();
};
