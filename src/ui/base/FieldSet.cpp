#include "FieldSet.h"

#include "Caption.h"

#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"
#include "platform/Dialogs.h"

#include <QAbstractSlider>
#include <QApplication>
#include <QButtonGroup>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QDateEdit>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QRegularExpression>
#include <QSignalBlocker>
#include <limits>

struct FieldSet::Field {
    QList<QWidget *> controls;
    Access access;
    std::optional<FieldRule> rule;
    FieldEvents events;
    QButtonGroup *options = nullptr;
    bool pending = false; // typed into, not left yet
    Value former;         // before that
    bool empty = false;   // there is no value: the controls are disabled for that
};

FieldSet::FieldSet(QWidget *window) : QObject(window), m_window(window) {}
FieldSet::~FieldSet() = default;

int FieldSet::whole(double value)
{
    constexpr double limit = std::numeric_limits<int>::max();
    return toInt32(std::clamp(value, -limit, limit));
}

void FieldSet::add(const QStringList &names, Access access, const FieldRule *rule, FieldEvents events)
{
    m_fields.push_back(std::make_unique<Field>());
    Field &field = *m_fields.back();
    field.access = std::move(access);
    field.events = std::move(events);
    if (rule)
        field.rule = *rule;
    for (const QString &name : names) {
        QWidget *control = findControl(m_window, name);
        connectControl(field, control, int(field.controls.size()));
        field.controls.append(control);
    }
}

void FieldSet::connectControl(Field &field, QWidget *control, int place)
{
    Field *const shared = &field;
    const auto pick = [this, shared](const Value &value) { attempt([&] { picked(*shared, value); }); };
    if (auto *box = qobject_cast<QLineEdit *>(control)) {
        m_boxes[box] = shared;
        box->installEventFilter(this);
        connect(box, &QLineEdit::textEdited, this, [=, this] { attempt([&] { typedInto(*shared, box); }); });
    } else if (auto *list = qobject_cast<QComboBox *>(control)) {
        list->installEventFilter(this);
        connect(list, &QComboBox::activated, this, [pick](int row) { pick(double(row)); });
    } else if (auto *tick = qobject_cast<QCheckBox *>(control)) {
        connect(tick, &QCheckBox::clicked, this, [pick](bool on) { pick(double(on)); });
    } else if (auto *option = qobject_cast<QRadioButton *>(control)) {
        if (!field.options)
            field.options = new QButtonGroup(this);
        field.options->addButton(option, place);
        connect(option, &QRadioButton::clicked, this, [=] { pick(double(place)); });
    } else if (auto *slider = qobject_cast<QAbstractSlider *>(control)) {
        slider->installEventFilter(this);
        slider->setTracking(false); // one move of the mouse is one change
        connect(slider, &QAbstractSlider::valueChanged, this, [pick](int value) { pick(double(value)); });
    } else if (auto *text = qobject_cast<QPlainTextEdit *>(control)) {
        text->setTabChangesFocus(true);
        connect(text, &QPlainTextEdit::textChanged, this, [=] { pick(text->toPlainText().replace('\n', "\r\n")); });
    } else if (auto *date = qobject_cast<QDateEdit *>(control)) {
        date->installEventFilter(this);
        connect(date, &QDateEdit::userDateChanged, this, [pick](QDate day) { pick(day); });
    } else {
        qFatal("FieldSet: no field can use %s", qPrintable(control->objectName()));
    }
}

QList<QWidget *> FieldSet::controls(const QStringList &names) const
{
    QList<QWidget *> found;
    for (const QString &name : names)
        found.append(findControl(m_window, name));
    return found;
}

void FieldSet::output(const QStringList &names, std::function<QString()> text)
{
    m_outputs.emplace_back(controls(names), std::move(text));
    for (QWidget *control : m_outputs.back().first) {
        if (auto *box = qobject_cast<QLineEdit *>(control)) {
            box->setReadOnly(true);
            box->setFocusPolicy(Qt::ClickFocus); // its text can be copied, but the Tab key passes it
        }
    }
}

void FieldSet::entries(const QString &list, std::function<QStringList()> texts)
{
    m_entries.emplace_back(qobject_cast<QComboBox *>(findControl(m_window, list)), std::move(texts));
}

void FieldSet::onShow(std::function<void()> work)
{
    m_work.push_back(std::move(work));
}

void FieldSet::visible(const QStringList &names, std::function<bool()> condition)
{
    m_visible.emplace_back(controls(names), std::move(condition));
}

void FieldSet::enabled(const QStringList &names, std::function<bool()> condition)
{
    m_enabled.emplace_back(controls(names), std::move(condition));
}

void FieldSet::unit(const QStringList &labels, const Quantity &quantity)
{
    output(labels, [this, quantity] { return quantity.unit(m_units); });
}

