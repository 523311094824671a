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
    static ReportWindow *replace(QWidget *asking, report::Report report); // in the open window of that report, if any

    const report::Pages &pages() const { return *m_pages; }
    void bringForward();

private:
    ReportWindow(QWidget *mainWindow, QSize size);
    QLayout *commands();
    void setReport(report::Report report);
    void showPageNumber();
    void print();
    void saveAs();

    std::shared_ptr<const report::Pages> m_pages;
    SheetView *m_sheets;
    QLineEdit *m_pageBox;
    QLabel *m_pageCount;
    QComboBox *m_zoom;
};
