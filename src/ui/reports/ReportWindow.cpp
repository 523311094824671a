/*
 * Shows a report in a preview window and prints it or saves it as a PDF. A report enters through
 * open() or updateOrOpen() and goes to setReport(), which turns it into one constant set of pages,
 * shared by the preview, the printer and the PDF. The sheet view keeps the scroll position and the
 * zoom; the page box and the zoom list steer it and follow it by signals. m_title isn't set by
 * setReport(), so both entry points set it first, while they still hold the report.
 */
#include "ReportWindow.h"

#include "SheetView.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "ui/base/Form.h"
#include "ui/base/SingleDocumentWindow.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QPainter>
#include <QPushButton>
#include <QScreen>
#include <QShortcut>

using modResource::GetResString;

// The steps must rise, as largestZoomStepUpTo() stops at the first one that is too large. Their
// order is also that of the entries in the zoom list, so an index means the same in both.
static constexpr int zoomSteps[]{25, 50, 75, 100, 125, 150, 200, 300}; // percent

// Climbs to the topmost parent, so that a preview opened from a dialog, or from another preview,
// still belongs to the main window. A widget without a parent is returned itself.
static QWidget *mainWindowOf(QWidget *widget)
{
    while (widget->parentWidget())
        widget = widget->parentWidget();
    return widget;
}

// Returns a title that begins with the document's name, so that the PDF files of two projects get different names.
static QString titleWithDocumentName(const QWidget *caller, const report::Report &report)
{
    const auto *single = qobject_cast<const SingleDocumentWindow *>(caller);
    const bool hasFile = single && !single->filePath().isEmpty();
    // section() returns all that follows the first " - ", here "Harbour Office". It returns
    // nothing for a title without this separator, and then the report's own title stands alone.
    const QString document = hasFile ? withoutEnding(single->fileName())
                                     : caller->windowTitle().section(" - ", 1); // "Zone Manager - Harbour Office"
    return document.isEmpty() ? report.windowTitle : document + " - " + report.windowTitle;
}

ReportWindow *ReportWindow::open(QWidget *caller, report::Report report, QSize size)
{
    // The pointer deletes the window if the pages can't be made.
    std::unique_ptr<ReportWindow> window(new ReportWindow(mainWindowOf(caller), size));
    // This reads the report, so it must come before the report is moved away in the next line.
    window->m_title = titleWithDocumentName(caller, report);
    window->setReport(std::move(report));
    window->bringForward();
    // From here on the main window owns the preview as its parent, unless the user closes it
    // earlier, which deletes it too.
    return window.release();
}

ReportWindow *ReportWindow::updateOrOpen(QWidget *caller, report::Report report, std::optional<QSize> size)
{
    static constexpr int lowerThanMainWindow = 107; // pixels
    QWidget *mainWindow = mainWindowOf(caller);
    // Previews are found by the object name that setReport() gives them, among the children of the
    // main window.
    for (ReportWindow *window : mainWindow->findChildren<ReportWindow *>(report.name)) {
        if (window->isVisible()) { // a closed window exists until Qt deletes it
            window->m_title = titleWithDocumentName(caller, report);
            window->setReport(std::move(report));
            window->bringForward();
            return window;
        }
    }
    // With a main window 1000 pixels high, the preview gets a height of 893 and the usual width of
    // 900.
    const QSize tall(usualSize.width(), mainWindow->height() - lowerThanMainWindow);
    return open(caller, std::move(report), size.value_or(tall));
}

// Returns the index of the largest zoom step that isn't above this percentage, or the first one if all are above it.
static int largestZoomStepUpTo(double percent)
{
    // For 110 the loop passes 50, 75 and 100 and stops before 125, which gives index 3. For 20 it
    // stays at index 0, so the result is always a valid index.
    int step = 0;
    while (step + 1 < int(std::size(zoomSteps)) && zoomSteps[step + 1] <= percent)
        ++step;
    return step;
}

