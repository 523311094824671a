#include "Form.h"

#include "Caption.h"
#include "Style.h"

#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "platform/NumberBox.h"

#include <QCheckBox>
#include <QComboBox>
#include <QEvent>
#include <QGridLayout>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QScrollBar>
#include <QToolButton>

// The columns of the grid in a Section.
enum { CaptionColumn, CoolingColumn, HeatingColumn, UnitColumn, RestColumn, Columns };

int numberWidth(const QWidget *widget, const char *longest)
{
    return widget->fontMetrics().horizontalAdvance(longest) + 14;
}

template <class Widget> static Widget *named(Widget *widget, const QString &name, const QString &text)
{
    widget->setObjectName(name);
    setCaption(widget, text);
    return widget;
}

QLabel *label(const QString &name, const QString &text)
{
    return named(new QLabel, name, text);
}

QLabel *caption(const QString &name, Text uiString)
{
    return label(name, withColon(uiString));
}

QLabel *mutedLabel(const QString &name, const QString &text)
{
    QLabel *made = label(name, text);
    colour(made, colours::muted);
    return made;
}

QLabel *boldHeading(const QString &name, const QString &text)
{
    QLabel *made = label(name, text);
    bold(made);
    made->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    return made;
}

QLabel *sideHeading(const QString &name, int side, const QString &text)
{
    QLabel *made = boldHeading(name, text);
    colour(made, colours::side[side]);
    return made;
}

QLabel *numberLabel(const QString &name)
{
    QLabel *made = label(name);
    made->setFixedWidth(numberWidth(made));
    bold(made);
    made->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    made->setContentsMargins(0, 0, 8, 0);
    return made;
}

QLineEdit *numberBox(const QString &name, int side, const char *longest)
{
    auto *box = new NumberBox(name);
    box->setFixedWidth(numberWidth(box, longest));
    if (side != noSide)
        box->setProperty("side", side);
    return box;
}

QLineEdit *textBox(const QString &name)
{
    auto *box = new QLineEdit;
    box->setObjectName(name);
    box->setMinimumWidth(numberWidth(box));
    return box;
}

QComboBox *listBox(const QString &name, const QStringList &entries)
{
    auto *box = new QComboBox;
    box->setObjectName(name);
    box->addItems(entries);
    box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    box->setFocusPolicy(Qt::StrongFocus); // otherwise turning the mouse wheel would give the list the focus
    if (entries.isEmpty()) // a list with entries is as wide as its longest entry
        box->setMinimumWidth(numberWidth(box));
    return box;
}

QCheckBox *checkBox(const QString &name, const QString &text)
{
    return named(new QCheckBox, name, text);
}

namespace {

// An option button that reacts only to clicks on its circle and its text. A click on the empty space beside the text
// changes neither the choice nor the focus.
class Option : public QRadioButton
{
protected:
    void resizeEvent(QResizeEvent *) override { setMask(QRect(0, 0, sizeHint().width(), height())); }
};

class SecondClicks : public QObject
{
public:
    using QObject::QObject;
    bool eventFilter(QObject *, QEvent *event) override { return event->type() == QEvent::MouseButtonDblClick; }
};

}

QRadioButton *optionButton(const QString &name, const QString &text)
{
    return named(new Option, name, text);
}

void ignoreSecondClick(QAbstractButton *button)
{
    button->installEventFilter(new SecondClicks(button));
}

QPushButton *button(const QString &name, const QString &text)
{
    auto *made = named(new QPushButton, name, text);
    made->setAutoDefault(false);
    return made;
}

QToolButton *iconButton(const QString &name, const QString &icon, const QString &tip)
{
    auto *made = new QToolButton;
    made->setObjectName(name);
    made->setIcon(QIcon(":/icons/" + icon + ".svg"));
    made->setIconSize({20, 20});
    if (icon == "remove")
        ignoreSecondClick(made);
    made->setToolTip(tip);
    made->setAccessibleName(tip);
    return made;
}

QWidget *beside(QWidget *first, QWidget *second)
{
    auto *place = new QWidget;
    auto *row = new QHBoxLayout(place);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    row->addWidget(first);
    row->addWidget(second);
    return place;
}

void setTypingAllowed(QLineEdit *box, bool allowed)
{
    box->setReadOnly(!allowed);
    box->setFocusPolicy(allowed ? Qt::StrongFocus : Qt::ClickFocus);
}

