#pragma once

#include "core/base/Folders.h"

#include <QTemporaryDir>
#include <filesystem>

// Gives a test its own program folder, with a copy of the data that are delivered with the program.
//
// Tests rely on these facts about the examples:
// - Harbour Office (bores), Harbour Lawn (trenches) and Harbour Basin (a pond) share the loads of Harbour Office.zon.
//   These are six zones, made in the zone manager. The first one has a cooling load of 13.4 kBtu/h.
// - Harbour School has 20 bores from a grid file. It is linked to an average block with hourly loads.
// - Harbour Test Bore is a conductivity test of a bore of 300 ft.
// - The catalogue has two makers: Aldermoor with the series Air 2-6 and Air 8-25, and Tarnbeck with Water 2-25.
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
