/*
 * Opens windows and dialogs, saves pictures of them and reports captions that don't fit. The
 * public steps end in see(), which lets the layout settle, grabs the window and passes it to
 * checkCaptions(); reports go through seeReport() instead, which saves their pages. The picture
 * names are built from the window, the view, the units and the tab, because a second picture with
 * the same name would replace the first. SetUpTestSuite() sets the font and creates the folder
 * before a test runs.
 */
#include "Tour.h"

#include "support/Reports.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/Style.h"

#include <QAbstractEventDispatcher>
#include <QAction>
#include <QApplication>
#include <QComboBox>
#include <QDir>
#include <QGroupBox>
#include <QHeaderView>
#include <QLabel>
#include <QTabBar>
#include <QTabWidget>

// Returns how much wider and higher a control must be to show its whole text. Sets `text` to this text.
static QSize missingSize(const QWidget &control, QString &text)
{
    const auto beyond = [&](const QSize &needed) { return needed - control.size(); };
    // Asks for a width only. The height of 0 gives a negative difference, which counts as enough
    // room.
    const auto line = [&](int around) { return beyond({control.fontMetrics().horizontalAdvance(text) + around, 0}); };
    if (const auto *label = qobject_cast<const QLabel *>(&control)) {
        text = label->text();
        // A wrapped label can grow only downwards, so its height at the present width decides.
        return beyond(label->wordWrap() ? QSize(0, label->heightForWidth(label->width())) : label->sizeHint());
    }
    if (const auto *button = qobject_cast<const QAbstractButton *>(&control)) {
        text = button->text();
        return beyond(button->sizeHint());
    }
    if (const auto *group = qobject_cast<const QGroupBox *>(&control)) {
        text = group->title();
        return line(0);
    }
    if (const auto *box = qobject_cast<const QLineEdit *>(&control)) {
        text = box->alignment() & Qt::AlignRight ? box->text() : QString(); // checks numbers; other texts may be longer
        // The hint of a QLineEdit has room for 17 letters. A number may also fill the margin before it.
        constexpr int margin = 2;
        const int lettersOfHint = 17 * box->fontMetrics().horizontalAdvance('x');
        // What remains of the hint after the 17 letters is the frame and the margins. With letters
        // of 7 pixels and a hint of 133, that is 133 - 119 - 2 = 12, so a number of 30 pixels
        // needs a box of 42.
        return line(box->sizeHint().width() - lettersOfHint - margin);
    }
    if (const auto *list = qobject_cast<const QComboBox *>(&control)) {
        text = list->currentText();
        return line(34);
    }
    if (const auto *tabs = qobject_cast<const QTabBar *>(&control)) {
        // A tab bar is measured as a whole, so the text of its first tab stands for it in the
        // message.
        text = tabs->tabText(0) + "...";
        return beyond(tabs->sizeHint());
    }
    if (const auto *heads = qobject_cast<const QHeaderView *>(&control)) {
        for (int i = 0; i < heads->count(); ++i) {
            const int size = heads->sectionSizeHint(i) - heads->sectionSize(i);
            // Reports the first visible section that is too narrow; later ones come up once this
            // one fits.
            if (size > 0 && !heads->isSectionHidden(i)) {
                text = heads->model()->headerData(i, heads->orientation()).toString();
                return {size, 0};
            }
        }
    }
    return {0, 0};
}

static void checkCaptions(const QWidget &window, const QString &picture)
{
    for (const QWidget *control : window.findChildren<QWidget *>()) {
        QString text;
        // Hidden controls may not have their final size yet, for example on tabs that aren't
        // shown.
        if (!control->isVisible())
            continue;
        const QSize lacks = missingSize(*control, text);
        // An empty text means that there is nothing to cut off, or that the control is of a kind
        // that isn't measured.
        if (!text.isEmpty() && (lacks.width() > 0 || lacks.height() > 0))
            ADD_FAILURE() << qPrintable(picture) << ": " << qPrintable(control->objectName()) << " \""
                          << qPrintable(text) << "\" lacks " << std::max(0, lacks.width()) << " x "
                          << std::max(0, lacks.height()) << " pixels";
    }
}

static QString pictureFolder()
{
    return qEnvironmentVariableIsSet("LARGER_TYPE") ? TOUR_FOLDER "/larger type" : TOUR_FOLDER;
}

