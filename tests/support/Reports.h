/*
 * Prints designs and loads through the same commands and option dialogs that a user has, and finds
 * texts that run into each other on a page. The choice in the option dialog is handed to
 * DialogScript before the command is triggered, and this order has to stay. A test can then fetch
 * the open preview from the main window.
 */
#pragma once

#include "DialogScript.h"
#include "Widgets.h"

#include "ui/base/Caption.h"
#include "ui/base/Shell.h"
#include "ui/reports/ReportWindow.h"

#include <QAction>

// Functions that print reports as a user does, and check their pages.

inline ReportWindow &newestPreview(const QWidget &mainWindow)
{
    const QList<ReportWindow *> previews = mainWindow.findChildren<ReportWindow *>();
    // Calling last() on an empty list is undefined, so a missing preview ends the test with an
    // exception instead.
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
    chooseForm(dialogs, "frmPROptions", elementName("PrintOption", form));
    shell.command("mnuFilePrint")->trigger();
}

inline void printZones(QWidget &loadsWindow, DialogScript &dialogs, int form)
{
    chooseForm(dialogs, "frmZNOptions", elementName("LOPrintOption", form));
    click(loadsWindow, "LOPrintCommand");
}

// Returns the texts that overlap each other, or extend beyond the left or right edge of the page.
inline QStringList collisions(const report::Pages &pages, int page)
{
    std::vector<report::Mark> texts = pages.marks(page);
    std::erase_if(texts, [](const report::Mark &mark) { return mark.text.isEmpty(); });
    QStringList found;
    for (auto text = texts.begin(); text != texts.end(); ++text) {
        // Taking one unit off each side tolerates small overlaps and overhangs: a text that starts
        // at -1 is moved to 0 and passes, one that starts at -2 is reported.
        const QRectF box = text->box.adjusted(1, 1, -1, -1);
        if (box.left() < 0 || box.right() > pages.report().width)
            found.append(text->text);
        // Looks only at earlier texts, so no pair is reported twice and no text is compared with
        // itself.
        for (auto other = texts.begin(); other != text; ++other) {
            if (box.intersects(other->box))
                found.append(other->text + " | " + text->text);
        }
    }
    return found;
}
