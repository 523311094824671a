/*
 * Exercises the element tree of the piping window: its menu, selection, copying, dragging,
 * renaming and scrolling. Most tests set a network, give commands and compare the resulting shape,
 * in which brackets hold the children of an element. How a command is given matters: choose may
 * click an element first, while item(...).trigger() acts on the state left by the last command.
 * After an addition or a deletion that state decides where the next element goes, and a click ends
 * it.
 */
#include "PipingFixture.h"

#include "core/piping/PumpLinks.h"

#include <QContextMenuEvent>
#include <QMenu>
#include <QMimeData>
#include <QScrollBar>

using Tree = PipingFixture;

TEST_F(Tree, TheMenuOffersWhatFitsTheElement)
{
    replaceNetwork("P(C R(C R(C))) P(C)");
    // With its pump, place 1 offers removal ("-x"), while the circuit at place 7 offers adding one
    // ("x-").
    choose(1, "mnuAddCirculationPump");
    // The letters stand for the commands of the menu: add a pipe pair, a reverse-return pair or a circuit; add
    // a module or a manifold; pipe and fitting manager; copy, paste, delete; add or remove a pump. An "x"
    // means that the command is enabled.
    const std::pair<int, const char *> offers[]{
        {rootLevel, "x-x xxx - --- --"}, {0, "--x --- x x-x x-"}, {1, "x-x --- x x-x -x"}, {2, "--x --- x x-x --"},
        {4, "-xx --- x x-x --"},         {6, "xxx xxx x x-x x-"}, {7, "x-x --- x x-x x-"},
    };
    auto &menu = child<QMenu>(*window, "mnuPipingPopup");
    for (const auto &[place, expected] : offers) {
        // The press and the request for the menu are separate events, sent in the order in which a
        // right click brings them.
        QTest::mousePress(tree().viewport(), Qt::RightButton, {}, pointOf(place));
        QContextMenuEvent asked(QContextMenuEvent::Mouse, pointOf(place), {});
        QCoreApplication::sendEvent(tree().viewport(), &asked);
        EXPECT_TRUE(menu.isVisible());
        QString offered;
        // Separators become spaces, so the text has the same groups as the table above.
        for (const QAction *action : menu.actions())
            offered += action->isSeparator() ? ' ' : action->isEnabled() ? 'x' : '-';
        EXPECT_EQ(offered, expected) << place;
        menu.close();
        QTest::mouseRelease(tree().viewport(), Qt::RightButton);
    }
}

TEST_F(Tree, ARightPressOnAnArrowSelectsItsRowAndFoldsNothing)
{
    replaceNetwork("P(P(C)) P(C)");
    pointAt(3);
    const auto clickArrow = [this](int place, Qt::MouseButton button) {
        // The arrow is drawn in the indentation, half a step left of the text.
        const QRect text = tree().visualRect(row(place));
        const QPoint arrow(text.left() - tree().indentation() / 2, text.center().y());
        QTest::mouseClick(tree().viewport(), button, {}, arrow);
    };
    clickArrow(1, Qt::RightButton);
    EXPECT_EQ(window->selectedKey(), keyAt(document(), 1));
    EXPECT_TRUE(tree().isExpanded(row(1)));
    // Delete works on the row that the right press selected, not on place 3 selected earlier.
    item("mnuDeleteNode").trigger();
    EXPECT_EQ(shape(), "P P(C)");
    // Place 1 is now the second pair, since the deleted branch took two places with it.
    clickArrow(1, Qt::LeftButton);
    EXPECT_FALSE(tree().isExpanded(row(1)));
}

