#include "Printing.h"

#include "Dialogs.h"

#include "core/base/LineFile.h"
#include "core/base/Texts.h"

#include <QBuffer>
#include <QDialogButtonBox>
#include <QDir>
#include <QElapsedTimer>
#include <QImage>
#include <QLibrary>
#include <QLineEdit>
#include <QLocale>
#include <QPainter>
#include <QPdfWriter>
#include <QPrintDialog>
#include <QPrintEngine>
#include <QPrinter>
#include <QProgressDialog>
#include <QPushButton>
#include <QRegularExpression>
#include <QScopeGuard>

using modResource::GetResString;

namespace {

// Shows the progress of a print job in a dialog. The dialog opens only if the job takes a while and many pages are
// left.
class Progress
{
public:
    explicit Progress(int pages) : m_pages(pages) { m_clock.start(); }

    // Call this before each page, with the number of finished pages. Returns false if the user has cancelled.
    bool proceed(int done)
    {
        static constexpr int patience = 300, fewPages = 10; // patience in ms
        if (!m_dialog && m_clock.elapsed() > patience && m_pages - done > fewPages)
            open();
        if (!m_dialog)
            return true;
        m_dialog->setLabelText(QString("%1 / %2").arg(done + 1).arg(m_pages));
        m_dialog->setValue(done);
        return !m_dialog->wasCanceled();
    }

private:
    void open()
    {
        m_dialog.emplace(QString(), GetResString(Text::Cancel), 0, m_pages, dialogParent());
        m_dialog->setObjectName("frmPrintProgress");
        m_dialog->setWindowTitle(GetResString(Text::Print));
        m_dialog->setWindowModality(Qt::ApplicationModal);
        m_dialog->setMinimumWidth(m_dialog->fontMetrics().averageCharWidth() * 45);
        m_dialog->setMinimumDuration(0);
        m_dialog->setValue(0);
        m_dialog->show();
    }

    int m_pages;
    QElapsedTimer m_clock;
    std::optional<QProgressDialog> m_dialog;
};

struct Job {
    QList<int> numbers;
    const PagePainter &paint;
    QString title;
};

}

static std::function<bool(QPrinter &)> printDialogReplacement;

void replacePrintDialog(std::function<bool(QPrinter &)> choose)
{
    printDialogReplacement = std::move(choose);
}

QFont pixelFont(QFont font, bool bold)
{
    font.setPixelSize(QFontInfo(font).pixelSize());
    font.setBold(bold);
    return font;
}

// Returns the country whose paper sizes the user has. It can differ from the country of the program's language.
static QLocale::Territory countryForPaperSize()
{
    for (const char *variable : {"LC_ALL", "LC_PAPER"}) { // values such as "de_DE.UTF-8"
        const QString code = qEnvironmentVariable(variable).section('_', 1).section('.', 0, 0).section('@', 0, 0);
        if (const QLocale::Territory named = QLocale::codeToTerritory(code); named != QLocale::AnyTerritory)
            return named;
    }
    return QLocale().territory(); // that of LC_NUMERIC or LANG
}

QPageSize usualPaper()
{
    static constexpr QLocale::Territory letter[]{QLocale::UnitedStates, QLocale::Canada,   QLocale::Mexico,
                                                 QLocale::Chile,        QLocale::Colombia, QLocale::Philippines};
    return std::ranges::count(letter, countryForPaperSize()) > 0 ? QPageSize::Letter : QPageSize::A4;
}

// Draws the pages of a job. Returns false if the user has cancelled. `painter` is then still active, so that the caller
// can discard a print job: when a painter is deleted, the printer prints what it has got.
static bool paintPagesUnlessCancelled(const Job &job, QPagedPaintDevice &device, QPainter &painter)
{
    if (!painter.begin(&device))
        throw RuntimeError(RuntimeError::DeviceError);
    const QRectF page({0, 0}, device.pageLayout().paintRectPixels(device.logicalDpiX()).size());
    Progress progress(int(job.numbers.size()));
    for (int done = 0; done < job.numbers.size(); ++done) {
        if (!progress.proceed(done))
            return false;
        if (done > 0 && !device.newPage())
            throw RuntimeError(RuntimeError::DeviceError);
        job.paint(painter, page, job.numbers[done]);
    }
    if (!painter.end())
        throw RuntimeError(RuntimeError::DeviceError);
    return true;
}

