#pragma once

#include "platform/Chart.h"
#include "ui/base/ChildWindow.h"

class CommandRow;
class QAbstractButton;
class Section;

// The frame of the graphs of results, loads, costs and a conductivity test: icons above the chart, beside it a panel
// that chooses the views and has the options. It prints and saves what is shown, or each view alone.
//
//     GraphWindow(shell, "frmEcGraphLoads", caption, "ecGraphLoads")
//     commands().add({printCommand("TCPrintCommand"), saveCommand("TCSaveCommand", "Graph Images/LoadsGraph01.bmp")});
//     addViewBox(...); addViewBox(...); addOptions();
class GraphWindow : public ChildWindow
{
    Q_OBJECT

public:
    GraphWindow(Shell &shell, const QString &name, Text caption, const QString &chartName);

    bool followsUnitsMenu() const override { return false; }
    QSize sizeHint() const override { return {900, 540}; }

protected:
    virtual void showViews() = 0;                 // makes the chart follow the panel
    virtual void viewClicked(int) { showViews(); } // for boxes that clear each other

    CommandRow &commands() const { return *m_commands; }
    QToolButton *printCommand(const QString &name);
    QToolButton *saveCommand(const QString &name, const QString &picture); // proposed, below the program folder

    // The panel, from top to bottom. Setting a box by code doesn't change the chart.
    QCheckBox *addViewBox(Text text, const QColor &line = {}); // "GRGraphCheck(0)", with a sample of its line
    QCheckBox *addViewBox(const QString &text, const QColor &line);
    QAbstractButton *addViewOption(Text text);                 // "optGraphType(0)"; one at a time
    void addOptions();                                        // Show Title and Show Legend, both ticked
    QCheckBox *addOption(Text text);                           // a further one; a click shows the views

    bool shows(int view) const;
    void showAlone(int view);

    Chart *const chart;
    QList<QAbstractButton *> views;
    QList<QCheckBox *> chkGROption;

private:
    void addView(QAbstractButton *selector);
    QCheckBox *addOptionBox(Text text);
    void Print_Selected(bool allViews);
    void save(const QString &picture);
    QStringList pictureFiles(const QString &path) const; // of all views
    void Save_Selected(const QString &path);

    CommandRow *m_commands;
    Section *m_panel;
};
