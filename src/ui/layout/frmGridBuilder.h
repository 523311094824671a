#pragma once

#include "core/base/KnownFile.h"
#include "core/layout/GridFile.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"

struct ChartAxis;

class BuildPane;
class Chart;
class QStackedWidget;
class QToolButton;
class ReviewTable;
class Section;
class Table;

// The grid builder. The user enters bores one by one or builds whole fields, sees them in a plot, and saves them to a
// file.
class frmGridBuilder : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmGridBuilder(Shell &shell);

    void MetricCheck_Click() override { RefreshPointList(); }
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }
    void refresh() override { fields.show(); }
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    QSize sizeHint() const override { return {940, 680}; }
    QPoint initialPosition(int, QSize free) const override { return {free.width() / 2, free.height() / 2}; }

private:
    QLayout *makeFileCommands();
    Section *makePointList();
    void addPointBoxes(Section *section); // adds the boxes with the coordinates and group of the selected point
    GridPoint *selectedPoint(); // returns null if no point is selected
    void select(int point);     // `point` is counted from 0; -1 selects none
    void updateAfterChange(int selected);
    QStringList pointHeads() const;
    QList<QStringList> pointRows(const Quantity &coordinate) const;
    void RefreshPointList();
    void PlotGridPoints();
    ChartAxis plotAxis(Text name, double GridPoint::*coordinate) const;
    bool showsReviewTable() const; // returns whether the review table is shown instead of the list of points
    void FillReviewTable();
    QString pathInGridFiles() const; // returns an empty text if the file isn't in the folder "Grid Files"
    bool hasUnsavedPoints() const;
    void closeByButton();
    // Asks whether to save the points. Returns false if the user cancelled or saving failed.
    bool mayLeaveGridAfterSaveQuestion();

    void rememberGroup();
    void insertEmptyPoint();
    void removeSelectedPoints();
    void removeAllAfterPrompt();
    void addChosenLayout();
    void cmdOpenFile_Click();
    void cmdSaveFile_Click() { saveGridAs(); }
    bool saveGridAs(); // lets the user choose the file; returns false if nothing was saved
    void cmdPrint_Click();
    void cmdExportGrid_Click() { exportGridToDesign(); }
    void exportGridToDesign();
    void cmdReview_Click();

    std::vector<GridPoint> m_points;
    int m_group = 1;            // the group of the next new point
    KnownFile m_file;           // the file of the points; its path is empty if the points have no file
    bool m_modified = false;    // whether the points differ from their file

    FieldSet fields{this};
    QStackedWidget *m_lists;
    Table *lstGrid;       // the list of points
    ReviewTable *lsvGrid; // shown in place of the list after a click on Review
    BuildPane *frmAutoBuild;
    Chart *ecGraph1;
};