ReportWindow::ReportWindow(QWidget *mainWindow, QSize size)
    : QWidget(mainWindow, Qt::Window), m_sheets(new SheetView), m_pageBox(numberBox("txtPage", noSide, "00000")),
      m_pageCount(label("lblPages")), m_zoom(listBox("cboZoom"))
{
    setAttribute(Qt::WA_DeleteOnClose);
    setWindowIcon(QIcon(":/icons/print.svg"));
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addLayout(makeCommands());
    column->addWidget(m_sheets);
    m_sheets->setMinimumHeight(200);
    m_sheets->setFocus();
    resize(size.boundedTo(mainWindow->screen()->availableSize() - QSize(20, 60))); // leaves room for the title bar

    connect(m_sheets, &SheetView::pageChanged, this, &ReportWindow::showPageNumber);
    connect(m_pageBox, &QLineEdit::editingFinished, this, [this] {
        // Only typing marks the box as modified, so leaving it untouched doesn't scroll the view.
        // Text that isn't a number gives 0 and is replaced by the present page; a number that is
        // too large ends at the last page.
        if (const int page = m_pageBox->text().toInt(); m_pageBox->isModified() && page > 0)
            m_sheets->showPage(page - 1);
        showPageNumber();
    });
    connect(m_pageBox, &QLineEdit::returnPressed, m_sheets, qOverload<>(&QWidget::setFocus));
    connect(m_zoom, &QComboBox::currentIndexChanged, this,
            [this](int step) { m_sheets->setZoom(zoomSteps[step] / 100.0); });
    connect(m_zoom, &QComboBox::activated, m_sheets, qOverload<>(&QWidget::setFocus));
    connect(m_sheets, &SheetView::zoomRequested, this, [this](int steps) {
        m_zoom->setCurrentIndex(std::clamp(m_zoom->currentIndex() + steps, 0, m_zoom->count() - 1));
    });
    // The first item becomes the current one and already sets the zoom to 25 %. The view therefore
    // has a zoom from the list even if the last line of this constructor chooses index 0 and so
    // changes nothing.
    for (const int percent : zoomSteps)
        m_zoom->addItem(QString("%1 %").arg(percent));
    m_zoom->setFixedWidth(numberWidth(m_zoom, "0000000 %"));
    // Needs the final width, so it must follow resize().
    m_zoom->setCurrentIndex(largestZoomStepUpTo(100 * m_sheets->zoomForWidth(width())));
}

QLayout *ReportWindow::makeCommands()
{
    QPushButton *printButton = button("cmdPrint", GetResString(Text::Print));
    QPushButton *saveButton = button("cmdSaveAs", GetResString(Text::SaveAs));
    QPushButton *closeButton = button("cmdClose", GetResString(Text::Close));
    printButton->setIcon(QIcon(":/icons/print.svg"));
    saveButton->setIcon(QIcon(":/icons/save.svg"));
    connect(printButton, &QPushButton::clicked, this, &ReportWindow::print);
    connect(saveButton, &QPushButton::clicked, this, &ReportWindow::saveAsPdf);
    connect(closeButton, &QPushButton::clicked, this, &QWidget::close);
    new QShortcut(QKeySequence::Print, this, this, &ReportWindow::print);
    new QShortcut(QKeySequence::Save, this, this, &ReportWindow::saveAsPdf);
    // A plain QWidget, unlike a QDialog, doesn't close on Escape by itself.
    new QShortcut(QKeySequence::Cancel, this, this, &QWidget::close);

    auto *row = new QHBoxLayout;
    row->setContentsMargins(12, 8, 12, 8);
    row->setSpacing(8);
    row->addWidget(printButton);
    row->addWidget(saveButton);
    row->addStretch();
    row->addWidget(m_pageBox);
    row->addWidget(m_pageCount);
    row->addSpacing(16);
    row->addWidget(m_zoom);
    row->addStretch();
    row->addWidget(closeButton);
    return row;
}

void ReportWindow::setReport(report::Report report)
{
    m_pages = std::make_shared<const report::Pages>(std::move(report));
    setObjectName(m_pages->report().name);
    setWindowTitle(m_pages->report().windowTitle);
    m_pageCount->setText(QString("/ %1").arg(m_pages->count()));
    m_sheets->setPages(m_pages); // this also shows the page number, by the signal pageChanged()
}

void ReportWindow::bringForward()
{
    // Clears only the minimised state, so a maximised window stays maximised.
    setWindowState(windowState() & ~Qt::WindowMinimized);
    show();
    raise();
    activateWindow();
}

void ReportWindow::showPageNumber()
{
    // Before the first report, page() would have no page count to work with. The view counts pages
    // from 0, the box from 1.
    if (m_pages)
        m_pageBox->setText(QString::number(m_sheets->page() + 1));
}

static PagePainter painterOfPages(std::shared_ptr<const report::Pages> pages)
{
    // The function holds its own share of the pages, so they live as long as it does, even if
    // setReport() replaces them in the window.
    return [pages](QPainter &painter, const QRectF &sheet, int number) {
        // Converts the sheet from device pixels to twips: 2400 pixels at 300 dpi are 8 inches, or
        // 11520 twips.
        pages->paint(painter, sheet, sheet.size() * report::twipsPerInch / painter.device()->logicalDpiX(), number);
    };
}

void ReportWindow::print()
{
    runAndShowError([this] { printPages(m_pages->count(), painterOfPages(m_pages), m_title, Sheet::Document); });
    m_sheets->setFocus();
}

void ReportWindow::saveAsPdf()
{
    runAndShowError([this] {
        const QString path = saveFileDialog({programPath("work files"), pdfName(m_title), "PDF (*.pdf)|*.pdf"});
        if (!path.isEmpty())
            savePdf(path, m_pages->count(), painterOfPages(m_pages), m_title);
    });
    m_sheets->setFocus();
}
