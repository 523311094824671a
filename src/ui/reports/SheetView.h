#pragma once

#include "platform/ReportPages.h"

#include <QAbstractScrollArea>

// The pages of a report as white sheets one below the other. Only those in sight are painted.
class SheetView : public QAbstractScrollArea
{
    Q_OBJECT

public:
    SheetView();

    void setPages(std::shared_ptr<const report::Pages> pages);
    void setZoom(double zoom); // 1: the paper's own size
    double zoomOfWidth(int width) const; // at which a sheet fills a view so wide
    int page() const;                    // from 0
    void showPage(int page);

signals:
    void pageChanged();
    void zoomAsked(int steps);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    QSize sheetSize() const;
    int pitch() const;
    void setRanges();

    std::shared_ptr<const report::Pages> m_pages;
    QSizeF m_paper; // twips
    double m_zoom = 1;
    int m_wheelAngle = 0; // that has made no step yet
};
