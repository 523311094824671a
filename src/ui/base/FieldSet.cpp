#include "FieldSet.h"

#include "BoundField.h"
#include "Caption.h"
#include "EnterKey.h"
#include "Form.h"

#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"
#include "platform/ClicksAndKeys.h"
#include "platform/Dialogs.h"
#include "platform/NumberBox.h"

#include <QApplication>
#include <QButtonGroup>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QRegularExpression>
#include <QSignalBlocker>
#include <algorithm>

using Content = FieldValue::Content;

FieldSet::FieldSet(QWidget *window) : QObject(window), m_window(window) {}
FieldSet::~FieldSet() = default;

void FieldSet::Conditions::add(QWidget *control, const Condition &condition)
{
    const auto known = std::ranges::find(*this, control, &value_type::first);
    if (known != end())
        known->second.append(condition);
    else
        push_back({control, {condition}});
}

void FieldSet::Conditions::remove(QWidget *control)
{
    std::erase_if(*this, [control](const value_type &entry) { return entry.first == control; });
}

BoundField &FieldSet::newField(const FieldValue &value)
{
    return *m_fields.emplace_back(new BoundField{value});
}

// Makes a control show the value of the field. The field may have other controls already.
Row FieldSet::attach(BoundField &field, QWidget *control)
{
    connectControl(field, control); // takes the number of the field's other controls for the place of an option
    field.controls.append(control);
    m_fieldOf[control] = &field;
    for (const Condition &condition : field.editable)
        m_enabledWhile.add(control, condition);
    Row row(*this, {control});
    row.m_fields = {&field};
    return row;
}

Row FieldSet::bind(QWidget *control, const FieldValue &value, const BoxRule &rule)
{
    BoundField &field = newField(value);
    field.rule = rule.now;
    Row row = attach(field, control);
    row.m_unitText = rule.unit;
    return row;
}

static QStringList textsOf(const QList<ListEntry> &entries)
{
    QStringList texts;
    for (const ListEntry &entry : entries)
        texts.append(entry.text);
    return texts;
}

Row FieldSet::list(const QString &name, const ListEntries &entries, const FieldValue &value)
{
    BoundField &field = newField(value);
    field.entries = entries.fixed;
    field.askEntries = entries.asked;
    return attach(field, listBox(name, textsOf(entries.fixed)));
}

Row FieldSet::options(const QStringList &names, const ListEntries &texts, const FieldValue &value)
{
    BoundField &field = newField(value);
    field.entries = texts.fixed;
    for (qsizetype place = 0; place < names.size(); ++place)
        attach(field, optionButton(names[place], texts.fixed.at(place).text));
    Row row(*this, field.controls);
    row.m_fields = {&field};
    return row;
}

// Returns the place of the entry with this value in the field's list of entries, or -1 if there is none.
static int indexOfValue(const BoundField &field, int value)
{
    const auto entry = std::ranges::find(field.entries, value, &ListEntry::value);
    return entry == field.entries.end() ? -1 : int(entry - field.entries.begin());
}

static double valueOfEntry(const BoundField &field, int place)
{
    return field.entries.at(place).value;
}