TEST_F(Tree, EveryEditSelectsItsElementAndTintsCalculate)
{
    EXPECT_FALSE(tinted());
    EXPECT_FALSE(child(*window, "PIClearCommand").isEnabled());
    // Each row gives the place, the command, the shape afterwards and the place then selected. The
    // new pair in the fourth row gets place 3 although it's drawn before the reverse-return pair,
    // because new units are appended.
    const std::tuple<int, const char *, const char *, int> edits[]{
        {rootLevel, "mnuAddPipePair", "P", 0},
        {0, "mnuAddCircuit", "P(C)", 1},
        {0, "mnuAddReverseReturnPipePair", "P(C R)", 2},
        {1, "mnuAddPipePair", "P(C(P) R)", 3},
        {1, "mnuDeleteNode", "P(R)", rootLevel},
    };
    for (const auto &[place, command, expected, selected] : edits) {
        // Takes the tint away, so that each edit has to bring it back by itself.
        window->markCurrent();
        choose(place, command);
        EXPECT_EQ(shape(), expected);
        EXPECT_EQ(tree().selectionModel()->selectedRows().value(0), row(selected)) << command;
        EXPECT_EQ(window->keyInPropertyWindow(), keyAt(document(), selected)) << command;
        EXPECT_TRUE(tinted()) << command;
    }
    pointAt(1);
    // A click on empty space clears the selection, but the property window keeps the last element.
    pointAt(rootLevel);
    EXPECT_EQ(window->selectedKey(), "");
    EXPECT_EQ(window->keyInPropertyWindow(), keyAt(document(), 1));
}

TEST_F(Tree, ACopyIsPastedAgainAndAgainButNotEverywhere)
{
    replaceNetwork("P(C R(C)) C");
    choose(0, "mnuCopyNode");
    choose(rootLevel, "mnuPasteNode");
    // Place 4 is still the single circuit, as the pasted units were appended behind it. Deleting
    // something else must not end the copy.
    choose(4, "mnuDeleteNode");
    choose(rootLevel, "mnuPasteNode");
    EXPECT_EQ(shape(), "P(C R(C)) P(C R(C)) P(C R(C))");

    // The pasted branch would land inside its own original, so it's refused and the shape stays
    // the same.
    dialogs.message("Can't create circular relations.", QMessageBox::NoIcon);
    choose(0, "mnuPasteNode");
    choose(1, "mnuCopyNode");
    dialogs.message("*Can't copy circuits to Reverse Return elements\nwith one or more existing circuits.",
                    QMessageBox::NoIcon);
    choose(2, "mnuPasteNode");
    EXPECT_EQ(shape(), "P(C R(C)) P(C R(C)) P(C R(C))");
}

TEST_F(Tree, CopiesPastedInARowStandBesideEachOther)
{
    replaceNetwork("P C");
    choose(1, "mnuCopyNode");
    choose(0, "mnuPasteNode");
    // Triggered without a click in between, the second paste goes beside the first copy and not
    // into it.
    item("mnuPasteNode").trigger();
    EXPECT_EQ(shape(), "P(C C) C");
}

TEST_F(Tree, CircuitsAddedOneAfterAnotherStandBesideEachOther)
{
    replaceNetwork("P");
    choose(0, "mnuAddCircuit");
    item("mnuAddCircuit").trigger();
    // An empty target key means the root level. The dragged circuit stays the one last placed, so
    // the next circuit is added beside it, at the root level.
    emit tree().dropped(keyAt(document(), 2), {});
    item("mnuAddCircuit").trigger();
    EXPECT_EQ(shape(), "P(C) C C");

    auto &review = child<ReviewTable>(*window, "lsvReview");
    const auto clickSelectedRow = [this](Qt::MouseButton button) {
        QTest::mouseClick(tree().viewport(), button, {}, pointOf(1));
    };
    // Each of these counts as choosing the element, even where the selection doesn't change: Down
    // on the last row stays there. The next circuit is then added inside the chosen one.
    const std::function<void()> navigations[]{
        [&] { clickSelectedRow(Qt::LeftButton); }, [&] { clickSelectedRow(Qt::RightButton); },
        [&] { QTest::keyClick(&tree(), Qt::Key_Down); },
        [&] {
            // Shows the review table, which the last entry of the list relies on.
            toggleDisplay({"Circuit", "Review"});
            QTest::mouseClick(review.viewport(), Qt::LeftButton, {}, review.visualRect(review.currentIndex()).center());
        },
        [&] { QTest::keyClick(&review, Qt::Key_Down); }};
    for (const auto &navigate : navigations) {
        replaceNetwork("P");
        window->select(keyAt(document(), 0));
        item("mnuAddCircuit").trigger();
        navigate();
        item("mnuAddCircuit").trigger();
        EXPECT_EQ(shape(), "P(C(C))") << &navigate - navigations;
    }
}

