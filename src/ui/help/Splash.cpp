/*
 * Builds the start picture as a child of the workspace, keeps it placed there and hides it on
 * input. The constructor fills the layout first, because the placement needs the finished size,
 * and then watches the workspace for later changes of size. The mouse handlers recognise labels by
 * their object names, so a name changed in the constructor must be changed there, too.
 */
#include "Splash.h"

#include "PictureLabel.h"

#include "core/base/Texts.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QGridLayout>
#include <QKeyEvent>

using modResource::GetResString;

static QLabel *wrappedLabel(const QString &name, Text text)
{
    QLabel *made = label(name, GetResString(text));
    // Wrapped text makes the height of the frame depend on its width, which centreInWorkspace()
    // takes into account.
    made->setWordWrap(true);
    return made;
}

Splash::Splash(QWidget *workspace) : QFrame(workspace)
{
    setObjectName("frmSplash");
    setProperty("sheet", true);
    setFocusPolicy(Qt::StrongFocus);

    QLabel *product = label("lblProductName", GetResString(Text::ProgramName));
    bold(product, true, 1.3);
    QLabel *website = label("lblCompany(5)", GetResString(Text::DistributorWebsite));
    bold(website);
    QLabel *copyright = label("lblCopyright", GetResString(Text::Copyright));
    colour(copyright, colours::muted);
    auto *rule = new QFrame;
    rule->setObjectName("Line1");
    rule->setFixedHeight(1);
    rule->setStyleSheet("background: " + colours::hairline.name());

    auto *titles = new QVBoxLayout;
    titles->setSpacing(6);
    titles->addWidget(picture("SelvaneImage", Picture::DeveloperLogoOnDark), 0, Qt::AlignLeft);
    // The stretch keeps the logo at the top and moves the texts to the bottom.
    titles->addStretch();
    titles->addWidget(product);
    titles->addWidget(wrappedLabel("lblSubtitle", Text::ProgramSubtitle));
    titles->addWidget(label("lblVersion", GetResString(Text::Edition)));
    titles->addWidget(label("lblPlatform", QSysInfo::prettyProductName()));
    titles->addWidget(copyright);

    auto *grid = new QGridLayout(this);
    grid->setContentsMargins(24, 24, 24, 20);
    grid->setHorizontalSpacing(28);
    grid->setVerticalSpacing(14);
    grid->addWidget(picture("Image1", Picture::SplashPicture), 0, 0);
    grid->addLayout(titles, 0, 1);
    grid->addWidget(rule, 1, 0, 1, 2);
    grid->addWidget(wrappedLabel("lblWarning", Text::ForTrainedProfessionals), 2, 0, 1, 2);
    grid->addWidget(picture("distributorImage", Picture::DistributorLogo), 3, 0);
    grid->addWidget(wrappedLabel("lblDisclaimer", Text::Disclaimer), 3, 1);
    grid->addWidget(website, 4, 0, 1, 2);
    if (website->text().isEmpty())
        website->hide();

    // A child isn't told when its parent changes size, so the parent's events are watched. The
    // direct call below is needed for the first placement.
    workspace->installEventFilter(this);
    centreInWorkspace();
    setFocus();
}

void Splash::centreInWorkspace()
{
    // Places the picture above the centre of the workspace, by a tenth of the workspace's height.
    const int width = std::max(540, minimumSizeHint().width());
    const QSize room = parentWidget()->size(), own(width, heightForWidth(width));
    // In a workspace 800 high, a frame of 400 gets 200 - 80 = 120. At a height of 450 the result
    // is 25 - 45 = -20, and the limit of 0 below keeps the top edge visible.
    const int top = (room.height() - own.height()) / 2 - room.height() / 10;
    setGeometry(QRect(QPoint((room.width() - own.width()) / 2, std::max(0, top)), own));
}

bool Splash::eventFilter(QObject *, QEvent *event)
{
    if (event->type() == QEvent::Resize)
        centreInWorkspace();
    // The workspace must still handle the event itself.
    return false;
}

// Hides the start picture, unless the click was on a picture or on the website.
void Splash::mouseReleaseEvent(QMouseEvent *event)
{
    static const QStringList ignoringClicks{"Image1", "SelvaneImage", "distributorImage", "lblCompany(5)"};
    // childAt() returns null where the click hits the bare frame, and that hides the picture, too.
    const QWidget *clicked = childAt(event->pos());
    if (!clicked || !ignoringClicks.contains(clicked->objectName()))
        hide();
}

// The large picture ignores a single click, but a double click on it hides the start picture.
void Splash::mouseDoubleClickEvent(QMouseEvent *event)
{
    const QWidget *clicked = childAt(event->pos());
    if (clicked && clicked->objectName() == "Image1")
        hide();
}

void Splash::keyPressEvent(QKeyEvent *event)
{
    // Keys such as Shift or the arrows have no text and go to the base class.
    if (event->text().isEmpty())
        QFrame::keyPressEvent(event);
    else
        hide();
}
