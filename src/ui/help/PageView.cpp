/*
 * Loads help pages and their pictures for a text browser. Links and calls of navigate() first go
 * through openIfWebAddress(); what is left becomes the browser's source. QTextBrowser then calls
 * loadResource(), once for the page and again for what the page embeds. A page that can't be
 * loaded is replaced by a short HTML text, so the view has something to show.
 */
#include "PageView.h"

#include "HelpPage.h"
#include "PagePictures.h"

#include "core/base/LineFile.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "ui/base/Style.h"

#include <QDesktopServices>
#include <QFileInfo>
#include <QPixmap>

using modResource::GetResString;

static QString pageStyle()
{
    // In "115%" no digit follows the percent sign, so arg() doesn't take it for a place marker.
    return QString("h1, h2, a[href] { color: %1 } h1 { font-size: x-large } h2 { font-size: large; margin-top: 26px }"
                   "h3 { font-size: medium; margin-top: 16px } p, li { line-height: 115% } li { margin-bottom: 4px }"
                   "table { border-collapse: collapse; margin-top: 6px; margin-bottom: 10px }"
                   "td, th { padding: 3px 9px; border-bottom: 1px solid %2 } th, pre { background-color: %3 }"
                   "pre { white-space: pre-wrap } th, .note { color: %4 }"
                   "th { font-weight: normal; vertical-align: bottom }")
        .arg(colours::accent.name(), colours::hairline.name(), colours::window.name(), colours::muted.name());
}

static QString pageWithText(const QString &title, const QString &text)
{
    return "<title>" + title.toHtmlEscaped() + "</title><p>" + text.toHtmlEscaped() + "</p>";
}

static QString htmlOfPageOrError(const QUrl &address)
{
    static const QStringList pageKinds{"htm", "html", "chm"}; // the program's .chm files contain HTML, too
    const QFileInfo file(address.toLocalFile());
    // Only the suffix decides here, in upper or lower case. Whether the file exists shows when it
    // is loaded.
    if (!address.isLocalFile() || !pageKinds.contains(file.suffix(), Qt::CaseInsensitive)) {
        const QString name = address.toDisplayString(QUrl::PreferLocalFile);
        return pageWithText(name, GetResString(Text::NoHelpPage) + ' ' + name);
    }
    try {
        return loadHelpPage(file.filePath());
    } catch (...) {
        return pageWithText(file.fileName(), currentError().message());
    }
}

bool openIfWebAddress(const QUrl &address)
{
    const bool web = address.scheme() == "http" || address.scheme() == "https";
    if (web)
        QDesktopServices::openUrl(address);
    return web;
}

PageView::PageView()
{
    setObjectName("brwWebBrowser");
    setFrameShape(QFrame::NoFrame);
    // Otherwise QTextBrowser would follow a clicked link itself, besides the handler of
    // anchorClicked below.
    setOpenLinks(false);
    setLineWrapMode(FixedPixelWidth);
    // A default style sheet only affects HTML that is set later, so it must be there before the
    // first page.
    document()->setDefaultStyleSheet(pageStyle());
    document()->setDocumentMargin(16);
    document()->setIndentWidth(24);
    connect(this, &QTextBrowser::anchorClicked, this, [this](const QUrl &link) { navigate(source().resolved(link)); });
}

// Makes the lines a little narrower than the view. The last letter of a line can reach beyond the line's width, and the
// page would then scroll sideways.
void PageView::resizeEvent(QResizeEvent *event)
{
    constexpr int overhang = 2;
    setLineWrapColumnOrWidth(viewport()->width() - overhang);
    QTextBrowser::resizeEvent(event);
}

void PageView::navigate(const QUrl &address)
{
    if (!openIfWebAddress(address))
        setSource(address, QTextDocument::HtmlResource);
}

QVariant PageView::loadResource(int type, const QUrl &address)
{
    if (type == QTextDocument::HtmlResource)
        return m_html = htmlOfPageOrError(address);
    // "drawing:trench/2" has the scheme "drawing" and the path "trench/2", which is the name of
    // the drawing.
    if (address.scheme() == "drawing")
        return drawingForHelpPage(address.path(), devicePixelRatioF());
    // Relative addresses start at the folder of the current page.
    if (const auto content = contentOf(source().resolved(address).toLocalFile()))
        return *content;
    // A missing picture is replaced by an empty one. If this function returned nothing, QTextDocument would try to open
    // the file itself.
    QPixmap blank(1, 1);
    blank.fill(Qt::transparent);
    return blank;
}
