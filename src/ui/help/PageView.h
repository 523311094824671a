#pragma once

#include <QTextBrowser>

// Opens a web address (http or https) in the desktop's browser. Returns false for any other address and does nothing.
bool openIfWebAddress(const QUrl &address);

// Shows help pages from this computer. If a page is missing, a line of text says which one. Web addresses are opened in
// the desktop's browser. No other address is passed to the desktop.
class PageView : public QTextBrowser
{
    Q_OBJECT

public:
    PageView();

    void navigate(const QUrl &address);
    QString html() const { return m_html; } // HTML of the page, after its {{marks}} were replaced

    QVariant loadResource(int type, const QUrl &address) override;

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QString m_html;
};