void keepPlaceWhileHidden(QWidget *widget)
{
    QSizePolicy policy = widget->sizePolicy();
    policy.setRetainSizeWhenHidden(true);
    widget->setSizePolicy(policy);
}

Section::Section(const QString &name, const QString &title) : m_grid(new QGridLayout(this))
{
    named(this, name, title);
    m_grid->setContentsMargins(0, 4, 0, 0);
    m_grid->setHorizontalSpacing(8);
    m_grid->setVerticalSpacing(6);
    m_grid->setColumnStretch(RestColumn, 1);
}

static void addToGrid(QGridLayout *grid, int row, int column, QWidget *widget, int span = 1,
                      Qt::Alignment alignment = Qt::AlignLeft | Qt::AlignVCenter)
{
    if (widget)
        grid->addWidget(widget, row, column, 1, span, alignment);
}

void Section::addHeads(QWidget *cooling, QWidget *heating, QWidget *caption, QWidget *unit)
{
    const int row = m_grid->rowCount();
    m_boxesAbove[0] = m_boxesAbove[1] = nullptr; // Tab doesn't go on from the boxes above the headings
    addToGrid(m_grid, row, CaptionColumn, caption);
    addToGrid(m_grid, row, CoolingColumn, cooling, 1, Qt::AlignRight | Qt::AlignVCenter);
    addToGrid(m_grid, row, HeatingColumn, heating, 1, Qt::AlignRight | Qt::AlignVCenter);
    addToGrid(m_grid, row, UnitColumn, unit);
}

void Section::alignBoxesOfLaterRowsRight()
{
    m_boxesAtRight = true;
    m_grid->setColumnStretch(RestColumn, 0);
    m_grid->setColumnStretch(CaptionColumn, 1);
    // Without units, the boxes are as far from the edge as beside this one.
    m_grid->setColumnMinimumWidth(UnitColumn, fontMetrics().horizontalAdvance("years"));
}

// Adds a row with a single box. The box takes the place of a cooling box, or of a heating box if boxes are at the right
// edge. Its unit follows in the next column. Without a unit, a text box or a list fills the rest of the row.
void Section::row(QWidget *caption, QWidget *box, QWidget *unit)
{
    const int row = m_grid->rowCount();
    if (m_boxesAtRight) {
        addToGrid(m_grid, row, CaptionColumn, caption, 2);
        addToGrid(m_grid, row, HeatingColumn, box, 1, Qt::AlignRight | Qt::AlignVCenter);
        addToGrid(m_grid, row, UnitColumn, unit); // does nothing without a unit
        return;
    }
    addToGrid(m_grid, row, CaptionColumn, caption);
    if (unit) {
        addToGrid(m_grid, row, CoolingColumn, box);
        addToGrid(m_grid, row, HeatingColumn, unit, Columns - HeatingColumn);
        return;
    }
    const bool keepsWidth = box->minimumWidth() == box->maximumWidth() || qobject_cast<QLabel *>(box)
        || qobject_cast<QAbstractButton *>(box);
    const Qt::Alignment fillsRow;
    addToGrid(m_grid, row, CoolingColumn, box, Columns - CoolingColumn,
              keepsWidth ? Qt::AlignLeft | Qt::AlignVCenter : fillsRow);
}

void Section::boxPair(QWidget *caption, QWidget *cooling, QWidget *heating, QWidget *unit)
{
    const int row = m_grid->rowCount();
    addToGrid(m_grid, row, CaptionColumn, caption);
    addToGrid(m_grid, row, CoolingColumn, cooling);
    addToGrid(m_grid, row, HeatingColumn, heating);
    addToGrid(m_grid, row, UnitColumn, unit, 2);
    // Without a call of setTabOrder(), Tab goes from the cooling box to the heating box beside it.
    if (m_across)
        return;
    // Otherwise Tab goes down the column of cooling boxes first and then down the column of heating boxes.
    QWidget *boxes[]{cooling, heating};
    for (int side : {0, 1}) {
        if (m_boxesAbove[side])
            setTabOrder(m_boxesAbove[side], boxes[side]);
        m_boxesAbove[side] = boxes[side];
    }
}

static QHBoxLayout *sideBySide(const QList<QWidget *> &widgets)
{
    auto *box = new QHBoxLayout;
    box->setSpacing(8);
    for (QWidget *widget : widgets)
        box->addWidget(widget);
    box->addStretch();
    return box;
}