TEST_F(Tree, WhatIsAddedAfterDeleteTakesThePlaceOfTheDeletedElement)
{
    replaceNetwork("P(C R(C C)) C");
    choose(5, "mnuCopyNode");
    choose(4, "mnuDeleteNode");
    // The commands are judged by the parent of the deleted circuit, a reverse-return element,
    // which takes another of its kind but no pipe pair.
    EXPECT_TRUE(item("mnuAddReverseReturnPipePair").isEnabled());
    EXPECT_FALSE(item("mnuAddPipePair").isEnabled());
    EXPECT_FALSE(item("mnuDeleteNode").isEnabled()); // a second Delete would remove the parent
    item("mnuAddCircuit").trigger();
    item("mnuAddCircuit").trigger();
    EXPECT_EQ(shape(), "P(C R(C C C)) C");

    choose(0, "mnuDeleteNode");
    item("mnuAddPipePair").trigger();
    // The place kept is the parent and not the position among its children: the new pair comes
    // behind the circuit.
    EXPECT_EQ(shape(), "C P");

    replaceNetwork("P(P(C) C) C");
    choose(4, "mnuCopyNode");
    choose(3, "mnuDeleteNode");
    item("mnuPasteNode").trigger();
    item("mnuPasteNode").trigger();
    item("mnuAddPipePair").trigger();
    EXPECT_EQ(shape(), "P(P(C) C C P) C");

    choose(1, "mnuDeleteNode");
    // A real click is needed here. After a deletion nothing is selected, which pointAt takes for
    // the root level, so it would skip the click and the circuit would go into the pair.
    QTest::mouseClick(tree().viewport(), Qt::LeftButton, {}, pointOf(rootLevel));
    item("mnuAddCircuit").trigger();
    EXPECT_EQ(shape(), "P(C C P) C C");
}

TEST_F(Tree, APasteNeverCopiesWhatTookTheKeyOfTheCopiedElement)
{
    replaceNetwork("P(P(C))");
    // Saves the network under this name now, because one of the cases below opens it.
    dialogs.file(folder.path("other.gfd"));
    ASSERT_TRUE(window->save());
    // The copied element is place 1. The copy ends when its child, the element itself or its
    // parent is deleted, and when the document is replaced or cleared.
    const std::function<void()> endsOfACopy[]{
        [this] { choose(2, "mnuDeleteNode"); },
        [this] { choose(1, "mnuDeleteNode"); },
        [this] { choose(0, "mnuDeleteNode"); },
        [this] { window->open(folder.path("other.gfd")); },
        [this] {
            dialogs.message("Delete All?", QMessageBox::Question, "Korvane", QMessageBox::Yes);
            click(*window, "PIClearCommand");
        }};
    for (const auto &end : endsOfACopy) {
        choose(1, "mnuCopyNode");
        end();
        EXPECT_EQ(window->keyInPropertyWindow(), "");
        // The new network uses the same keys again. A remembered key would now fit an element that
        // nobody copied, so Paste has to stay disabled.
        replaceNetwork("P(P(C))");
        pointAt(0);
        EXPECT_FALSE(item("mnuPasteNode").isEnabled()) << &end - endsOfACopy;
    }
}

TEST_F(Tree, ADropMovesTheBranchWithItsPumpsOrSaysWhyNot)
{
    replaceNetwork("P(P(C) R) P(C)");
    choose(2, "mnuAddCirculationPump");
    tree().collapse(row(4));
    const auto drop = [this](int place, int target) {
        // Emits the signal directly in place of a drag with the mouse.
        emit tree().dropped(keyAt(document(), place), keyAt(document(), target));
    };
    drop(1, rootLevel);
    EXPECT_EQ(shape(), "P(R) P(C) P(C)");
    // A moved unit keeps its place in the network: place 1 is still the same pair, now third at
    // the root level. So place 2 is still the circuit with the pump, and place 4 the folded pair.
    EXPECT_EQ(row(1).row(), 2);
    EXPECT_TRUE(pumpOf(document(), keyAt(document(), 2)));
    EXPECT_FALSE(tree().isExpanded(row(4)));

    dialogs.message("*Reverse return elements can't be placed at the root level.", QMessageBox::NoIcon);
    drop(3, rootLevel);
    drop(2, 4);
    EXPECT_EQ(shape(), "P(R) P(C C) P");
    // Dropping into a folded pair unfolds it, so the moved circuit is in sight.
    EXPECT_TRUE(tree().isExpanded(row(4)));

    QMimeData foreign;
    // The text is a valid key, but it comes as plain text and not as a drag of the tree, so it's
    // refused.
    foreign.setText(keyAt(document(), 1));
    QDragEnterEvent drag(pointOf(0), Qt::MoveAction, &foreign, Qt::LeftButton, {});
    QCoreApplication::sendEvent(tree().viewport(), &drag);
    EXPECT_FALSE(drag.isAccepted());
}

