/*
 * Gives each test a piping window and the helpers to work it with mouse and commands and to read
 * back what it shows. A place is an index into the network's units and is turned into a key at
 * each use. It follows reading order in a network set by replaceNetwork, but elements added later
 * come last, and a deletion shifts the places behind it.
 */
#pragma once

#include "core/base/LineFile.h"
#include "core/piping/Networks.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/ReviewTable.h"
#include "ui/piping/PipingTree.h"
#include "ui/piping/frmPiping.h"

#include <QPointer>
#include <QTabWidget>
#include <gtest/gtest.h>

// Opens the piping window with a program folder of its own. Elements are given by their places
// in the network, as in Networks.h.
class PipingFixture : public testing::Test
{
protected:
    static constexpr int rootLevel = PipingNetwork::none;
    // The values are used as tab indexes by turnTo, so the order must match that of the tabs.
    enum Tab { layoutTab, fluidTab, automationTab, pumpsTab };

    PipingFixture() { openWindow(); }

    void openWindow()
    {
        window = new frmPiping(shell);
        window->resize(window->sizeHint());
        shell.show(window);
    }
    void replaceNetwork(const QString &shape)
    {
        document().network = networkOf(shape).network;
        // The document was changed directly, so the window has to be told to show the new network.
        window->refresh();
    }

    PipingDocument &document() const { return window->document(); }
    PipingTree &tree() const { return child<PipingTree>(*window, "TreeView1"); }
    QModelIndex row(int place) const { return tree().indexOf(keyAt(document(), place)); }
    QString caption(int place) const { return row(place).data().toString(); }
    QString shape() const { return shapeOf(document().network); }
    QString text(const QString &control) const { return child(*window, control).property("text").toString(); }
    bool tinted() const { return child(*window, "cmdCalculate").property("stale") == "piping"; }
    QAction &item(const QString &name) const { return child<QAction>(*window, name); }

    QPoint pointOf(int place) const
    {
        // Scrolling comes first because visualRect gives viewport coordinates. The root level has
        // no row; its point is 2 pixels above the lower edge, which must be empty space.
        tree().scrollTo(row(place));
        const QRect area = tree().visualRect(row(place));
        return place == rootLevel ? QPoint(40, tree().viewport()->height() - 2)
                                  : QPoint(area.left() + 40, area.center().y());
    }
    void pointAt(int place) const
    {
        if (window->selectedKey() != keyAt(document(), place)) // a click on the selected element would rename it
            QTest::mouseClick(tree().viewport(), Qt::LeftButton, {}, pointOf(place));
    }
    void choose(int place, const QString &command) const
    {
        pointAt(place);
        item(command).trigger();
    }
    void toggleDisplay(const QStringList &items) const
    {
        for (const QString &name : items)
            item("mnuDisplay" + name).trigger();
    }
    void pick(const QString &list, int row) const { pickEntry(*window, list, row); }
    void turnTo(Tab tab) const { window->tabs().setCurrentIndex(tab); }
    void calculate() const
    {
        click(*window, "cmdCalculate");
        // A failed ASSERT leaves only this helper; the calling test goes on.
        ASSERT_TRUE(waitFor([this] { return !window->isRunning(); }));
    }
    QStringList exported(const QString &button)
    {
        // The counter gives each export a file of its own, so an earlier one is never read again.
        const QString path = folder.path(QString("Piping/%1.csv").arg(++m_exports));
        dialogs.file(path);
        click(*window, button);
        return readLines(path);
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    // A QPointer turns null when the window is deleted.
    QPointer<frmPiping> window;

private:
    int m_exports = 0;
};
