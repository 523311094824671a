#include "ProjectInfoTab.h"

#include "core/base/Texts.h"
#include "ui/base/FieldSet.h"
#include "ui/base/Form.h"

#include <QDateEdit>
#include <QPlainTextEdit>

using modResource::GetResString;

struct TextRow {
    const char *name; // "INCityText" with its caption "INCityLabel"
    int caption;
    QString ProjectInfo::*text;
};

static const TextRow project[]{
    {"INProjectName", 2902, &ProjectInfo::projectName},
    {"INDesignerName", 2903, &ProjectInfo::designerName},
    {"INDesignerPhone", 2912, &ProjectInfo::designerPhone},
    {"INDesignerEmail", 2914, &ProjectInfo::designerEmail},
};
static const TextRow client[]{
    {"INClientName", 2906, &ProjectInfo::clientName},
    {"INAddressLine1", 2907, &ProjectInfo::addressLine1},
    {"INAddressLine2", 2908, &ProjectInfo::addressLine2},
    {"INCity", 2909, &ProjectInfo::city},
    {"INState", 2910, &ProjectInfo::state},
    {"INZip", 2911, &ProjectInfo::zip},
    {"INPhone", 2912, &ProjectInfo::phone},
    {"INFax", 2913, &ProjectInfo::fax},
    {"INEmail", 2914, &ProjectInfo::email},
};

void addProjectInfo(Page *page, FieldSet &fields, const std::function<ProjectInfo *()> &info)
{
    const auto addRow = [&](Section *section, const TextRow &row) {
        const QString name = row.name;
        section->row(label(name + "Label", GetResString(row.caption)), textBox(name + "Text"));
        fields.bind({name + "Text"}, [info, text = row.text] { return &(info()->*text); }, {.marksStale = false});
    };
    Section *left = page->left()->section("INTitleFrame", GetResString(2901));
    for (const TextRow &row : project)
        addRow(left, row);
    left->row(label("INDateLabel", GetResString(2904)), dateBox("INDateDTPicker"));
    left->row(label("INProjectStartDateLabel", GetResString(2905)), dateBox("INStartDateDTPicker"));
    fields.bind({"INDateDTPicker"}, [info] { return &info()->currentDate; }, {.marksStale = false});
    fields.bind({"INStartDateDTPicker"}, [info] { return &info()->projectStartDate; }, {.marksStale = false});

    Section *right = page->right()->section("INClientFrame", GetResString(2906).chopped(1));
    for (const TextRow &row : client)
        addRow(right, row);

    auto *comments = new QPlainTextEdit;
    comments->setObjectName("INCommentsRichTextBox");
    Section *below = page->left()->section("INCommentsFrame", GetResString(2915).chopped(1));
    below->wide(comments, 1);
    fields.bind({"INCommentsRichTextBox"}, [info] { return &info()->comments; }, {.marksStale = false});

    const QStringList order{
        "INProjectNameText",  "INDesignerNameText", "INDateDTPicker", "INStartDateDTPicker",  "INClientNameText",
        "INAddressLine1Text", "INAddressLine2Text", "INCityText",     "INStateText",          "INZipText",
        "INPhoneText",        "INFaxText",          "INEmailText",    "INCommentsRichTextBox"};
    for (qsizetype i = 1; i < order.size(); ++i)
        fields.enterTo(order[i], {order[i - 1]});
}