void FieldSet::enterCycle(const QStringList &names)
{
    for (qsizetype i = 0; i < names.size(); ++i)
        m_next[findControl(m_window, names[i])] = findControl(m_window, names[(i + 1) % names.size()]);
}

void FieldSet::column(const QStringList &names)
{
    enterCycle(names);
    for (qsizetype i = 0; i < names.size(); ++i)
        m_below[findControl(m_window, names[i])] =
            i + 1 < names.size() ? static_cast<QLineEdit *>(findControl(m_window, names[i + 1])) : nullptr;
}

void FieldSet::enterTo(const QString &next, const QStringList &names)
{
    for (const QString &name : names)
        m_next[findControl(m_window, name)] = findControl(m_window, next);
}

void FieldSet::setRule(const QString &control, const FieldRule &rule)
{
    m_boxes.value(findControl(m_window, control))->rule = rule;
}

static void choose(QButtonGroup &options, int place) // -1 for none
{
    options.setExclusive(false); // an exclusive group refuses to show no choice
    for (QAbstractButton *option : options.buttons())
        option->setChecked(options.id(option) == place);
    options.setExclusive(true);
}

static void showRow(QComboBox *list, int row)
{
    QLineEdit *text = list->lineEdit();
    if (!text) {
        list->setCurrentIndex(row);
    } else if (row != list->currentIndex()) { // the text is a field of its own, perhaps being typed
        const QString typed = text->text();
        const int cursor = text->cursorPosition();
        list->setCurrentIndex(row);
        text->setText(typed);
        text->setCursorPosition(cursor);
    }
}

void FieldSet::write(Field &field)
{
    const Value value = field.access.read();
    const bool empty = std::holds_alternative<std::monostate>(value);
    const double number = std::holds_alternative<double>(value) ? std::get<double>(value) : 0;
    if (field.options)
        choose(*field.options, empty ? -1 : int(number));
    for (QWidget *control : field.controls) {
        if (empty != field.empty)
            control->setEnabled(!empty);
        const QSignalBlocker blocked(control);
        if (auto *box = qobject_cast<QLineEdit *>(control)) {
            QString text;
            if (std::holds_alternative<QString>(value))
                text = std::get<QString>(value);
            else if (!empty)
                text = field.rule->text(number, m_units);
            if (box->text() != text)
                box->setText(text);
        } else if (auto *list = qobject_cast<QComboBox *>(control)) {
            showRow(list, empty || number >= list->count() ? -1 : int(number));
            list->update();
        } else if (auto *tick = qobject_cast<QCheckBox *>(control)) {
            tick->setChecked(number != 0);
            tick->update();
        } else if (auto *slider = qobject_cast<QAbstractSlider *>(control)) {
            slider->setValue(int(number));
            slider->update();
        } else if (auto *text = qobject_cast<QPlainTextEdit *>(control)) {
            const QString lines = empty ? QString() : std::get<QString>(value);
            if (text->toPlainText() != QString(lines).remove('\r'))
                text->setPlainText(lines);
        } else if (auto *date = qobject_cast<QDateEdit *>(control)) {
            if (!empty)
                date->setDate(std::get<QDate>(value));
        }
    }
    field.empty = empty;
}

void FieldSet::show(Units units)
{
    m_units = units;
    for (const auto &[list, texts] : m_entries) {
        const QStringList now = texts();
        if (list->count() == now.size() && list->property("entries").toStringList() == now)
            continue;
        const QSignalBlocker blocked(list);
        list->clear();
        list->addItems(now);
        list->setProperty("entries", now);
    }
    for (const auto &field : m_fields) {
        if (!field->pending)
            write(*field);
    }
    for (const auto &[controls, text] : m_outputs) {
        QString now;
        try {
            now = text();
        } catch (const RuntimeError &) {
            // Impossible for what is being typed, such as the first digit of a depth: nothing to show.
        }
        for (QWidget *control : controls)
            setCaption(control, now);
    }
    for (const auto &work : m_work)
        work();
    for (const auto &[controls, condition] : m_visible) {
        const bool on = condition();
        for (QWidget *control : controls)
            control->setVisible(on);
    }
    for (const auto &[controls, condition] : m_enabled) {
        const bool on = condition();
        for (QWidget *control : controls)
            control->setEnabled(on);
    }
}

void FieldSet::show()
{
    show(m_units);
}

void FieldSet::pasteColumn(QLineEdit *box)
{
    for (const std::vector<double> &row : pastedRows(QApplication::clipboard()->text())) {
        Field &field = *m_boxes[box];
        // Out of range too, so that the user sees it.
        field.access.store(field.rule->quantity->stored(row.front(), m_units));
        field.pending = false;
        if (field.events.changed)
            field.events.changed();
        box = m_below.value(box);
        if (!box)
            break;
    }
    emit pasted();
    emit edited();
    show();
}