// Makes the PDF in memory before it writes the file. QPrinter would write directly: on a full disk it would leave an
// incomplete file and report success. Returns false if the user has cancelled.
static bool writePdfUnlessCancelled(const Job &job, const QString &path, const QPageLayout &layout)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setPageLayout(layout);
    writer.setTitle(job.title);
    writer.setCreator(GetResString(Text::ProgramName));
    if (QPainter painter; !paintPagesUnlessCancelled(job, writer, painter))
        return false;
    writeFile(path, buffer.data());
    return true;
}

QString pdfName(const QString &title)
{
    const QString name = QString(title).remove(QRegularExpression(R"([\\/:*?"<>|])")).simplified();
    return (name.isEmpty() ? "print" : name) + ".pdf";
}

static void ensurePdfFileName(QPrintDialog &dialog, const QString &title)
{
    auto *file = dialog.findChild<QLineEdit *>("filename");
    const auto *buttons = dialog.findChild<QDialogButtonBox *>();
    if (!file || !buttons)
        return;
    const auto isFolder = [file] { return QFileInfo(file->text()).isDir(); };
    // On X11, Qt cuts the title at its last point: it proposes "House 1.pdf" for "House 1.2". Elsewhere it proposes a
    // folder instead of a file, and then refuses to print to this folder.
    const QString folder = isFolder() ? file->text() : QFileInfo(file->text()).path();
    file->setText(QDir(folder).filePath(pdfName(title)));
    // Adds the ending ".pdf" when the OK button is released. Directly afterwards, Qt checks whether a file of this name
    // exists and asks whether to replace it.
    QObject::connect(buttons->button(QDialogButtonBox::Ok), &QAbstractButton::released, file, [file, isFolder] {
        if (!file->text().isEmpty() && !isFolder() && !file->text().endsWith(".pdf", Qt::CaseInsensitive))
            file->setText(file->text() + ".pdf");
    });
}

// Makes the choice "Pages" accept a list, such as 1,3,5-6.
static void allowListOfPages(QPrintDialog &dialog, int pages)
{
    const auto *list = dialog.findChild<QLineEdit *>("pagesLineEdit");
    const auto *buttons = dialog.findChild<QDialogButtonBox *>();
    if (!list || !buttons)
        return;
    const auto storeList = [&dialog, list] {
        if (list->isEnabled()) // the user has chosen "Pages"
            dialog.printer()->setPageRanges(QPageRanges::fromString(list->text()));
    };
    QObject::connect(buttons->button(QDialogButtonBox::Ok), &QAbstractButton::released, list, [=, &dialog] {
        // Qt 6.4 checks the pages in the printer before it has read them from the box. So it would refuse every list.
        storeList();
        // A list needs this option off. Otherwise, if it begins with an even page, Qt would exchange its even and odd
        // pages.
        dialog.setOption(QAbstractPrintDialog::PrintPageRange, pages > 1 && !list->isEnabled());
    });
    // Later versions of Qt pass the list only to CUPS, so a PDF would have all pages.
    QObject::connect(&dialog, &QDialog::accepted, list, storeList);
}

static bool askForPrinter(QPrinter &printer, int pages)
{
    if (printDialogReplacement)
        return printDialogReplacement(printer);
    QPrintDialog dialog(&printer, dialogParent());
    ensurePdfFileName(dialog, printer.docName());
    dialog.setOption(QAbstractPrintDialog::PrintPageRange, pages > 1);
    dialog.setMinMax(1, pages);
    allowListOfPages(dialog, pages);
    return dialog.exec() == QDialog::Accepted;
}

// Returns the indexes of the chosen pages. Without `chosen`, returns those of all pages.
static QList<int> pageIndices(int pages, const QPageRanges &chosen = {})
{
    QList<int> numbers;
    for (int number = 0; number < pages; ++number) {
        if (chosen.isEmpty() || chosen.contains(number + 1))
            numbers.append(number);
    }
    return numbers;
}

// Returns a function of CUPS, the library with which Qt prints, or null if the computer doesn't have this library.
template <class Function>
static Function *cupsFunction(const char *name)
{
    return reinterpret_cast<Function *>(QLibrary::resolve("cups", 2, name));
}

static constexpr auto cupsOptions = QPrintEngine::PrintEnginePropertyKey(0xfe00); // names and values in turn

