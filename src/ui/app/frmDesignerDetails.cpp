#include "frmDesignerDetails.h"

#include "core/base/Folders.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

using modResource::GetResString;

static constexpr QSize logoSize{260, 130};

struct DetailRow {
    const char *name; // of the label without "Label", of the box without "Text"
    Text caption;
    QString DesignerDetails::*text;
};
static const DetailRow rows[] = {
    {"INDesignerName", Text::PreparedBy, &DesignerDetails::designerName},
    {"INDesignerCompanyName", Text::DesignerCompanyName, &DesignerDetails::companyName},
    {"INDesignerAddressLine1", Text::AddressLine1, &DesignerDetails::addressLine1},
    {"INDesignerAddressLine2", Text::AddressLine2, &DesignerDetails::addressLine2},
    {"INDesignerCountry", Text::DesignerCountry, &DesignerDetails::country},
    {"INDesignerCity", Text::City, &DesignerDetails::city},
    {"INDesignerState", Text::State, &DesignerDetails::state},
    {"INDesignerZip", Text::Zip, &DesignerDetails::zip},
    {"INDesignerPhone", Text::PhoneCaption, &DesignerDetails::phone},
    {"INDesignerFax", Text::Fax, &DesignerDetails::fax},
    {"INDesignerEmail", Text::Email, &DesignerDetails::email},
};

frmDesignerDetails::frmDesignerDetails(Shell &shell)
    : ChildWindow(shell, "frmDesignerDetails"), m_logoLabel(label("INLogoFileNameLabel", "Filename:")),
      m_picture(label("Picture1")), m_logoName(textBox("INLogoFileNameText(0)")),
      m_select(button("INLogoBrowseCommand(0)", "Select")), m_clear(button("INLogoBrowseCommand(1)", "Clear"))
{
    setWindowTitle(GetResString(Text::DesignerInformation));

    auto *left = new PageColumn, *right = new PageColumn;
    Section *designer = left->section("INDesignerFrame", GetResString(Text::DesignerInformation));
    QStringList boxes;
    for (const DetailRow &row : rows) {
        const QString name = row.name;
        QLineEdit *box = textBox(name + "Text");
        box->setMinimumWidth(fontMetrics().averageCharWidth() * 36);
        designer->row(label(name + "Label", GetResString(row.caption)), box);
        boxes.append(name + "Text");
    }
    Section *reports = right->section("INLogoFrame", GetResString(Text::UseCustomReportLogo));
    reports->wide(checkBox("INUseExternalLogoFileCheck", GetResString(Text::UseExternalLogoFile)));
    reports->row(m_logoLabel, m_logoName);
    reports->buttons({m_select, m_clear});
    reports->wide(m_picture);
    m_logoName->setReadOnly(true);
    m_picture->setMinimumSize(logoSize);

    auto *clearAll = button("cmdClearForm", GetResString(Text::ClearForm)),
         *ok = button("cmdOK", GetResString(Text::OK));
    auto *buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(ok);
    buttons->addWidget(clearAll);
    auto *sheet = new QFrame;
    sheet->setProperty("sheet", true);
    auto *columns = new QHBoxLayout(sheet);
    columns->setContentsMargins(16, 16, 16, 16);
    columns->setSpacing(28);
    columns->addWidget(left, 1);
    columns->addWidget(right);
    auto *column = new QVBoxLayout(this);
    column->addWidget(sheet);
    column->addLayout(buttons);

    for (const DetailRow &row : rows)
        fields.bind({QString(row.name) + "Text"}, [this, text = row.text] { return &(m_details.*text); });
    fields.bind({"INUseExternalLogoFileCheck"}, [this] { return &m_usesLogo; }, {.changed = [this] { showLogo(); }});
    fields.enterCycle(boxes);
    connect(m_select, &QPushButton::clicked, this, [this] { attempt([this] { selectLogo(); }); });
    connect(m_clear, &QPushButton::clicked, this, [this] { takeLogo({}); });
    connect(clearAll, &QPushButton::clicked, this, [this] { attempt([this] { clearForm(); }); });
    connect(ok, &QPushButton::clicked, this, &QWidget::close);

    if (attempt([this] { m_details.read(); }))
        m_saved = m_details;
    m_usesLogo = !m_details.logoFileName.isEmpty();
    takeLogo(m_details.logoFileName);
    m_usesLogo = m_usesLogo && !m_logo.isNull();
    fields.show();
    showLogo();
}

QImage frmDesignerDetails::logo(const QString &logoFileName)
{
    return QImage(programPath("Logos/" + logoFileName));
}

void frmDesignerDetails::takeLogo(const QString &name)
{
    m_logo = name.isEmpty() ? QImage() : logo(name);
    if (!name.isEmpty() && m_logo.isNull())
        message(GetResString(Text::LogoFileVerificationError));
    m_details.logoFileName = m_logo.isNull() ? QString() : name;
    showLogo();
}

void frmDesignerDetails::showLogo()
{
    const bool chosen = !m_logo.isNull();
    m_logoName->setText(chosen ? m_details.logoFileName : GetResString(Text::NoFile));
    const QImage shown = chosen ? m_logo.scaled(logoSize, Qt::KeepAspectRatio, Qt::SmoothTransformation) : QImage();
    m_picture->setPixmap(QPixmap::fromImage(shown));
    for (QWidget *control : QList<QWidget *>{m_logoLabel, m_logoName, m_select})
        control->setEnabled(m_usesLogo);
    m_clear->setEnabled(m_usesLogo && chosen);
}

void frmDesignerDetails::selectLogo()
{
    const QString folder = programPath("Logos");
    const QString path = openFileDialog({folder, {}, "Bitmap Files (*.bmp)|*.bmp"});
    if (path.isEmpty())
        return;
    const QString name = relativeName(folder, path);
    if (name.isEmpty())
        message(GetResString(Text::MustSelectFromLogos));
    takeLogo(name);
}

void frmDesignerDetails::clearForm()
{
    DesignerDetails::remove();
    m_details = m_saved = {};
    m_logo = {};
    fields.show();
    showLogo();
}

bool frmDesignerDetails::mayClose()
{
    const bool worthKeeping =
        !m_details.logoFileName.isEmpty() || !m_details.designerName.isEmpty() || !m_details.companyName.isEmpty();
    while (worthKeeping && m_details != m_saved) {
        try {
            m_details.write();
            m_saved = m_details;
        } catch (...) {
            const auto answer = message(currentError().message(), QMessageBox::Warning,
                                        QMessageBox::Retry | QMessageBox::Discard | QMessageBox::Cancel);
            if (answer == QMessageBox::Discard)
                break;
            if (answer != QMessageBox::Retry)
                return false;
        }
    }
    if (!m_logo.isNull())
        m_shell.setReportLogo(m_logo);
    return true;
}
