#pragma once

#include "platform/ReportPages.h"

#include <QWidget>

class QComboBox;
class QLabel;
class QLineEdit;
class SheetView;

// The preview of a report, from which it is printed or saved as a PDF. It belongs to the main window and bears the
// report's name; the window that asked for it may change or close.
class ReportWindow : public QWidget
{
    Q_OBJECT

public:
    static constexpr QSize usualSize{900, 700};

    static ReportWindow *open(QWidget *asking, report::Report report, QSize size = usualSize); // always a new window
    // In the open window of that report, if there is one. Without a size a new one is nearly as high as the main one.
    static ReportWindow *replace(QWidget *asking, report::Report report, std::optional<QSize> size = {});

    const report::Pages &pages() const { return *m_pages; }

private:
    ReportWindow(QWidget *mainWindow, QSize size);
    QLayout *commands();
    void setReport(report::Report report);
    void bringForward();
    void showPageNumber();
    void print();
    void saveAs();

    std::shared_ptr<const report::Pages> m_pages;
    QString m_title; // of the PDF, which is also the name that it is saved under
    SheetView *m_sheets;
    QLineEdit *m_pageBox;
    QLabel *m_pageCount;
    QComboBox *m_zoom;
};