// Returns whether the user wants only the even or odd pages of a list. CUPS must then get all pages and select these.
static bool doesCupsSelectFromList(const QPrinter &printer)
{
    const QStringList options = printer.printEngine()->property(cupsOptions).toStringList();
    return options.contains("page-ranges") && options.contains("page-set");
}

// Removes the list of pages from the options for CUPS. Otherwise CUPS would select pages of this list from those that
// the program has already selected.
static void hideListFromCups(QPrinter &printer)
{
    QPrintEngine *engine = printer.printEngine();
    QStringList options = engine->property(cupsOptions).toStringList();
    const qsizetype list = options.indexOf("page-ranges");
    if (list < 0)
        return;
    options.remove(list, 2); // the name and its value
    engine->setProperty(cupsOptions, options);
}

// Lets CUPS reverse the order of the pages. CUPS also selects the even or odd pages, if the user wants only these. So
// it must get the pages in their usual order.
static void letCupsReversePages(QPrinter &printer)
{
    QPrintEngine *engine = printer.printEngine();
    engine->setProperty(cupsOptions, engine->property(cupsOptions).toStringList() << "outputorder" << "reverse");
}

// Ends a print job without printing anything. QPrinter::abort() doesn't do this with CUPS. So Qt sends the job to a
// print server that doesn't exist.
static void discardPrintJob(QPainter &painter)
{
    const auto setServer = cupsFunction<void(const char *)>("cupsSetServer");
    if (setServer)
        setServer("/");
    painter.end();
    if (setServer)
        setServer(nullptr); // the usual one
}

// Returns whether CUPS has refused the last job, or couldn't reach the print server. Qt doesn't report this.
static bool hasPrintJobFailed()
{
    static constexpr int firstError = 0x400; // lower values are successes, some with a remark
    const auto lastStatus = cupsFunction<int()>("cupsLastError");
    return lastStatus && lastStatus() >= firstError;
}

// Returns false if the user has cancelled.
static bool printUnlessCancelled(const Job &job, QPrinter &printer)
{
    QPainter painter;
    const QScopeGuard discardUnfinishedJob([&painter] {
        if (painter.isActive())
            discardPrintJob(painter);
    });
    if (!paintPagesUnlessCancelled(job, printer, painter))
        return false;
    if (hasPrintJobFailed())
        throw RuntimeError(RuntimeError::DeviceError);
    return true;
}

bool printPages(int pages, const PagePainter &paint, const QString &title, Sheet sheet)
{
    QPrinter printer(QPrinter::HighResolution);
    // Without a printer, the dialog proposes a PDF, which gets the usual paper. A real printer has its own paper size.
    if (printer.outputFormat() == QPrinter::PdfFormat)
        printer.setPageSize(usualPaper());
    printer.setPageOrientation(sheet == Sheet::Graph ? QPageLayout::Landscape : QPageLayout::Portrait);
    printer.setDocName(title);
    if (!askForPrinter(printer, pages))
        return false;
    printer.setFullPage(sheet == Sheet::Document); // a document has margins of its own
    Job job{pageIndices(pages, printer.pageRanges()), paint, title};
    if (job.numbers.isEmpty())
        throw RuntimeError(RuntimeError::InvalidCall, printer.pageRanges().toString());
    const bool reversed = printer.pageOrder() == QPrinter::LastPageFirst;
    if (!printer.outputFileName().isEmpty()) {
        if (reversed)
            std::ranges::reverse(job.numbers);
        return writePdfUnlessCancelled(job, printer.outputFileName(), printer.pageLayout());
    }
    if (doesCupsSelectFromList(printer))
        job.numbers = pageIndices(pages);
    else
        hideListFromCups(printer);
    if (reversed)
        letCupsReversePages(printer);
    return printUnlessCancelled(job, printer);
}

bool savePdf(const QString &path, int pages, const PagePainter &paint, const QString &title)
{
    const Job job{pageIndices(pages), paint, title};
    return writePdfUnlessCancelled(job, path, QPageLayout(usualPaper(), QPageLayout::Portrait, {}));
}

QByteArray encodePicture(const QImage &image, const char *format)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    if (!image.save(&buffer, format, 90))
        throw RuntimeError(RuntimeError::DeviceError);
    return buffer.data();
}

void savePicture(const QImage &image, const QString &path, const char *format)
{
    writeFile(path, encodePicture(image, format));
}
