#include "DesignerDetails.h"

#include "DocumentLines.h"
#include "Folders.h"

#include <QFile>
#include <QScopeGuard>

static QString file()
{
    return programPath("kvndes.ini");
}

template <ReaderOrWriter File, class Details> static void body(File &file, Details &details)
{
    defaultsHead(file, "Company and Designer Information");
    file.since({7, 0}, [&] {
        for (auto *text : {&details.companyName, &details.designerName, &details.addressLine1, &details.addressLine2,
                           &details.country, &details.city, &details.state, &details.zip, &details.phone, &details.fax,
                           &details.email, &details.logoFileName})
            file.line(*text);
    });
}

void DesignerDetails::read()
{
    if (!QFile::exists(file()))
        return;
    LineReader reader(readLines(file()));
    body(reader, *this);
}

void DesignerDetails::write() const
{
    LineWriter writer;
    body(writer, *this);
    writer.save(file());
}

void DesignerDetails::remove()
{
    QFile ini(file());
    if (ini.exists() && !ini.remove())
        throw RuntimeError(RuntimeError::PermissionDenied, ini.fileName());
}

void copyDesignerDetailsTo(ProjectInfo &project)
{
    DesignerDetails designer;
    const QScopeGuard takeWhatWasRead([&] {
        if (designer.designerName.isEmpty())
            return;
        project.designerName = designer.designerName;
        project.designerPhone = designer.phone;
        project.designerEmail = designer.email;
    });
    designer.read();
}
