/*
 * Stores the designer's details in one file of the program folder and hands some of them to
 * projects. Reading and writing share one list of lines, so both keep the same order.
 */
#include "DesignerDetails.h"

#include "DocumentLines.h"
#include "Folders.h"

#include <QFile>
#include <QScopeGuard>

static QString detailsPath()
{
    return programPath("kvndes.ini");
}

template <ReaderOrWriter File, class Details> static void readOrWriteDetails(File &file, Details &details)
{
    // The order of this list is the file format. A text inserted in the middle would shift all
    // later ones when an existing file is read.
    defaultsHead(file, "Company and Designer Information");
    file.since({7, 0}, [&] {
        for (auto *text : {&details.companyName, &details.designerName, &details.addressLine1, &details.addressLine2,
                           &details.country, &details.city, &details.state, &details.zip, &details.phone, &details.fax,
                           &details.email, &details.logoFileName})
            file.line(*text);
    });
}

void DesignerDetails::readStored()
{
    if (!QFile::exists(detailsPath()))
        return;
    LineReader reader(readLines(detailsPath()));
    readOrWriteDetails(reader, *this);
}

void DesignerDetails::write() const
{
    LineWriter writer;
    readOrWriteDetails(writer, *this);
    writer.save(detailsPath());
}

void DesignerDetails::remove()
{
    QFile ini(detailsPath());
    // A missing file counts as removed.
    if (ini.exists() && !ini.remove())
        throw RuntimeError(RuntimeError::PermissionDenied, ini.fileName());
}

void copyDesignerDetailsTo(ProjectInfo &project)
{
    // Declared before the guard and so destroyed after it: the guard's function still uses it.
    DesignerDetails designer;
    // This also runs if readStored() throws, because the part of the file before the damage may have been read.
    const QScopeGuard copyWhatWasRead([&] {
        // Leaves only this function. An exception from readStored() still reaches the caller.
        if (designer.designerName.isEmpty())
            return;
        project.designerName = designer.designerName;
        project.designerPhone = designer.phone;
        project.designerEmail = designer.email;
    });
    designer.readStored();
}
