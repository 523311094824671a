#include "AboutBox.h"

#include "Picture.h"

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
    setWindowTitle(GetResString(1401));

    QLabel *title = label("lblTitle", GetResString(1001));
    bold(title, true, 1.3);
    QLabel *copyright = label("lblCopyright", GetResString(1303));
    colour(copyright, colours::muted);
    QLabel *disclaimer = label("lblDisclaimer", GetResString(1403));
    disclaimer->setWordWrap(true);

    auto *titles = new QVBoxLayout;
    titles->setSpacing(6);
    titles->addWidget(picture("Image1", 32011), 0, Qt::AlignLeft);
    titles->addStretch();
    titles->addWidget(title);
    titles->addWidget(label("lblTitle2", GetResString(1402)));
    titles->addWidget(label("lblVersion", GetResString(1350) + " - " + GetResString(1302) + " " KORVANE_FULL_VERSION));
    titles->addWidget(label("lblDeveloper", GetResString(1317)));
    titles->addWidget(copyright);

    auto *distributor = new QVBoxLayout;
    distributor->setSpacing(6);
    distributor->addStretch();
    distributor->addWidget(label("lblCompany(3)", GetResString(108)));
    distributor->addWidget(label("lblCompany(4)", GetResString(110)));
    distributor->addStretch();

    QPushButton *sysInfo = button("cmdSysInfo");
    sysInfo->setText("&System Info...");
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
    grid->addWidget(picture("AboutImage", 32012), 0, 0);
    grid->addLayout(titles, 0, 1);
    grid->addWidget(picture("distributorImage", 32001), 1, 0);
    grid->addLayout(distributor, 1, 1);
    grid->addWidget(disclaimer, 2, 0, 1, 2);
    grid->addLayout(buttons, 3, 0, 1, 2);
    grid->setSizeConstraint(QLayout::SetFixedSize);
}

void AboutBox::StartSysInfo()
{
    for (const char *program : {"kinfocenter", "hardinfo2", "hardinfo"}) {
        const QString found = QStandardPaths::findExecutable(program);
        if (!found.isEmpty() && QProcess::startDetached(found, {}))
            return;
    }
    message("System Information Is Unavailable At This Time");
}