void Section::line(const QList<QWidget *> &widgets)
{
    m_grid->addLayout(sideBySide(widgets), m_grid->rowCount(), 0, 1, Columns);
}

void Section::addButton(QWidget *button)
{
    if (m_buttonsRow == m_grid->rowCount() - 1) {
        m_buttons->insertWidget(m_buttons->count() - 1, button); // before the free space at the end of the row
    } else {
        m_buttonsRow = m_grid->rowCount();
        m_buttons = sideBySide({button});
        m_grid->addLayout(m_buttons, m_buttonsRow, 0, 1, Columns);
    }
}

void Section::addRightOf(QWidget *box, QWidget *widget)
{
    // If beside() has put the box into another widget, the section's grid contains that widget instead of the box.
    while (box->parentWidget() != this)
        box = box->parentWidget();
    int row, column, rows, span;
    m_grid->getItemPosition(m_grid->indexOf(box), &row, &column, &rows, &span);
    if (span > 1) { // the box fills the row, so it makes room
        m_grid->removeWidget(box);
        addToGrid(m_grid, row, column, box);
    }
    if (const QLayoutItem *unit = m_grid->itemAtPosition(row, column + 1))
        widget = beside(unit->widget(), widget);
    addToGrid(m_grid, row, column + 1, widget, Columns - column - 1);
}

void Section::addChoices(QWidget *caption, const QList<QWidget *> &widgets)
{
    const int row = m_grid->rowCount();
    addToGrid(m_grid, row, CaptionColumn, caption);
    m_grid->addLayout(sideBySide(widgets), row, CoolingColumn, 1, Columns - CoolingColumn);
}

void Section::addAtEdges(QWidget *left, QWidget *right)
{
    auto *box = new QHBoxLayout;
    box->setSpacing(8);
    box->addWidget(left);
    box->addWidget(right, 1);
    m_grid->addLayout(box, m_grid->rowCount(), 0, 1, Columns);
}

void Section::wide(QWidget *widget, int stretch)
{
    const int row = m_grid->rowCount();
    m_grid->addWidget(widget, row, 0, 1, Columns);
    m_grid->setRowStretch(row, stretch);
}

void Section::gap()
{
    m_grid->setRowMinimumHeight(m_grid->rowCount(), 8);
}

int Section::captionWidth() const
{
    int width = 0;
    for (int row = 0; row < m_grid->rowCount(); ++row) {
        const QLayoutItem *item = m_grid->itemAtPosition(row, CaptionColumn);
        // A widget that spans several columns isn't a caption.
        const bool alone = item != m_grid->itemAtPosition(row, CoolingColumn);
        if (item && alone && item->widget() && !item->widget()->isHidden())
            width = std::max(width, item->sizeHint().width());
    }
    return width;
}

void Section::setCaptionWidth(int width)
{
    // A new width sends another layout request to the column, which calls this again.
    if (m_grid->columnMinimumWidth(CaptionColumn) != width)
        m_grid->setColumnMinimumWidth(CaptionColumn, width);
}

ResultRows::ResultRows(const QString &name) : m_grid(new QGridLayout(this))
{
    setObjectName(name);
    m_grid->setContentsMargins(0, 0, 0, 0);
    m_grid->setSpacing(0);
    m_grid->setColumnStretch(0, 1);
}

// The style sheet draws a thin line below each cell with the property "row".
static void addResultCell(QGridLayout *grid, int row, int column, QLabel *cell)
{
    if (!cell)
        cell = new QLabel;
    cell->setProperty("row", true);
    cell->setIndent(0);
    if (column > 0) {
        const bool isHeading = cell->font().bold();
        if (!isHeading)
            cell->setContentsMargins(12, 0, 0, 0); // so that two long values don't look like one
        cell->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        grid->setColumnMinimumWidth(column, numberWidth(cell));
    }
    grid->addWidget(cell, row, column);
}

void ResultRows::addHeads(QLabel *cooling, QLabel *heating, QLabel *caption)
{
    addRow(caption, {cooling, heating});
}

void ResultRows::addRow(QLabel *caption, const QList<QLabel *> &values)
{
    const int row = m_grid->rowCount();
    addResultCell(m_grid, row, 0, caption);
    for (int column = 0; column < values.size(); ++column)
        addResultCell(m_grid, row, column + 1, values[column]);
}

