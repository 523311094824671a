#pragma once

#include "platform/ReportPages.h"

#include <QAbstractScrollArea>

// Shows the pages of a report as white sheets, one below the other. Only the visible pages are painted.
class SheetView : public QAbstractScrollArea
{
    Q_OBJECT

public:
    SheetView();

    void setPages(std::shared_ptr<const report::Pages> pages);
    void setZoom(double zoom);            // 1 means the real size of the paper
    double zoomForWidth(int width) const; // the zoom at which a sheet fills this width
    int page() const;                     // number of the page at the top, from 0
    void showPage(int page);

signals:
    void pageChanged();
    void zoomRequested(int steps);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    QSize sheetSize() const;
    int sheetDistance() const;
    void updateScrollBarsAndRepaint();

    std::shared_ptr<const report::Pages> m_pages;
    QSizeF m_paper; // twips
    double m_zoom = 1;
    int m_wheelAngle = 0; // rotation of the wheel that wasn't enough for a zoom step yet
};
