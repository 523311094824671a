/*
 * Builds the whole dialog in its constructor and starts a system information program on request.
 * Labels and pictures go into two columns of text, and a grid puts these beside their pictures,
 * with the buttons in a row below. OK closes the dialog, while the other button runs
 * StartSysInfo(), which needs nothing from the dialog and leaves it open.
 */
#include "AboutBox.h"

#include "PictureLabel.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QGridLayout>
#include <QProcess>
#include <QPushButton>
#include <QStandardPaths>

using modResource::GetResString;

AboutBox::AboutBox(QWidget *parent) : QDialog(parent)
{
    setObjectName("frmAbout");
    setWindowTitle(GetResString(Text::AboutProgram));

    QLabel *title = label("lblTitle", GetResString(Text::ProgramName));
    bold(title, true, 1.3);
    QLabel *copyright = label("lblCopyright", GetResString(Text::Copyright));
    colour(copyright, colours::muted);
    QLabel *disclaimer = label("lblDisclaimer", GetResString(Text::CopyrightWarning));
    disclaimer->setWordWrap(true);

    auto *titles = new QVBoxLayout;
    titles->setSpacing(6);
    titles->addWidget(picture("Image1", Picture::DeveloperLogoOnDark), 0, Qt::AlignLeft);
    titles->addStretch();
    titles->addWidget(title);
    titles->addWidget(label("lblTitle2", GetResString(Text::ProgramSubtitle)));
    // The space and KORVANE_FULL_VERSION are joined at compile time, so the macro must be a string
    // literal.
    titles->addWidget(label(
        "lblVersion", GetResString(Text::Edition) + " - " + GetResString(Text::Version) + " " KORVANE_FULL_VERSION));
    titles->addWidget(label("lblDeveloper", GetResString(Text::DevelopedBy)));
    titles->addWidget(copyright);

    auto *distributor = new QVBoxLayout;
    distributor->setSpacing(6);
    // This stretch and the one after the disclaimer share the spare height, which centres the
    // texts beside the logo.
    distributor->addStretch();
    for (QLabel *address : {label("lblCompany(3)", GetResString(Text::DistributorWebsite)),
                            label("lblCompany(4)", GetResString(Text::DistributorSupportMail))}) {
        distributor->addWidget(address);
        // An edition may have no text for an address. A hidden label takes no room in the layout,
        // whereas an empty one would leave a gap.
        if (address->text().isEmpty())
            address->hide();
    }
    distributor->addWidget(disclaimer);
    distributor->addStretch();

    QPushButton *sysInfo = button("cmdSysInfo");
    sysInfo->setText("&System Info..."); // button() would show "&" instead of underlining the letter
    QPushButton *ok = button("cmdOK", "OK");
    ok->setDefault(true);
    connect(sysInfo, &QPushButton::clicked, this, StartSysInfo);
    connect(ok, &QPushButton::clicked, this, &AboutBox::accept);
    auto *buttons = new QHBoxLayout;
    buttons->addWidget(sysInfo);
    buttons->addStretch();
    buttons->addWidget(ok);

    auto *grid = new QGridLayout(this);
    grid->setContentsMargins(16, 16, 16, 16);
    grid->setHorizontalSpacing(28);
    grid->setVerticalSpacing(14);
    grid->addWidget(picture("AboutImage", Picture::AboutPicture), 0, 0);
    grid->addLayout(titles, 0, 1);
    grid->addWidget(picture("distributorImage", Picture::DistributorLogo), 1, 0);
    grid->addLayout(distributor, 1, 1);
    // The buttons are in row 2 and span both columns.
    grid->addLayout(buttons, 2, 0, 1, 2);
    // The dialog always has the size that its contents need, and the user can't resize it.
    grid->setSizeConstraint(QLayout::SetFixedSize);
}

void AboutBox::StartSysInfo()
{
    // The programs are tried in this order. One that is found but doesn't start is passed over
    // like one that isn't installed, so the message appears only if none could be started.
    for (const char *program : {"kinfocenter", "hardinfo2", "hardinfo"}) {
        const QString found = QStandardPaths::findExecutable(program);
        if (!found.isEmpty() && QProcess::startDetached(found, {}))
            return;
    }
    message("System Information Is Unavailable At This Time");
}
