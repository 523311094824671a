#pragma once

#include "core/base/Texts.h"

#include <QFrame>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QScrollArea>
#include <functional>

class QAbstractButton;
class QBoxLayout;
class QCheckBox;
class QComboBox;
class QGridLayout;
class QPushButton;
class QRadioButton;
class QToolButton;

// These functions and classes create the controls of every page. They define distances, widths and colours, so that all
// windows look alike. A control's text can be given here or set later with a FieldSet. Rows.h combines these controls
// into whole rows and connects the rows with their values.

constexpr int noSide = -1;

QLabel *label(const QString &name, const QString &text = {});
QLabel *caption(const QString &name, Text uiString);              // a label whose text ends with a colon
QLabel *mutedLabel(const QString &name, const QString &text = {}); // a label in a muted colour
QLabel *boldHeading(const QString &name, const QString &text = {}); // a bold heading for a column of boxes
// Returns a bold heading in the colour of cooling or heating.
QLabel *sideHeading(const QString &name, int side, const QString &text = {});
QLabel *numberLabel(const QString &name); // a bold label, as wide as a number box
// Returns a box that is wide enough for the number `longest`. `side` tints the box in the colour of cooling or heating.
QLineEdit *numberBox(const QString &name, int side = noSide, const char *longest = "00000.00");
QLineEdit *textBox(const QString &name);
QComboBox *listBox(const QString &name, const QStringList &entries = {});
QCheckBox *checkBox(const QString &name, const QString &text = {});
QRadioButton *optionButton(const QString &name, const QString &text = {});
QPushButton *button(const QString &name, const QString &text = {});
// Returns a button with a picture of the folder "icons". The icon "borehole" is the file borehole.svg.
QToolButton *iconButton(const QString &name, const QString &icon,
                        const QString &tip = {});
// Makes a double click count as one click, so that a double click on Remove removes only one item. Buttons with the
// icon "remove" always do this.
void ignoreSecondClick(QAbstractButton *button);

// Returns the width in pixels of a box or label for numbers as long as `longest`, in the font of the widget.
int numberWidth(const QWidget *widget, const char *longest = "00000.00");

QWidget *beside(QWidget *first, QWidget *second); // returns a widget that contains both, side by side
// Makes a box editable or read-only. The text of a read-only box can be copied, but Tab and Enter skip the box.
void setTypingAllowed(QLineEdit *box, bool allowed);
void keepPlaceWhileHidden(QWidget *widget); // keeps the widget's place free while the widget is hidden

// A group of rows with a title. A row has a caption, then one box or a pair of boxes for cooling and heating, then a
// unit.
class Section : public QGroupBox
{
    Q_OBJECT

public:
    explicit Section(const QString &name, const QString &title = {});

    void addHeads(QWidget *cooling, QWidget *heating, QWidget *caption = nullptr, QWidget *unit = nullptr);
    void row(QWidget *caption, QWidget *box, QWidget *unit = nullptr); // a text box or list fills the rest of the row
    void boxPair(QWidget *caption, QWidget *cooling, QWidget *heating, QWidget *unit = nullptr);
    void line(const QList<QWidget *> &widgets); // adds a row of widgets, side by side from the left edge
    // Adds a button beside the button that was added before. Begins a new row if other controls were added since.
    void addButton(QWidget *button);
    void addRightOf(QWidget *box, QWidget *widget); // adds a widget at the end of the row that contains the box
    void addChoices(QWidget *caption, const QList<QWidget *> &widgets); // adds a caption with widgets to its right
    void addAtEdges(QWidget *left, QWidget *right); // adds a row; the right widget fills the room beside the left one
    void wide(QWidget *widget, int stretch = 0);
    void gap(); // adds space before the next group of rows

    // Places the boxes of all rows that are added later at the right edge, for a narrow column. A single box is then in
    // the column of the heating boxes.
    void alignBoxesOfLaterRowsRight();

    // Makes Tab and Enter go from each cooling box to the heating box beside it. Otherwise they go down the column of
    // cooling boxes first.
    void setTabOrderAcross() { m_across = true; }

    int captionWidth() const;
    void setCaptionWidth(int width);

private:
    QGridLayout *m_grid;
    bool m_boxesAtRight = false, m_across = false;
    QBoxLayout *m_buttons = nullptr; // the row to which addButton adds
    int m_buttonsRow = -1;
    QWidget *m_boxesAbove[2]{}; // the boxes of the row above, from which Tab goes down to the next row
};

// A table of results. Each row has a caption and the values for cooling and heating, and a thin line below.
class ResultRows : public QWidget
{
    Q_OBJECT

public:
    explicit ResultRows(const QString &name = {});
    void addHeads(QLabel *cooling, QLabel *heating, QLabel *caption = nullptr);
    void addRow(QLabel *caption, QLabel *cooling, QLabel *heating = nullptr);
    void addRow(QLabel *caption, const QList<QLabel *> &values); // adds a row with any number of values
    void note(QLabel *words); // adds a text that spans all columns
    void gap();

private:
    QGridLayout *m_grid;
};

// A column of sections. All captions have the same width, so that the boxes of all sections are aligned.
class PageColumn : public QWidget
{
    Q_OBJECT

public:
    explicit PageColumn(int widest = QWIDGETSIZE_MAX);
    Section *section(const QString &name, const QString &title = {});
    void add(QWidget *widget, int stretch = 0);
    void alignCaptions(); // gives all captions the same width, and the column the room that this needs

protected:
    bool event(QEvent *event) override;

private:
    int m_maximumWidth; // in pixels; the column gets wider only if its widgets need more room
    QBoxLayout *m_column;
};

// Scrolls a column up and down if the window is too low for it. The area is always as wide as the column, so it never
// scrolls sideways. The column's right margin leaves room for the scroll bar.
class PanelArea : public QScrollArea
{
    Q_OBJECT

public:
    explicit PanelArea(PageColumn *column);
    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return {widget()->minimumSizeHint().width(), 0}; }

protected:
    bool event(QEvent *event) override;
};

// Fills a small window with its content and a row of commands below: some at the left, others at the right.
enum class InSmallWindow { ContentScrolls, ContentShrinks };
void fillWindow(QWidget *window, QWidget *content, const QList<QWidget *> &leftCommands,
                const QList<QWidget *> &rightCommands, InSmallWindow = InSmallWindow::ContentScrolls);

// The page of a tab, usually with two columns of the same width. The page scrolls if the window is too small for it. In
// a wide window the columns stay at the left.
class Page : public QScrollArea
{
    Q_OBJECT

public:
    explicit Page(const QString &name = {}, int columns = 2);
    PageColumn *left() const { return m_columns.first(); }
    PageColumn *right() const { return m_columns.last(); }
    QSize sizeHint() const override; // large enough to show the page without scrolling

private:
    QList<PageColumn *> m_columns;
};