void ResultRows::addRow(QLabel *caption, QLabel *cooling, QLabel *heating)
{
    addRow(caption, {cooling, heating});
}

void ResultRows::note(QLabel *words)
{
    words->setProperty("row", true);
    words->setIndent(0);
    words->setWordWrap(true);
    m_grid->addWidget(words, m_grid->rowCount(), 0, 1, -1);
}

void ResultRows::gap()
{
    m_grid->setRowMinimumHeight(m_grid->rowCount(), 8);
}

PageColumn::PageColumn(int widest) : m_maximumWidth(widest), m_column(new QVBoxLayout(this))
{
    m_column->setContentsMargins(0, 0, 0, 0);
    m_column->setSpacing(14);
    m_column->addStretch(); // fills the room below the last widget
}

Section *PageColumn::section(const QString &name, const QString &title)
{
    auto *made = new Section(name, title);
    add(made);
    return made;
}

void PageColumn::add(QWidget *widget, int stretch)
{
    m_column->insertWidget(m_column->count() - 1, widget, stretch);
}

void PageColumn::alignCaptions()
{
    const auto sections = findChildren<Section *>(Qt::FindDirectChildrenOnly);
    int width = 0;
    for (const Section *section : sections)
        width = std::max(width, section->captionWidth());
    for (Section *section : sections)
        section->setCaptionWidth(width);
    setMaximumWidth(std::max(m_maximumWidth, m_column->minimumSize().width()));
}

bool PageColumn::event(QEvent *event)
{
    if (event->type() == QEvent::LayoutRequest || event->type() == QEvent::Show)
        alignCaptions();
    return QWidget::event(event);
}

PanelArea::PanelArea(PageColumn *column)
{
    setFrameShape(NoFrame);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidget(column);
}

QSize PanelArea::sizeHint() const
{
    for (const Section *section : widget()->findChildren<Section *>())
        section->layout()->activate(); // measures the texts that were set since the last layout
    return widget()->sizeHint();
}

bool PanelArea::event(QEvent *event)
{
    if (event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::event(event);
}

void fillWindow(QWidget *window, QWidget *content, const QList<QWidget *> &leftCommands,
                const QList<QWidget *> &rightCommands, InSmallWindow whenSmall)
{
    constexpr int margin = 16;
    auto *commands = new QHBoxLayout;
    commands->setSpacing(8);
    for (QWidget *command : leftCommands)
        commands->addWidget(command);
    commands->addStretch();
    for (QWidget *command : rightCommands)
        commands->addWidget(command);
    auto *column = new QVBoxLayout(window);
    column->setSpacing(14);
    if (whenSmall == InSmallWindow::ContentShrinks) {
        column->setContentsMargins(margin, margin, margin, margin);
        column->addWidget(content, 1);
    } else {
        // The scroll bar is at the edge of the window. So the content and the commands have side margins of their own.
        auto *scrolled = new PageColumn;
        scrolled->layout()->setContentsMargins(margin, margin, margin, 0);
        scrolled->add(content);
        column->setContentsMargins(0, 0, 0, margin);
        column->addWidget(new PanelArea(scrolled), 1);
        commands->setContentsMargins(margin, 0, margin, 0);
    }
    column->addLayout(commands);
}

Page::Page(const QString &name, int columns)
{
    setObjectName(name);
    setFrameShape(QFrame::NoFrame);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    auto *content = new QWidget;
    auto *outer = new QHBoxLayout(content);
    outer->setContentsMargins(16, 16, 16, 16);
    outer->setSpacing(28);
    // In a wide window, all columns together are at most 130 characters wide, and the rest of the window stays empty.
    const int greatestColumnWidth = fontMetrics().averageCharWidth() * 130 / columns;
    constexpr int columnStretch = 100, restStretch = 1; // the rest gets hardly any room before the columns are full
    for (int i = 0; i < columns; ++i) {
        m_columns.append(new PageColumn(greatestColumnWidth));
        outer->addWidget(m_columns.last(), columnStretch);
    }
    outer->addStretch(restStretch);
    setWidget(content);
    content->setAutoFillBackground(false);
    viewport()->setAutoFillBackground(false);
}

QSize Page::sizeHint() const
{
    // The width depends on the captions, which are normally aligned when the page is first shown.
    for (PageColumn *column : m_columns)
        column->alignCaptions();
    return widget()->sizeHint() + QSize(verticalScrollBar()->sizeHint().width(), 0);
}
