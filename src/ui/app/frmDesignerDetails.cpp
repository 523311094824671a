#include "frmDesignerDetails.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/Shell.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

using modResource::GetResString;

static constexpr QSize logoSize{260, 130};

// Arranges the parts of the window: two columns on a sheet, and the buttons below.
static void arrange(QWidget *window, PageColumn *left, PageColumn *right, const QList<QPushButton *> &buttons)
{
    auto *row = new QHBoxLayout;
    row->addStretch();
    for (QPushButton *each : buttons)
        row->addWidget(each);
    auto *sheet = new QFrame;
    sheet->setProperty("sheet", true);
    auto *columns = new QHBoxLayout(sheet);
    columns->setContentsMargins(16, 16, 16, 16);
    columns->setSpacing(28);
    columns->addWidget(left, 1);
    columns->addWidget(right);
    auto *column = new QVBoxLayout(window);
    column->addWidget(sheet);
    column->addLayout(row);
}

frmDesignerDetails::frmDesignerDetails(Shell &shell)
    : ChildWindow(shell, "frmDesignerDetails"), m_picture(label("Picture1"))
{
    setWindowTitle(GetResString(Text::DesignerInformation));
    auto *left = new PageColumn, *right = new PageColumn;
    addDesigner(left);
    addLogo(right);

    auto *clearAll = button("cmdClearForm", GetResString(Text::ClearForm)),
         *ok = button("cmdOK", GetResString(Text::OK));
    arrange(this, left, right, {ok, clearAll});

    connect(clearAll, &QPushButton::clicked, this,
            [this] { runAndShowError([this] { clearDetailsAndDeleteFile(); }); });
    connect(ok, &QPushButton::clicked, this, &QWidget::close);

    // m_saved has what the file contains. When the window closes, the details are saved if they differ from it. If the
    // file is damaged, m_saved stays empty. So the part that could be read is saved, even if the user types nothing.
    if (runAndShowError([this] { m_details.readStored(); }))
        m_saved = m_details;
    const QString savedLogo = m_details.logoFileName;
    m_details.logoFileName.clear(); // stays empty if the logo can't be used
    useLogoOrShowError(savedLogo);
    m_usesLogo = !m_logo.isNull();
    fields.show();
}

void frmDesignerDetails::addDesigner(PageColumn *column)
{
    Rows rows(fields, column, "INDesignerFrame", Text::DesignerInformation);
    const QList<QWidget *> boxes{
        rows.text("INDesignerNameText", Text::PreparedBy, &m_details.designerName),
        rows.text("INDesignerCompanyNameText", Text::DesignerCompanyName, &m_details.companyName),
        rows.text("INDesignerAddressLine1Text", Text::AddressLine1, &m_details.addressLine1),
        rows.text("INDesignerAddressLine2Text", Text::AddressLine2, &m_details.addressLine2),
        rows.text("INDesignerCountryText", Text::DesignerCountry, &m_details.country),
        rows.text("INDesignerCityText", Text::City, &m_details.city),
        rows.text("INDesignerStateText", Text::State, &m_details.state),
        rows.text("INDesignerZipText", Text::Zip, &m_details.zip),
        rows.text("INDesignerPhoneText", Text::PhoneCaption, &m_details.phone),
        rows.text("INDesignerFaxText", Text::Fax, &m_details.fax),
        rows.text("INDesignerEmailText", Text::Email, &m_details.email)};
    for (QWidget *box : boxes)
        box->setMinimumWidth(fontMetrics().averageCharWidth() * 36);
    fields.setEnterOrder(boxes);
}

void frmDesignerDetails::addLogo(PageColumn *column)
{
    const auto used = [this] { return m_usesLogo; };
    const auto name = [this] { return m_logo.isNull() ? GetResString(Text::NoFile) : m_details.logoFileName; };

    Rows rows(fields, column, "INLogoFrame", Text::UseCustomReportLogo);
    rows.check("INUseExternalLogoFileCheck", Text::UseExternalLogoFile, &m_usesLogo);
    rows.row("Filename:", fields.output(textBox("INLogoFileNameText(0)"), name)).enabledWhile(used);
    rows.button("INLogoBrowseCommand(0)", "Select", [this] { selectLogo(); }).enabledWhile(used);
    rows.button("INLogoBrowseCommand(1)", "Clear", [this] { useLogoOrShowError({}); })
        .enabledWhile([this] { return m_usesLogo && !m_logo.isNull(); });
    rows.section()->wide(m_picture);
    m_picture->setMinimumSize(logoSize);
}

QImage frmDesignerDetails::logo(const QString &logoFileName)
{
    return QImage::fromData(contentOf(programPath("Logos/" + logoFileName)).value_or(QByteArray()));
}

// Uses the picture with this file name as logo. If the file isn't a picture, the user sees a message, and the logo
// stays as it was. An empty name removes the logo.
void frmDesignerDetails::useLogoOrShowError(const QString &name)
{
    const QImage picture = name.isEmpty() ? QImage() : logo(name);
    if (!name.isEmpty() && picture.isNull()) {
        message(GetResString(Text::LogoFileVerificationError));
        return;
    }
    m_logo = picture;
    m_details.logoFileName = name;
    showLogo();
}

void frmDesignerDetails::showLogo()
{
    const bool chosen = !m_logo.isNull();
    const QImage shown = chosen ? m_logo.scaled(logoSize, Qt::KeepAspectRatio, Qt::SmoothTransformation) : QImage();
    m_picture->setPixmap(QPixmap::fromImage(shown));
    fields.show();
}

void frmDesignerDetails::selectLogo()
{
    const QString folder = programPath("Logos");
    const QString path = openFileDialog({folder, {}, "Bitmap Files (*.bmp)|*.bmp"});
    if (path.isEmpty())
        return;
    const QString name = windowsPathInFolderOrEmpty(folder, path);
    if (name.isEmpty())
        message(GetResString(Text::MustSelectFromLogos));
    else
        useLogoOrShowError(name);
}

void frmDesignerDetails::clearDetailsAndDeleteFile()
{
    DesignerDetails::remove();
    m_details = m_saved = {};
    m_logo = {};
    showLogo();
}

// Saves the details. If this fails, the user can try again, discard the changes or keep the window open. Returns false
// to keep it open.
bool frmDesignerDetails::saveOrDiscardUnlessCancelled()
{
    while (true) {
        try {
            m_details.write();
            m_saved = m_details;
            return true;
        } catch (...) {
            const auto answer = message(currentError().message(), QMessageBox::Warning,
                                        QMessageBox::Retry | QMessageBox::Discard | QMessageBox::Cancel);
            if (answer != QMessageBox::Retry)
                return answer == QMessageBox::Discard;
        }
    }
}

bool frmDesignerDetails::mayClose()
{
    const bool worthKeeping =
        !m_details.logoFileName.isEmpty() || !m_details.designerName.isEmpty() || !m_details.companyName.isEmpty();
    if (worthKeeping && m_details != m_saved && !saveOrDiscardUnlessCancelled())
        return false;
    if (!m_logo.isNull())
        m_shell.setReportLogo(m_logo);
    return true;
}