// Makes entries and choices in the control change the value of the field.
void FieldSet::connectControl(BoundField &field, QWidget *control)
{
    BoundField *const bound = &field; // a pointer, because the functions below outlive the parameter
    const auto pick = [this, bound](const Content &value) {
        runAndShowError([&] { applyChoiceOrUndo(*bound, value); });
    };
    if (auto *box = qobject_cast<QLineEdit *>(control)) {
        box->installEventFilter(this);
        connect(box, &QLineEdit::textEdited, this, [=, this] { runAndShowError([&] { typedInto(*bound, box); }); });
    } else if (auto *list = qobject_cast<QComboBox *>(control)) {
        list->installEventFilter(this);
        connect(list, &QComboBox::activated, this, [=](int row) { pick(valueOfEntry(*bound, row)); });
    } else if (auto *tick = qobject_cast<QCheckBox *>(control)) {
        connect(tick, &QCheckBox::clicked, this, [pick](bool on) { pick(double(on)); });
    } else if (auto *option = qobject_cast<QRadioButton *>(control)) {
        if (!field.options)
            field.options = new QButtonGroup(this);
        const int place = int(field.controls.size()); // the options before this one are already among the controls
        field.options->addButton(option, place);
        connect(option, &QRadioButton::clicked, this, [=] { pick(valueOfEntry(*bound, place)); });
    } else if (auto *text = qobject_cast<QPlainTextEdit *>(control)) {
        text->setTabChangesFocus(true);
        // Texts of several lines have no rule, so each typed character is a finished change.
        connect(text, &QPlainTextEdit::textChanged, this, [=] { pick(text->toPlainText().replace('\n', "\r\n")); });
    } else {
        qFatal("FieldSet: no field can use %s", qPrintable(control->objectName()));
    }
}

void FieldSet::forgetOutput(const QWidget *control)
{
    std::erase_if(m_outputs, [control](const Output &output) { return output.control == control; });
}

Row FieldSet::output(QWidget *control, const Readout &shown)
{
    if (auto *box = qobject_cast<QLineEdit *>(control))
        setTypingAllowed(box, false);
    forgetOutput(control);
    if (shown.text.follows() == Wording::Follows::Nothing)
        setCaption(control, shown.text.in(m_units));
    else
        m_outputs.push_back({control, shown.text});
    Row row(*this, {control});
    row.m_outputText = shown.text;
    row.m_unitText = shown.unit;
    return row;
}

void FieldSet::deleteLabel(QWidget *label)
{
    forgetOutput(label);
    m_shownWhile.remove(label);
    m_enabledWhile.remove(label);
    delete label;
}

Row FieldSet::onClick(QAbstractButton *button, std::function<void()> work)
{
    connect(button, &QAbstractButton::clicked, this, [this, work] {
        runAndShowError([&] {
            acceptOrUndoEntryInFocusedBox();
            work();
        });
        show();
    });
    return control(button);
}

void FieldSet::onShow(std::function<void()> work)
{
    m_onShow.push_back(std::move(work));
}

void FieldSet::setEnterOrder(const QList<QWidget *> &boxes)
{
    for (qsizetype i = 0; i < boxes.size(); ++i)
        setEnterTarget(boxes[i], boxes[(i + 1) % boxes.size()]);
}

void FieldSet::allowPastingTables(const QList<QList<QWidget *>> &columns, PasteReader *reader)
{
    for (qsizetype column = 0; column < columns.size(); ++column) {
        for (qsizetype line = 0; line < columns[column].size(); ++line) {
            PastePlace &place = m_pastePlaces[columns[column][line]];
            place.reader = reader;
            for (const QList<QWidget *> &boxes : columns.mid(column))
                place.columns.append(boxes.mid(line));
        }
    }
}

// Chooses the option at this place of the group. With -1, no option is chosen.
static void checkOption(QButtonGroup &options, int place)
{
    options.setExclusive(false); // an exclusive group always keeps one option chosen
    for (QAbstractButton *option : options.buttons())
        option->setChecked(options.id(option) == place);
    options.setExclusive(true);
}

static void selectListRowKeepingText(QComboBox *list, int row)
{
    QLineEdit *text = list->lineEdit();
    if (!text) {
        list->setCurrentIndex(row);
    } else if (row != list->currentIndex()) {
        // In an editable list, the typed text and the selected row are two separate values. So selecting a row must not
        // change the text.
        const QString typed = text->text();
        const int cursor = text->cursorPosition();
        list->setCurrentIndex(row);
        text->setText(typed);
        text->setCursorPosition(cursor);
    }
}

