#pragma once

#include "platform/ReportPages.h"

#include <QWidget>

class QComboBox;
class QLabel;
class QLineEdit;
class SheetView;

// A window with the preview of a report. The user can print the report or save it as a PDF. The preview belongs to the
// main window, so the window that opened the preview may be closed. The preview's object name is the report's name.
class ReportWindow : public QWidget
{
    Q_OBJECT

public:
    static constexpr QSize usualSize{900, 700};

    static ReportWindow *open(QWidget *caller, report::Report report, QSize size = usualSize); // always a new window
    // Shows the report in a preview that is already open for a report with the same name, or else in a new window. If
    // no size is given, a new window is nearly as high as the main window.
    static ReportWindow *updateOrOpen(QWidget *caller, report::Report report, std::optional<QSize> size = {});

    const report::Pages &pages() const { return *m_pages; }

private:
    ReportWindow(QWidget *mainWindow, QSize size);
    QLayout *makeCommands();
    void setReport(report::Report report);
    void bringForward();
    void showPageNumber();
    void print();
    void saveAsPdf();

    std::shared_ptr<const report::Pages> m_pages;
    QString m_title; // title of the PDF and proposed file name
    SheetView *m_sheets;
    QLineEdit *m_pageBox;
    QLabel *m_pageCount;
    QComboBox *m_zoom;
};