void Tour::SetUpTestSuite()
{
    // Keeps the font from before the first change. This function runs once for each test class,
    // and with LARGER_TYPE=2 a font of 9 points would otherwise grow to 11, then 13. Without the
    // variable the increase is 0.
    static const QFont desktop = QApplication::font();
    QFont font = desktop;
    font.setPointSizeF(font.pointSizeF() + qEnvironmentVariableIntValue("LARGER_TYPE"));
    QApplication::setFont(font);
    applyStyle(*qApp);
    QDir().mkpath(pictureFolder());
}

Tour::Tour()
{
    korvane.resize(1400, 900);
    QCoreApplication::processEvents();
}

void Tour::command(const QString &name)
{
    const ChildWindow *before = korvane.active();
    korvane.command(name)->trigger();
    QCoreApplication::processEvents();
    EXPECT_NE(korvane.active(), before) << "no window opened: " << qPrintable(name);
}

void Tour::seeAllTabsInBothUnits(const QString &view)
{
    ChildWindow *window = korvane.active();
    ASSERT_TRUE(window);
    for (const char *units : {"English", "Metric"}) {
        korvane.command(units)->trigger();
        // A window whose units() stays at English is pictured once, and the loop ends at Metric.
        if (window->units() != korvane.units())
            break; // the window has no units
        pages(*window, window->objectName() + (view.isEmpty() ? "" : ' ' + view)
                           + (window->units() == Units::Metric ? " metric" : ""));
    }
}

void Tour::pages(ChildWindow &window, const QString &name)
{
    auto *tabs = window.findChild<QTabWidget *>();
    if (!tabs || !tabs->isVisible())
        return see(window, name);
    for (int i = 0; i < tabs->count(); ++i) {
        tabs->setCurrentIndex(i);
        see(window, name + ' ' + QString::number(i + 1) + ' ' + tabs->tabText(i));
    }
}

void Tour::see(QWidget &window, const QString &name)
{
    // Waits until the layout is complete, because pages get their new size in several steps.
    while (QAbstractEventDispatcher::instance()->processEvents(QEventLoop::AllEvents)) {}
    // A child window lies in a frame of the main window, and the picture should include this
    // frame.
    QWidget *frame = qobject_cast<ChildWindow *>(&window) ? window.parentWidget() : &window;
    EXPECT_FALSE(window.windowIcon().pixmap(16).isNull()) << qPrintable(name) << ": the icon is missing";
    // A slash in a tab caption would be read as a folder, so it becomes a hyphen.
    EXPECT_TRUE(frame->grab().save(pictureFolder() + '/' + QString(name).replace('/', '-') + ".png"));
    checkCaptions(window, name);
}

void Tour::seeDesign(const QString &view)
{
    seeAllTabsInBothUnits(view);
    korvane.command("mnuResidential")->trigger();
    seeAllTabsInBothUnits(view + " residential");
    // Goes back to Commercial and English, because the rounds before end in Residential and mostly
    // in Metric.
    korvane.command("mnuCommercial")->trigger();
    korvane.command("English")->trigger();
    QWidget *frame = korvane.active()->parentWidget();
    frame->showMaximized();
    pages(*korvane.active(), korvane.active()->objectName() + ' ' + view + " maximised");
    frame->showNormal();
    QTabBar *tabs = korvane.active()->findChild<QTabWidget *>()->tabBar();
    tabs->setCurrentIndex(0);
    // A double click on a tab switches to the compact layout.
    QTest::mouseDClick(tabs, Qt::LeftButton, {}, tabs->tabRect(0).center());
    see(*korvane.active(), korvane.active()->objectName() + ' ' + view + " compact");
}

void Tour::seeReport(const QString &view)
{
    static constexpr int firstPages = 3;
    ReportWindow &preview = newestPreview(korvane);
    const report::Pages &sheets = preview.pages();
    const QString name = (preview.objectName() + ' ' + view).trimmed();
    for (int page = 0; page < std::min(sheets.count(), firstPages); ++page) {
        EXPECT_TRUE(sheets.picture(page).save(QString("%1/%2 page %3.png").arg(pictureFolder(), name).arg(page + 1)));
        EXPECT_EQ(collisions(sheets, page), QStringList()) << qPrintable(name);
    }
    // Closes the preview, so the next call can't take it for the newest one.
    delete &preview;
}

void Tour::dialog(const QString &name, const std::function<void()> &open)
{
    // The handler is registered first, because open() may not return until the dialog is closed.
    // It rejects the dialog, so nothing is applied.
    dialogs.dialog(name, [&](QDialog &dialog) {
        see(dialog, name);
        dialog.reject();
    });
    open();
    EXPECT_TRUE(dialogs.done()) << "no dialog opened: " << qPrintable(name);
}
