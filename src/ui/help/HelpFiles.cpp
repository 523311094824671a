#include "HelpFiles.h"

#include "HelpMessages.h"

#include "core/base/Folders.h"
#include "platform/Registry.h"

#include <QFileInfo>

static constexpr auto registeredFiles = R"(HKLM\Software\Microsoft\Windows\HTML Help)";

static QString bareName(const QString &path)
{
    return QString(path).replace('\\', '/').section('/', -1);
}

bool HelpFiles::IsCHMFile(const QString &name)
{
    const bool valid = name.endsWith("chm", Qt::CaseInsensitive);
    if (!valid)
        ShowExclamationMessage(name + " is not a valid HTML Help file.");
    return valid;
}

static QString fullPath(const QString &file)
{
    return QFileInfo(file).isAbsolute() ? pathAsOnDisk(file) : programPath(file);
}

static bool existsOrShowMessage(const QString &path)
{
    const bool found = QFileInfo::exists(path);
    if (!found)
        ShowExclamationMessage("The file " + path + " does not exist.\n"
                               + "Please make sure the correct path and file name have been specified.");
    return found;
}

bool HelpFiles::EnsureFileExists(QString &FileToFind)
{
    const bool hasFolder = bareName(FileToFind) != FileToFind;
    if (!FileToFind.isEmpty() && !hasFolder) {
        HHCheckRegistry(FileToFind);
        const bool isRegistered = !HHRegFileName.isEmpty();
        if (isRegistered) {
            FileToFind = pathAsOnDisk(HHRegFilePath + HHRegFileName);
            return HHRegFileExists;
        }
    }
    FileToFind = fullPath(FileToFind);
    return existsOrShowMessage(FileToFind);
}

void HelpFiles::HHCheckRegistry(QString FileToCheck)
{
    if (FileToCheck.isEmpty())
        return;
    HHRegFileName.clear();
    HHRegFilePath.clear();
    HHRegFileExists = false;
    if (!IsCHMFile(FileToCheck))
        return;
    HHRegFilePath = registry::read(registeredFiles, bareName(FileToCheck));
    if (HHRegFilePath.isEmpty())
        return;
    HHRegFileName = bareName(FileToCheck);
    HHRegFileExists = existsOrShowMessage(fullPath(HHRegFilePath + '/' + HHRegFileName));
}

void HelpFiles::HHRegister(QString FileToRegister)
{
    if (FileToRegister.isEmpty() || !IsCHMFile(FileToRegister))
        return;
    HHCheckRegistry(FileToRegister);
    const bool isRegistered = !HHRegFileName.isEmpty();
    if (isRegistered)
        return ShowInformationMessage("The file " + FileToRegister + " is already registered.  "
                                      + "HHRegister will not be run as no action need be taken.");
    if (!EnsureFileExists(FileToRegister))
        return;
    const QString name = bareName(FileToRegister), folder = FileToRegister.chopped(name.size());
    if (!registry::write(registeredFiles, name, folder))
        return ShowExclamationMessage("HTML Help Class: HHRegister Error");
    HHCheckRegistry(name);
}

void HelpFiles::HHUnRegister(const QString &FileToUnRegister)
{
    if (FileToUnRegister.isEmpty() || !IsCHMFile(FileToUnRegister))
        return;
    HHCheckRegistry(FileToUnRegister);
    const bool isRegistered = !HHRegFileName.isEmpty();
    if (!isRegistered)
        return ShowInformationMessage("The file " + FileToUnRegister + " is not registered.  "
                                      + "HHUnRegister will not be run as no action need be taken.");
    registry::remove(registeredFiles, HHRegFileName);
    HHCheckRegistry(FileToUnRegister); // clears the members, because the file isn't registered any more
}