static void updateListEntries(BoundField &field)
{
    const QList<ListEntry> now = field.askEntries();
    if (now == field.entries)
        return;
    field.entries = now;
    for (QWidget *control : field.controls) {
        auto *list = static_cast<QComboBox *>(control);
        const QSignalBlocker blocked(list);
        list->clear();
        list->addItems(textsOf(now));
    }
}

// Shows the text in the box. With `keepsSelection`, the new text is selected if the user has selected the former one,
// for example by entering the box.
static void showInBox(QLineEdit &box, const QString &text, bool keepsSelection)
{
    if (box.text() != text) {
        const bool wasSelected = box.hasSelectedText() && box.hasFocus();
        box.setText(text);
        if (keepsSelection && wasSelected)
            box.selectAll();
    }
    box.setModified(false); // the text comes from the document now, not from the user
}

static bool isEmpty(const Content &value)
{
    return std::holds_alternative<std::monostate>(value);
}

// Returns the number of a value, or 0 if the value is a text or empty.
static double numberIn(const Content &value)
{
    const double *number = std::get_if<double>(&value);
    return number ? *number : 0;
}

static QString shownText(const Content &value, const BoundField &field, Units units)
{
    if (isEmpty(value))
        return {};
    const QString *text = std::get_if<QString>(&value);
    return text ? *text : field.rule().text(numberIn(value), units);
}

// Returns the place of the list row or option that shows this value, or -1 if there is none.
static int placeOf(const Content &value, const BoundField &field)
{
    return isEmpty(value) ? -1 : indexOfValue(field, int(numberIn(value)));
}

// Shows the value in one of the field's controls. Options are shown together, see checkOption.
static void showInControl(QWidget *control, const Content &value, const BoundField &field, Units units)
{
    const QSignalBlocker blocked(control);
    if (auto *box = qobject_cast<QLineEdit *>(control)) {
        const bool keepsSelection = bool(field.rule); // only in number boxes
        showInBox(*box, shownText(value, field, units), keepsSelection);
    } else if (auto *list = qobject_cast<QComboBox *>(control)) {
        selectListRowKeepingText(list, placeOf(value, field));
    } else if (auto *tick = qobject_cast<QCheckBox *>(control)) {
        tick->setChecked(numberIn(value) != 0);
    } else if (auto *lines = qobject_cast<QPlainTextEdit *>(control)) {
        const QString text = shownText(value, field, units);
        if (lines->toPlainText() != QString(text).remove('\r'))
            lines->setPlainText(text);
    }
}

// Shows the value of the field in all its controls. A field without a value has empty, disabled controls.
void FieldSet::showValue(BoundField &field)
{
    if (field.askEntries)
        updateListEntries(field);
    const Content value = field.value.read();
    if (field.options)
        checkOption(*field.options, placeOf(value, field));
    const bool hasBecomeEmptyOrFilled = isEmpty(value) != field.hasNoValue;
    for (QWidget *control : field.controls) {
        if (hasBecomeEmptyOrFilled)
            control->setEnabled(!isEmpty(value));
        showInControl(control, value, field, m_units);
    }
    field.hasNoValue = isEmpty(value);
}

void FieldSet::showValue(Output &output)
{
    const bool isUpToDate = output.text.follows() == Wording::Follows::Units && output.shownIn == m_units;
    if (isUpToDate)
        return;
    output.shownIn = m_units;
    QString now;
    try {
        now = output.text.in(m_units);
    } catch (const RuntimeError &) {
        // The user is still typing, and the value can't be calculated from the digits so far. The control stays empty
        // until it can.
    }
    setCaption(output.control, now);
}

static bool allHold(const QList<Condition> &conditions)
{
    return std::ranges::all_of(conditions, [](const Condition &condition) { return condition(); });
}

