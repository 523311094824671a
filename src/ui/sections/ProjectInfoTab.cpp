#include "ProjectInfoTab.h"

#include "core/base/Words.h"

#include <QPlainTextEdit>

void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info, const QList<ProjectRow> &project)
{
    QList<Row> inTurn;
    Rows about(fields, page->left(), "INTitleFrame", Text::ProjectInformation);
    about.everyRow({.marksStale = false});
    for (const auto &[box, caption, value, passedByEnter] : project) {
        const Row row = std::holds_alternative<QDate *>(value) ? about.date(box, caption, std::get<QDate *>(value))
                                                               : about.text(box, caption, std::get<QString *>(value));
        if (!passedByEnter)
            inTurn << row;
    }

    Rows client(fields, page->right(), "INClientFrame", withoutColon(Text::ClientName));
    client.everyRow({.marksStale = false});
    inTurn << client.text("INClientNameText", Text::ClientName, &info.clientName);
    inTurn << client.text("INAddressLine1Text", Text::AddressLine1, &info.addressLine1);
    inTurn << client.text("INAddressLine2Text", Text::AddressLine2, &info.addressLine2);
    inTurn << client.text("INCityText", Text::City, &info.city);
    inTurn << client.text("INStateText", Text::State, &info.state);
    inTurn << client.text("INZipText", Text::Zip, &info.zip);
    inTurn << client.text("INPhoneText", Text::PhoneCaption, &info.phone);
    inTurn << client.text("INFaxText", Text::Fax, &info.fax);
    inTurn << client.text("INEmailText", Text::Email, &info.email);

    auto *comments = new QPlainTextEdit;
    comments->setObjectName("INCommentsRichTextBox");
    constexpr int clientRows = 9;
    PageColumn *shorter = project.size() > clientRows ? page->right() : page->left();
    inTurn << Rows(fields, shorter, "INCommentsFrame", withoutColon(Text::CommentsCaption))
                  .wide(fields.bind(comments, &info.comments).keepsResults(), 1);

    for (qsizetype i = 1; i < inTurn.size(); ++i)
        inTurn[i - 1].enterGoesTo(inTurn[i]);
}

void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info)
{
    addProjectInfo(page, fields, info, {
        {"INProjectNameText", Text::ProjectName, &info.projectName},
        {"INDesignerNameText", Text::DesignerName, &info.designerName},
        {.box = "INDesignerPhoneText", .caption = Text::PhoneCaption, .value = &info.designerPhone,
         .passedByEnter = true},
        {.box = "INDesignerEmailText", .caption = Text::Email, .value = &info.designerEmail, .passedByEnter = true},
        {"INDateDTPicker", Text::Date, &info.currentDate},
        {"INStartDateDTPicker", Text::ProjectStartDate, &info.projectStartDate},
    });
}