TEST_F(Tree, RenamingStartsFromThePlainName)
{
    replaceNetwork("C C");
    toggleDisplay({"Circuit", "Supply", "Length"});
    const auto typeBehindName = [this](int place, const char *typed) {
        pointAt(place);
        QTest::keyClick(&tree(), Qt::Key_F2);
        auto *editor = qobject_cast<QLineEdit *>(tree().focusWidget());
        // The typed text goes to the end of the editor. If that held the whole caption, with the
        // length behind the name, " east" would end up behind the length.
        QTest::keyClick(editor, Qt::Key_End);
        QTest::keyClicks(editor, typed);
        return editor;
    };
    QTest::keyClick(typeBehindName(0, " lost"), Qt::Key_Escape);
    EXPECT_FALSE(window->isModified());
    typeBehindName(1, " east");
    // The editor is still open. Changing the units must take the entry and also turn 300 ft into
    // 91.4 m.
    window->setUnits(Units::Metric);
    EXPECT_EQ(caption(0), "Circuit     | 91.4 m | ");
    EXPECT_EQ(caption(1), "Circuit east     | 91.4 m | ");
    EXPECT_TRUE(window->isModified());
}

TEST_F(Tree, AnEmptiedNameComesBack)
{
    replaceNetwork("C C");
    pointAt(1);
    // A name made only of spaces counts as empty too.
    for (const char *typed : {"", "  "}) {
        QTest::keyClick(&tree(), Qt::Key_F2);
        auto *editor = qobject_cast<QLineEdit *>(tree().focusWidget());
        editor->selectAll();
        QTest::keyClick(editor, Qt::Key_Delete);
        QTest::keyClicks(editor, typed);
        QTest::keyClick(editor, Qt::Key_Return);
        QCoreApplication::processEvents();
        EXPECT_EQ(caption(1), "Circuit");
    }
    EXPECT_FALSE(window->isModified());
}

TEST_F(Tree, TheEndOfALongHeaderCanBeReached)
{
    // Each outlet is nested in the reverse-return pair before it, so 200 of them make a tree so
    // deep that the last rows begin far to the right.
    addModule(document(), ghxModule, {.sectionOutletNumber = 200}, "Field", {});
    toggleDisplay({"Circuit", "Supply", "Return", "PipeSize", "Length", "FlowRate", "Velocity", "PressureDrop"});
    const int last = int(document().network.units.size()) - 1;
    // A row counts as reachable when its left edge isn't cut off and at least its first 150 pixels
    // fit into the view.
    const auto lastBeginsInSight = [&] {
        const QRect area = tree().visualRect(row(last));
        return tree().viewport()->rect().contains(area.topLeft() + QPoint(150, 0)) && area.left() >= 0;
    };
    tree().verticalScrollBar()->triggerAction(QScrollBar::SliderToMaximum);
    EXPECT_TRUE(lastBeginsInSight());
    // Below the last row is empty space, where a click selects the root level.
    EXPECT_FALSE(tree().indexAt({40, tree().viewport()->height() - 15}).isValid());

    tree().verticalScrollBar()->triggerAction(QScrollBar::SliderPageStepSub);
    // After paging up, the top row is less deeply nested, so the view must also have moved left to
    // show where it begins.
    EXPECT_GE(tree().visualRect(tree().indexAt({0, 0})).left(), 0);

    QTest::keyClick(&tree(), Qt::Key_Home);
    EXPECT_EQ(tree().horizontalScrollBar()->value(), 0);
    QTest::keyClick(&tree(), Qt::Key_End);
    EXPECT_TRUE(lastBeginsInSight());
    // The row must be at least as wide as its text needs; otherwise the end of the header would be
    // cut off however far one scrolls.
    EXPECT_GE(tree().visualRect(row(last)).width(), tree().sizeHintForIndex(row(last)).width());
}
