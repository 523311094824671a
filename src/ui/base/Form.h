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

// The building blocks of every page. They give the distances, widths and colours, so that windows built by different
// hands look like one program. Texts are the last argument, or come later by FieldSet::show. Rows.h
// makes whole rows of them and binds these to their values.

constexpr int noSide = -1;

QLabel *label(const QString &name, const QString &text = {});
QLabel *caption(const QString &name, Text uiString);              // a text with a colon behind it
QLabel *unitLabel(const QString &name, const QString &text = {}); // in the muted colour
QLabel *boldHead(const QString &name, const QString &text = {}); // bold, over a column of boxes
QLabel *sideHead(const QString &name, int side, const QString &text = {}); // bold, in the side's colour
QLabel *numberLabel(const QString &name); // as wide as a number box, bold
QLineEdit *numberBox(const QString &name, int side = noSide, const char *longest = "00000.00"); // side 0 or 1 tints it
QLineEdit *textBox(const QString &name);
QComboBox *listBox(const QString &name, const QStringList &entries = {});
QCheckBox *checkBox(const QString &name, const QString &text = {});
QRadioButton *optionButton(const QString &name, const QString &text = {});
QPushButton *button(const QString &name, const QString &text = {});
QToolButton *iconButton(const QString &name, const QString &icon,
                        const QString &tip = {}); // icon: "borehole" is :/icons/borehole.svg
void ignoreSecondClick(QAbstractButton *button); // a double click on "Remove" removes one; icons do it by themselves

int numberWidth(const QWidget *widget, const char *longest = "00000.00"); // of a box or label in the widget's font

QWidget *beside(QWidget *first, QWidget *second); // two controls in one place of a row
void takeTyping(QLineEdit *box, bool takes); // else its text can be copied, but Tab and Enter pass it
void keepRoom(QWidget *widget); // the layout leaves its place free while it is hidden

// A titled group of rows: caption, box or cooling and heating box, unit.
class Section : public QGroupBox
{
    Q_OBJECT

public:
    explicit Section(const QString &name, const QString &title = {});

    void heads(QWidget *cooling, QWidget *heating, QWidget *caption = nullptr, QWidget *unit = nullptr);
    void row(QWidget *caption, QWidget *box, QWidget *unit = nullptr); // texts and lists run to the column's edge
    void twin(QWidget *caption, QWidget *cooling, QWidget *heating, QWidget *unit = nullptr);
    void line(const QList<QWidget *> &widgets); // side by side from the left, 8 px apart
    void addButton(QWidget *button);            // behind the button of the last row, or in a new line
    void behind(QWidget *box, QWidget *widget); // at the end of that box's row
    void choices(QWidget *caption, const QList<QWidget *> &widgets); // side by side behind the caption
    void ends(QWidget *left, QWidget *right); // at both edges of the column
    void wide(QWidget *widget, int stretch = 0);
    void gap(); // between groups of rows

    // For a narrow column of commands: boxes stand at the right, a single one below the heating boxes.
    void standRight();

    // Tab and Enter go from a cooling box across to the heating one, not down to the next cooling.
    void goAcross() { m_across = true; }

    int captionWidth() const;
    void setCaptionWidth(int width);

private:
    QGridLayout *m_grid;
    bool m_right = false, m_across = false;
    QBoxLayout *m_buttons = nullptr; // the last line of buttons
    int m_buttonsRow = -1;
    QWidget *m_above[2]{}; // the last boxes of the grid under way
};

// Result rows: caption, cooling, heating, each on a hairline, values at the right.
class ResultRows : public QWidget
{
    Q_OBJECT

public:
    explicit ResultRows(const QString &name = {});
    void heads(QLabel *cooling, QLabel *heating, QLabel *caption = nullptr);
    void row(QLabel *caption, QLabel *cooling, QLabel *heating = nullptr);
    void cells(QLabel *caption, const QList<QLabel *> &values); // any number of columns
    void note(QLabel *words); // over all columns
    void gap();

private:
    QGridLayout *m_grid;
};

// Sections one below the other with one caption width.
class PageColumn : public QWidget
{
    Q_OBJECT

public:
    explicit PageColumn(int widest = QWIDGETSIZE_MAX);
    Section *section(const QString &name, const QString &title = {});
    void add(QWidget *widget, int stretch = 0);
    void align(); // gives the sections one caption width

protected:
    bool event(QEvent *event) override;

private:
    int m_widest; // unless its widgets need more
    QBoxLayout *m_column;
};

// A column that scrolls up and down when the window is lower. It is always as wide as the column, whose margin at the
// right has room for the scroll bar.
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

// Fills a small window: its content, which grows with it or scrolls, below it commands at the left and at the right.
void fillWindow(QWidget *window, QWidget *content, const QList<QWidget *> &left, const QList<QWidget *> &right,
                bool grows = false);

// A tab's page: two equal columns that scroll when the window is smaller and stay left when it is wider.
class Page : public QScrollArea
{
    Q_OBJECT

public:
    explicit Page(const QString &name = {}, int columns = 2);
    PageColumn *left() const { return m_columns.first(); }
    PageColumn *right() const { return m_columns.last(); }
    QSize sizeHint() const override; // shows everything

private:
    QList<PageColumn *> m_columns;
};
