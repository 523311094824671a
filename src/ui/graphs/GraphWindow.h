#pragma once

#include "platform/Chart.h"
#include "ui/base/ChildWindow.h"

class CommandRow;
class QAbstractButton;
class Section;
struct FileContent;

// The base of all windows with graphs: of results, loads, costs and conductivity tests. Commands are above the chart.
// Beside the chart is a panel in which the user chooses the views and other options. The window can print and save the
// chart as shown, or each view alone.
//
//     GraphWindow(shell, "frmEcGraphLoads", caption, "ecGraphLoads")
//     commands().add({printCommand("TCPrintCommand"), saveCommand("TCSaveCommand", "Graph Images/LoadsGraph01.bmp")});
//     addViewCheckBox(...); addViewCheckBox(...); addTitleAndLegendOptions();
class GraphWindow : public ChildWindow
{
    Q_OBJECT

public:
    GraphWindow(Shell &shell, const QString &name, Text caption, const QString &chartName);

    bool followsUnitsMenu() const override { return false; }
    QSize sizeHint() const override { return {900, 540}; }

protected:
    virtual void showChosenViews() = 0; // shows the views that are chosen in the panel
    // Called when the user clicks a view in the panel. Override this if one view can't be shown together with others.
    virtual void viewClicked(int) { showChosenViews(); }

    // Called before graphs are printed or saved. Override this if the data can change while the window is open.
    virtual void showLatestData() {}

    CommandRow &commands() const { return *m_commands; }
    QToolButton *printCommand(const QString &name);
    // `picture` is the path of the proposed file, relative to the program folder.
    QToolButton *saveCommand(const QString &name, const QString &picture);

    // These functions add check boxes and option buttons to the panel, from top to bottom. If the program ticks one of
    // them, call showChosenViews() afterwards.
    QCheckBox *addViewCheckBox(Text text, const QColor &line = {}); // shows a sample of the line beside the text
    QCheckBox *addViewCheckBox(const QString &text, const QColor &line);
    QAbstractButton *addViewOption(Text text); // for windows that show only one view at a time
    void addTitleAndLegendOptions();           // adds Show Title and Show Legend, both ticked
    QCheckBox *addOption(Text text);           // adds another check box, which calls showChosenViews()

    bool shows(int view) const;
    void showAlone(int view);

    Chart *const chart;
    QList<QAbstractButton *> views; // the check box or option button of each view
    QList<QCheckBox *> chkGROption;

private:
    void addSelectorOfNextView(QAbstractButton *selector);
    QCheckBox *addOptionBox(Text text);
    void Print_Selected(bool allViews);
    void askAndSave(const QString &proposedPicture);
    QStringList numberedPictureFiles(const QString &path) const;
    void Save_Selected(const QString &path);
    std::vector<FileContent> picturesOfAllViews(const QString &path);

    CommandRow *m_commands;
    Section *m_panel;
};
