#pragma once

#include <QAbstractButton>
#include <QComboBox>
#include <QLineEdit>
#include <QTabWidget>
#include <QTest>
#include <stdexcept>

// Functions that use the controls of a window as a user does. Controls are found by their object names.

template <class Widget = QWidget> Widget &child(const QWidget &window, const QString &name)
{
    if (auto *found = window.findChild<Widget *>(name))
        return *found;
    throw std::logic_error("no such control: " + name.toStdString());
}

inline void click(const QWidget &window, const QString &name)
{
    child<QAbstractButton>(window, name).click();
}

// Opens the tab that contains the control.
inline void turnTo(const QWidget &window, const QString &name)
{
    for (auto *tabs : window.findChildren<QTabWidget *>()) {
        for (int tab = 0; tab < tabs->count(); ++tab) {
            if (tabs->widget(tab)->isAncestorOf(&child(window, name)))
                tabs->setCurrentIndex(tab);
        }
    }
}

// Lets the program run until the condition is true. Returns false if the condition is still false after a minute.
template <class Condition> bool waitFor(Condition condition)
{
    return QTest::qWaitFor(condition, 60000);
}

// Puts the focus into a box and replaces its text key by key.
inline void type(const QWidget &window, const QString &name, const QString &text)
{
    auto &box = child<QLineEdit>(window, name);
    box.activateWindow();
    QCoreApplication::processEvents();
    box.setFocus();
    box.selectAll();
    QTest::keyClick(&box, Qt::Key_Delete);
    QTest::keyClicks(&box, text);
}

// Replaces the text of a box key by key, and leaves the box with the Tab key.
inline void enter(const QWidget &window, const QString &name, const QString &text)
{
    type(window, name, text);
    QTest::keyClick(&child(window, name), Qt::Key_Tab);
}

inline void pickEntry(const QWidget &window, const QString &name, int row)
{
    auto &list = child<QComboBox>(window, name);
    if (row < 0 || row >= list.count())
        throw std::logic_error(name.toStdString() + " has no row " + std::to_string(row));
    list.setCurrentIndex(row);
    emit list.activated(row);
}

inline void pickEntry(const QWidget &window, const QString &name, const QString &entry)
{
    const int row = child<QComboBox>(window, name).findText(entry);
    if (row < 0)
        throw std::logic_error("no such entry: " + entry.toStdString());
    pickEntry(window, name, row);
}