void FieldSet::show(Units units)
{
    m_units = units;
    emit aboutToShow();
    for (const auto &field : m_fields) {
        if (!field->isBeingTyped) // otherwise the user's text would be replaced
            showValue(*field);
    }
    for (Output &output : m_outputs)
        showValue(output);
    for (const auto &work : m_onShow)
        work();
    for (const auto &[control, conditions] : m_shownWhile)
        control->setVisible(allHold(conditions));
    for (const auto &[control, conditions] : m_enabledWhile) {
        const BoundField *field = m_fieldOf.value(control); // null for buttons and other controls without a value
        const bool hasNothingToEdit = field && field->hasNoValue;
        control->setEnabled(!hasNothingToEdit && allHold(conditions));
    }
}

void FieldSet::show()
{
    show(m_units);
}

// Returns the text that was just pasted into the box with a key or the middle mouse button: the clipboard text that
// ends at the cursor. If there is none, the text was dragged into the box, and the whole content is returned.
static QString pastedTextOrAll(const QLineEdit &box)
{
    const QString upToCursor = box.text().first(box.cursorPosition());
    QString pasted;
    for (const QClipboard::Mode mode : {QClipboard::Clipboard, QClipboard::Selection}) {
        const QString text = QApplication::clipboard()->text(mode);
        if (upToCursor.endsWith(text) && text.size() > pasted.size())
            pasted = text;
    }
    return pasted.isEmpty() ? box.text() : pasted;
}

// Stores the table that was just pasted into the box. Its first cell belongs to this box, and the others to the boxes
// below and to the right.
void FieldSet::storePastedTable(QLineEdit *box)
{
    const QString text = pastedTextOrAll(*box);
    BoundField &pastedInto = *m_fieldOf[box];
    showValue(pastedInto); // the box shows its stored value again instead of the whole pasted table
    // What was typed before is finished. Otherwise emptying the box later would also undo the pasted values.
    pastedInto.isBeingTyped = false;
    const PastePlace &place = m_pastePlaces[box];
    std::vector<const Quantity *> quantities;
    for (const QList<QWidget *> &column : place.columns)
        quantities.push_back(m_fieldOf[column.first()]->rule().quantity);
    const auto columns = place.reader(text, size_t(place.columns.first().size()), quantities, m_units);
    QList<QWidget *> filled;
    for (size_t column = 0; column < columns.size(); ++column) {
        for (size_t line = 0; line < columns[column].size(); ++line) {
            QWidget *const filledBox = place.columns[qsizetype(column)][qsizetype(line)];
            filled.append(filledBox);
            BoundField &field = *m_fieldOf[filledBox];
            field.value.store(columns[column][line]);
            field.isBeingTyped = false;
            if (field.events.eachChange)
                field.events.eachChange();
        }
    }
    emit pasted(filled);
    emit changed();
    emit inputChanged();
    show();
}

// Saves the state before the first typed character. Returns functions that restore it when they are called in their
// order.
std::vector<FieldSet::Restore> FieldSet::saveState(BoundField &field) const
{
    const auto restoreValue = [this, &field] {
        field.value.store(field.formerValue);
        // If the window has named no data to restore, the values that depend on this one are calculated again.
        if (m_stateSavers.empty() && field.events.eachChange)
            field.events.eachChange();
    };
    std::vector<Restore> restore{restoreValue};
    for (const auto &save : m_stateSavers)
        restore.push_back(save());
    return restore;
}

// Restores the state that saveState() has saved before the first typed value was stored.
void FieldSet::restoreFormerState(const BoundField &field)
{
    for (const Restore &restorePart : field.savedState)
        restorePart();
}

// Removes everything from the first match of `end` to the end of the text.
static void keepTextBefore(const QRegularExpression &end, QLineEdit &box)
{
    if (box.text().contains(end))
        box.setText(box.text().section(end, 0, 0));
}

// Copies the text of the box to all other boxes that show the same field.
static void copyToOtherBoxes(const BoundField &field, const QLineEdit &box)
{
    const QString text = box.text();
    for (QWidget *control : field.controls) {
        if (auto *other = qobject_cast<QLineEdit *>(control); other && other != &box)
            other->setText(text);
    }
}

