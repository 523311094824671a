#pragma once

#include <QTextBrowser>

bool passToDesktop(const QUrl &address); // one of http or https; false for any other

// Shows the pages that lie on this computer; one that is missing is named in a plain line. Web addresses go to the
// desktop's browser, and nothing else is handed to the desktop.
class PageView : public QTextBrowser
{
    Q_OBJECT

public:
    PageView();

    void navigate(const QUrl &address);
    QString html() const { return m_html; } // of the page shown, with its marks filled

    QVariant loadResource(int type, const QUrl &address) override;

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QString m_html;
};
