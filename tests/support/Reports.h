#pragma once

#include "DialogScript.h"
#include "Widgets.h"

#include "ui/base/Caption.h"
#include "ui/base/Shell.h"
#include "ui/reports/ReportWindow.h"

#include <QAction>

// Printing as a user does it, and what to ask of the pages.

inline ReportWindow &newestPreview(const QWidget &mainWindow)
{
    const QList<ReportWindow *> previews = mainWindow.findChildren<ReportWindow *>();
    if (previews.isEmpty())
        throw std::logic_error("no report is open");
    return *previews.last();
}

inline void chooseForm(DialogScript &dialogs, const QString &dialog, const QString &option)
{
    dialogs.dialog(dialog, [option](QDialog &forms) {
        click(forms, option);
        click(forms, "cmdOK");
    });
}

inline void printDesign(Shell &shell, DialogScript &dialogs, int form)
{
    chooseForm(dialogs, "frmPROptions", element("PrintOption", form));
    shell.command("mnuFilePrint")->trigger();
}

inline void printZones(QWidget &loadsWindow, DialogScript &dialogs, int form)
{
    chooseForm(dialogs, "frmZNOptions", element("LOPrintOption", form));
    click(loadsWindow, "LOPrintCommand");
}

// Texts that run into each other or over the page's edge.
inline QStringList collisions(const report::Pages &pages, int page)
{
    std::vector<report::Mark> texts = pages.marks(page);
    std::erase_if(texts, [](const report::Mark &mark) { return mark.text.isEmpty(); });
    QStringList found;
    for (auto text = texts.begin(); text != texts.end(); ++text) {
        const QRectF box = text->box.adjusted(1, 1, -1, -1);
        if (box.left() < 0 || box.right() > pages.report().width)
            found.append(text->text);
        for (auto other = texts.begin(); other != text; ++other) {
            if (box.intersects(other->box))
                found.append(other->text + " | " + text->text);
        }
    }
    return found;
}