void FieldSet::typedInto(Field &field, QLineEdit *box)
{
    const bool lines = box->text().contains('\n') || box->text().contains('\r'); // a pasted text keeps its line ends
    if (lines && m_below.contains(box))
        return pasteColumn(box);
    if (lines)
        box->setText(box->text().section(QRegularExpression("[\r\n]"), 0, 0));
    const QString text = box->text();
    if (!std::exchange(field.pending, true))
        field.former = field.access.read();
    bool rewrite = false;
    if (field.rule) {
        const Edit edit = typed(*field.rule, text, m_units);
        field.access.store(edit.value);
        rewrite = edit.rewrite;
    } else {
        field.access.store(text);
    }
    if (field.events.changed)
        field.events.changed();
    if (rewrite) {
        write(field);
    } else {
        for (QWidget *twin : field.controls) {
            if (auto *other = qobject_cast<QLineEdit *>(twin); other && other != box)
                other->setText(text);
        }
    }
    if (field.events.marksStale)
        emit edited();
    show();
}

void FieldSet::picked(Field &field, const Value &value)
{
    const Value before = field.access.read();
    if (before == value)
        return; // an option that was chosen already reports a click too
    settle();
    field.access.store(value);
    if (field.events.accepts && !field.events.accepts())
        field.access.store(before);
    if (field.access.read() == before) {
        show();
        return;
    }
    if (field.events.changed)
        field.events.changed();
    if (field.events.committed)
        field.events.committed();
    if (field.events.marksStale)
        emit edited();
    show();
}

void FieldSet::leave(Field &field)
{
    const bool changed = std::exchange(field.pending, false);
    if (changed && field.rule) {
        const Value before = field.access.read();
        if (std::holds_alternative<double>(before)) {
            const auto *box = qobject_cast<QLineEdit *>(field.controls.first());
            const Edit edit = left(*field.rule, std::get<double>(before), box->text(), m_units);
            field.access.store(edit.value);
            if (edit.value != std::get<double>(before) && field.events.changed)
                field.events.changed();
        }
    }
    if (changed && field.events.accepts && !field.events.accepts()) {
        field.access.store(field.former);
        if (field.events.changed)
            field.events.changed();
    }
    if (changed && field.events.committed)
        field.events.committed();
    if (field.events.left)
        field.events.left();
    if (changed)
        show();
}

void FieldSet::settle()
{
    const auto found = m_boxes.constFind(QApplication::focusWidget());
    if (found != m_boxes.constEnd() && (*found)->pending)
        leave(**found);
}

void FieldSet::moveOn(QWidget *box)
{
    const auto takesFocus = [](const QWidget *widget) {
        return widget->isVisible() && widget->isEnabled() && (widget->focusPolicy() & Qt::TabFocus);
    };
    QWidget *next = m_next.value(box);
    if (!next || !takesFocus(next)) {
        next = box->nextInFocusChain();
        while (next != box && !(m_window->isAncestorOf(next) && takesFocus(next)))
            next = next->nextInFocusChain();
    }
    next->setFocus(Qt::TabFocusReason);
    if (auto *text = qobject_cast<QLineEdit *>(next))
        text->selectAll();
}

bool FieldSet::eventFilter(QObject *object, QEvent *event)
{
    if (event->type() == QEvent::Wheel && !static_cast<QWidget *>(object)->hasFocus()) {
        event->ignore(); // scrolling a page changes no input
        return true;
    }
    const auto box = m_boxes.constFind(object);
    if (event->type() == QEvent::KeyPress && (box != m_boxes.constEnd() || m_next.contains(object))) {
        const int key = static_cast<QKeyEvent *>(event)->key();
        if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            moveOn(static_cast<QWidget *>(object));
            return true;
        }
    }
    if (box == m_boxes.constEnd())
        return false;
    if (event->type() == QEvent::FocusOut) {
        // A message, a menu or another program takes the focus only for a while.
        const Qt::FocusReason reason = static_cast<QFocusEvent *>(event)->reason();
        if (reason != Qt::ActiveWindowFocusReason && reason != Qt::PopupFocusReason && reason != Qt::MenuBarFocusReason)
            attempt([&] { leave(**box); });
    } else if (event->type() == QEvent::MouseButtonDblClick) {
        // "20.5" is one number to the user but two words to Qt, which takes only the one under the mouse.
        if (auto *number = qobject_cast<QLineEdit *>(object); number && number->alignment() & Qt::AlignRight)
            QMetaObject::invokeMethod(number, &QLineEdit::selectAll, Qt::QueuedConnection);
    } else if (event->type() == QEvent::ShortcutOverride
               && static_cast<QKeyEvent *>(event)->matches(QKeySequence::SelectAll)) {
        event->ignore(); // Ctrl+A is Save As
        return true;
    }
    return false;
}
