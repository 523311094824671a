/*
 * Builds the page from two tables of text rows and a few boxes added by hand. Each row of a table
 * becomes a caption and a text box, bound to one string of ProjectInfo. The bindings keep no
 * address of a ProjectInfo; they call `info` whenever they run, so they use the object that it
 * returns at that moment. A last step links the boxes for the Enter key by their names, so a
 * renamed box must also be renamed there.
 */
#include "ProjectInfoTab.h"

#include "core/base/Texts.h"
#include "ui/base/FieldSet.h"
#include "ui/base/Form.h"

#include <QDateEdit>
#include <QPlainTextEdit>

using modResource::GetResString;

struct TextRow {
    const char *name; // "INCityText" with its caption "INCityLabel"
    Text caption;
    // A pointer to a member names the string without needing an object, so the tables can be
    // static and constant. The binding applies it to the result of info().
    QString ProjectInfo::*text;
};

static const TextRow project[]{
    {"INProjectName", Text::ProjectName, &ProjectInfo::projectName},
    {"INDesignerName", Text::DesignerName, &ProjectInfo::designerName},
    {"INDesignerPhone", Text::PhoneCaption, &ProjectInfo::designerPhone},
    {"INDesignerEmail", Text::Email, &ProjectInfo::designerEmail},
};
static const TextRow client[]{
    {"INClientName", Text::ClientName, &ProjectInfo::clientName},
    {"INAddressLine1", Text::AddressLine1, &ProjectInfo::addressLine1},
    {"INAddressLine2", Text::AddressLine2, &ProjectInfo::addressLine2},
    {"INCity", Text::City, &ProjectInfo::city},
    {"INState", Text::State, &ProjectInfo::state},
    {"INZip", Text::Zip, &ProjectInfo::zip},
    {"INPhone", Text::PhoneCaption, &ProjectInfo::phone},
    {"INFax", Text::Fax, &ProjectInfo::fax},
    {"INEmail", Text::Email, &ProjectInfo::email},
};

void addProjectInfo(Page *page, FieldSet &fields, const std::function<ProjectInfo *()> &info)
{
    const auto addRow = [&](Section *section, const TextRow &row) {
        const QString name = row.name;
        section->row(label(name + "Label", GetResString(row.caption)), textBox(name + "Text"));
        // The accessor holds copies of `info` and of the member pointer, because it can be called
        // after this function has returned.
        fields.bind({name + "Text"}, [info, text = row.text] { return &(info()->*text); }, {.marksStale = false});
    };
    Section *left = page->left()->section("INTitleFrame", GetResString(Text::ProjectInformation));
    for (const TextRow &row : project)
        addRow(left, row);
    left->row(label("INDateLabel", GetResString(Text::Date)), dateBox("INDateDTPicker"));
    left->row(label("INProjectStartDateLabel", GetResString(Text::ProjectStartDate)), dateBox("INStartDateDTPicker"));
    fields.bind({"INDateDTPicker"}, [info] { return &info()->currentDate; }, {.marksStale = false});
    fields.bind({"INStartDateDTPicker"}, [info] { return &info()->projectStartDate; }, {.marksStale = false});

    // The caption loses its last character to serve as a title, so the text must not be empty. The
    // row for the client's name shows the same text in full.
    Section *right = page->right()->section("INClientFrame", GetResString(Text::ClientName).chopped(1));
    for (const TextRow &row : client)
        addRow(right, row);

    auto *comments = new QPlainTextEdit;
    comments->setObjectName("INCommentsRichTextBox");
    Section *below = page->left()->section("INCommentsFrame", GetResString(Text::CommentsCaption).chopped(1));
    below->wide(comments, 1);
    fields.bind({"INCommentsRichTextBox"}, [info] { return &info()->comments; }, {.marksStale = false});

    // These are the object names given above. Their order is that of the Enter key, which differs
    // from the order in which the boxes are created.
    const QStringList order{
        "INProjectNameText",  "INDesignerNameText", "INDateDTPicker", "INStartDateDTPicker",  "INClientNameText",
        "INAddressLine1Text", "INAddressLine2Text", "INCityText",     "INStateText",          "INZipText",
        "INPhoneText",        "INFaxText",          "INEmailText",    "INCommentsRichTextBox"};
    // Starts at 1 because each step pairs a box with its predecessor: i = 1 links
    // INDesignerNameText to INProjectNameText. The 14 names give 13 links.
    for (qsizetype i = 1; i < order.size(); ++i)
        fields.enterTo(order[i], {order[i - 1]});
}
