/*
 * Lays out the Information tab: the project's rows on the left, the client's on the right and the
 * comments below the section with fewer rows. The caller can supply its own project rows, while
 * the client and comments sections are the same for all callers. The rows carry pointers to the
 * members that they edit, not copies of their values.
 */
#include "ProjectInfoTab.h"

#include "core/base/Words.h"

#include <QPlainTextEdit>

static void addRows(Rows section, const QList<ProjectRow> &rows)
{
    // Edits in these rows don't announce a changed input, because no result depends on them. The
    // comments box is bound in the same way.
    section.addEventsToRows({.emitsInputChanged = false});
    for (const auto &[box, caption, value] : rows) {
        // The variant has just two alternatives, so whatever isn't a date is a text. With a third
        // one, std::get below would throw.
        if (std::holds_alternative<QDate *>(value))
            section.date(box, caption, std::get<QDate *>(value));
        else
            section.text(box, caption, std::get<QString *>(value));
    }
}

void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info, const QList<ProjectRow> &project)
{
    const QList<ProjectRow> client{
        {"INClientNameText", Text::ClientName, &info.clientName},
        {"INAddressLine1Text", Text::AddressLine1, &info.addressLine1},
        {"INAddressLine2Text", Text::AddressLine2, &info.addressLine2},
        {"INCityText", Text::City, &info.city},
        {"INStateText", Text::State, &info.state},
        {"INZipText", Text::Zip, &info.zip},
        {"INPhoneText", Text::PhoneCaption, &info.phone},
        {"INFaxText", Text::Fax, &info.fax},
        {"INEmailText", Text::Email, &info.email},
    };
    addRows({fields, page->left(), "INTitleFrame", Text::ProjectInformation}, project);
    addRows({fields, page->right(), "INClientFrame", withoutColon(Text::ClientName)}, client);

    auto *comments = new QPlainTextEdit;
    comments->setObjectName("INCommentsRichTextBox");
    // The number of rows stands for the height. The six project rows of a design against nine
    // client rows put the comments on the left, and so does a tie.
    PageColumn *shorterColumn = project.size() > client.size() ? page->right() : page->left();
    constexpr int takesFreeHeight = 1;
    Rows(fields, shorterColumn, "INCommentsFrame", withoutColon(Text::CommentsCaption))
        .wide(fields.bind(comments, &info.comments).withoutInputChanged(), takesFreeHeight);
}

void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info)
{
    addProjectInfo(page, fields, info, {
        {"INProjectNameText", Text::ProjectName, &info.projectName},
        {"INDesignerNameText", Text::DesignerName, &info.designerName},
        {"INDesignerPhoneText", Text::PhoneCaption, &info.designerPhone},
        {"INDesignerEmailText", Text::Email, &info.designerEmail},
        {"INDateDTPicker", Text::Date, &info.currentDate},
        {"INStartDateDTPicker", Text::ProjectStartDate, &info.projectStartDate},
    });
}