static QString textOf(const BoundField &field)
{
    return qobject_cast<const QLineEdit *>(field.controls.first())->text();
}

// Returns whether the user has deleted the whole text of a number box.
static bool isEmptied(const BoundField &field)
{
    return field.rule && textOf(field).trimmed().isEmpty();
}

// Returns the value of a text that was typed into a box of this field. Returns nothing if the field needs a number and
// the text isn't one.
static std::optional<Content> typedValue(const BoundField &field, const QString &text, Units units)
{
    if (!field.rule)
        return text;
    const std::optional<double> number = typedValueWithinLimits(field.rule(), text, units);
    return number ? std::optional<Content>(*number) : std::nullopt;
}

// Emits the signals for a change of this value, and shows all values anew.
void FieldSet::emitChangesAndShow(const BoundField &field)
{
    emit changed();
    if (field.events.emitsInputChanged)
        emit inputChanged();
    show();
}

// Stores the value that the user has typed so far. Each typed digit can also change other values of the document. So
// the state before the first digit is saved, and comes back if the finished entry is refused.
void FieldSet::storeTypedValue(BoundField &field, const Content &value)
{
    const bool isFirstTypedValue = field.savedState.empty();
    if (isFirstTypedValue)
        field.savedState = saveState(field);
    else if (isEmptied(field))
        restoreFormerState(field); // the digits that the user has deleted must leave no other changes behind
    field.value.store(value);
    if (field.events.eachChange)
        field.events.eachChange();
    emitChangesAndShow(field);
}

// Called after each change of the text in a box. Stores the value of the text, unless it is no number yet.
void FieldSet::typedInto(BoundField &field, QLineEdit *box)
{
    // A pasted text can contain line ends, and tabs between the cells of a table.
    static const QRegularExpression lineEnd("[\r\n]"), cellEnd("[\r\n\t]");
    if (m_pastePlaces.contains(box) && box->text().contains(cellEnd))
        return storePastedTable(box);
    // If the box doesn't accept tables, a number box keeps the first cell, and any other box the first line.
    keepTextBefore(field.rule ? cellEnd : lineEnd, *box);
    copyToOtherBoxes(field, *box);
    const bool isFirstChange = !field.isBeingTyped;
    if (isFirstChange) {
        // If the finished entry is refused, formerValue and savedState bring back what was there before. savedState is
        // only cleared here: storeTypedValue() fills it before it changes anything.
        field.isBeingTyped = true;
        field.formerValue = field.value.read();
        field.savedState.clear();
    }
    if (const std::optional<Content> value = typedValue(field, box->text(), m_units))
        storeTypedValue(field, *value);
}

// Called after a choice in a list, a click on an option, or a change of a text with several lines. Stores the new
// value, unless the field's function `accepts` refuses it.
void FieldSet::applyChoiceOrUndo(BoundField &field, const Content &value)
{
    const Content before = field.value.read();
    field.formerValue = before; // the functions `accepts` and `finished` can compare the new value with it
    if (before == value)
        return; // the user clicked on the option that is already chosen
    // What the user was typing into another box is finished first, as if the user had left that box.
    acceptOrUndoEntryInFocusedBox();
    field.value.store(value);
    if (field.events.accepts && !field.events.accepts())
        field.value.store(before);
    const bool hasChanged = field.value.read() != before;
    if (!hasChanged) { // the choice was refused, or the document has kept its value
        show(); // the control shows the former choice again
        return;
    }
    if (field.events.eachChange)
        field.events.eachChange();
    if (field.events.finished)
        field.events.finished();
    emitChangesAndShow(field);
}

