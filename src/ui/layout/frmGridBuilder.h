#pragma once

#include "core/base/KnownFile.h"
#include "core/layout/GridFile.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"

class BuildPane;
class Chart;
class QStackedWidget;
class QToolButton;
class ReviewTable;
class Section;
class Table;

// The builder of bore fields: points by hand and by automatic layouts, their plot and their files.
class frmGridBuilder : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmGridBuilder(Shell &shell);

    void MetricCheck_Click() override { RefreshPointList(); }
    void settle() override { fields.settle(); }
    void refresh() override { fields.show(); }
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    QSize sizeHint() const override { return {940, 680}; }
    QPoint startPlace(int, QSize free) const override { return {free.width() / 2, free.height() / 2}; }

private:
    void addPointBoxes(Section *section); // of the selected one
    GridPoint *selectedPoint();
    void select(int point);     // its place from 0 on; -1 for none
    void pointsChanged(int selected);
    QStringList pointHeads() const;
    QList<QStringList> pointRows(const Quantity &coordinate) const;
    void RefreshPointList();
    void PlotGridPoints();
    bool reviews() const;       // the review table shows in place of the list
    void FillReviewTable();
    QString nameInGridFiles() const; // empty without a file there
    bool unsaved() const;
    bool offersToSave();        // false: the user wants to go on here, or nothing was saved

    void rememberGroup();
    void addPoint();
    void removePoints();
    void removeAll();
    void autoBuild();
    void cmdOpenFile_Click();
    bool cmdSaveFile_Click();   // false: not saved
    void cmdPrint_Click();
    void cmdExportGrid_Click();
    void cmdReview_Click();

    std::vector<GridPoint> m_points;
    int m_group = 1;            // of the next point
    KnownFile m_file;           // none for points without a file
    bool m_modified = false;    // the points differ from their file

    FieldSet fields{this};
    QStackedWidget *m_lists;
    Table *lstGrid;
    ReviewTable *lsvGrid;
    BuildPane *frmAutoBuild;
    Chart *ecGraph1;
};
