#include "ProjectInfoTab.h"

#include "core/base/Words.h"

#include <QPlainTextEdit>

void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info, const QList<ProjectRow> &project)
{
    Rows about(fields, page->left(), "INTitleFrame", Text::ProjectInformation);
    about.addEventsToRows({.emitsInputChanged = false});
    for (const auto &[box, caption, value] : project) {
        if (std::holds_alternative<QDate *>(value))
            about.date(box, caption, std::get<QDate *>(value));
        else
            about.text(box, caption, std::get<QString *>(value));
    }

    Rows client(fields, page->right(), "INClientFrame", withoutColon(Text::ClientName));
    client.addEventsToRows({.emitsInputChanged = false});
    client.text("INClientNameText", Text::ClientName, &info.clientName);
    client.text("INAddressLine1Text", Text::AddressLine1, &info.addressLine1);
    client.text("INAddressLine2Text", Text::AddressLine2, &info.addressLine2);
    client.text("INCityText", Text::City, &info.city);
    client.text("INStateText", Text::State, &info.state);
    client.text("INZipText", Text::Zip, &info.zip);
    client.text("INPhoneText", Text::PhoneCaption, &info.phone);
    client.text("INFaxText", Text::Fax, &info.fax);
    client.text("INEmailText", Text::Email, &info.email);

    auto *comments = new QPlainTextEdit;
    comments->setObjectName("INCommentsRichTextBox");
    constexpr int clientRows = 9;
    PageColumn *shorter = project.size() > clientRows ? page->right() : page->left();
    Rows(fields, shorter, "INCommentsFrame", withoutColon(Text::CommentsCaption))
        .wide(fields.bind(comments, &info.comments).withoutInputChanged(), 1);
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