// Returns whether the user took back all typing with Undo, so that the box shows the former number again. Typing the
// former number once more is a new entry.
static bool wasTypingUndone(const BoundField &field, Units units)
{
    const auto isAsBefore = [&](const QWidget *control) {
        const auto *box = qobject_cast<const QLineEdit *>(control);
        return box->isRedoAvailable() && box->text() == field.rule().text(std::get<double>(field.formerValue), units);
    };
    return std::holds_alternative<double>(field.formerValue) && std::ranges::any_of(field.controls, isAsBefore);
}

// Returns whether the box contains a new entry. Returns false if a number box has a text that isn't a number, or if the
// user took back the typing with Undo.
static bool hasNewEntry(const BoundField &field, Units units)
{
    return !field.rule
           || (typedValueWithinLimits(field.rule(), textOf(field), units) && !wasTypingUndone(field, units));
}

// Returns whether the text that the user has typed into a box becomes its new value. If not, the former value comes
// back.
static bool acceptsTypedText(const BoundField &field, Units units)
{
    const bool wasEmptied = isEmptied(field);
    if (!hasNewEntry(field, units) || (field.events.accepts && !field.events.accepts()))
        return false;
    // Emptying a box can leave its value as it was, for example if the value was 0 or is calculated.
    const bool changedNothing = wasEmptied && field.value.read() == field.formerValue;
    return !changedNothing;
}

// Called when the user leaves a box, presses Enter in it or starts a command. The value has already followed each typed
// character. If the finished text is refused, the state before the first character is restored.
void FieldSet::acceptOrUndoEntry(BoundField &field)
{
    const bool wasTyped = std::exchange(field.isBeingTyped, false);
    const bool isAccepted = wasTyped && acceptsTypedText(field, m_units);
    if (wasTyped && !isAccepted)
        restoreFormerState(field);
    field.savedState.clear();
    if (isAccepted && field.events.finished)
        field.events.finished();
    if (field.events.left)
        field.events.left();
    if (wasTyped)
        show();
}

// Returns the text box that the user types into, or null. In an editable list this box belongs to the list, which has
// the focus.
static QLineEdit *editedTextBox(QObject *focus)
{
    const auto *list = qobject_cast<QComboBox *>(focus);
    return list ? list->lineEdit() : qobject_cast<QLineEdit *>(focus);
}

// Clears the undo history of a box that the user leaves. When the user comes back to the box, Undo then only takes back
// what is typed from that time on.
static void clearUndoHistory(QLineEdit &box)
{
    if (box.isUndoAvailable() || box.isRedoAvailable())
        box.setText(box.text());
}

void FieldSet::acceptOrUndoEntryInFocusedBox()
{
    QLineEdit *box = editedTextBox(QApplication::focusWidget());
    BoundField *field = m_fieldOf.value(box);
    if (!field || !field->isBeingTyped)
        return;
    acceptOrUndoEntry(*field);
    if (auto *number = qobject_cast<NumberBox *>(box))
        number->selectAll();
}

bool FieldSet::eventFilter(QObject *object, QEvent *event)
{
    BoundField *const field = m_fieldOf.value(editedTextBox(object));
    if (!field)
        return false;
    if (event->type() == QEvent::KeyPress && isEnter(*static_cast<QKeyEvent *>(event))) {
        // Normally the next box gets the focus. Then this box gets a FocusOut, and its entry is stored below.
        focusNextInput(static_cast<QWidget *>(object));
        // If the page has no other box, this box still has the focus, and its entry is stored here. In a next box,
        // nothing has been typed yet, so this call does nothing.
        runAndShowError([this] { acceptOrUndoEntryInFocusedBox(); });
        return true;
    }
    const bool userLeavesBox =
        event->type() == QEvent::FocusOut && !isFocusLostOnlyForNow(*static_cast<QFocusEvent *>(event));
    if (userLeavesBox) {
        runAndShowError([&] { acceptOrUndoEntry(*field); });
        clearUndoHistory(*editedTextBox(object));
    }
    return false;
}
