#pragma once

#include "core/base/Units.h"

#include <QDate>
#include <QHash>
#include <QObject>
#include <QStringList>
#include <functional>
#include <memory>
#include <variant>
#include <vector>

class QComboBox;
class QLineEdit;
class QWidget;

// What a window does when the user changes a field.
struct FieldEvents {
    std::function<void()> changed;   // after each keystroke or pick
    std::function<void()> committed; // when a changed box is left, and after each pick
    std::function<void()> left;      // whenever a box is left, changed or not
    std::function<bool()> accepts;   // asked before committed; false brings the former value back
    bool marksStale = true;          // the change counts for edited()
};

// The only code that joins controls and values: reads, limits, stores, shows, keeps twins alike, moves on with Enter.
//
//     fields.bind({"FLInletTempText(0)", "FLInletTempText(2)"}, [this] { return &document.inletTemp[0]; }, inletRule);
//     fields.bind({"FLAutoEntryCheck"}, [this] { return &document.fluid.automaticEntry; }, {.changed = [this] { ...
//     }});
//
// Controls are found by their object names and must exist. The value is asked for at each use, as a pointer to a
// double, int, bool, QString or QDate; a null pointer (nothing is selected) empties and disables the controls. A
// failure of what an entry brings about is shown.
//
//     number   QLineEdit, with a FieldRule
//     choice   QComboBox (row), QCheckBox (0 or 1), QRadioButtons (their place in the list), QSlider
//     text     QLineEdit, QPlainTextEdit (lines joined by CR LF)
//     date     QDateEdit
class FieldSet : public QObject
{
    Q_OBJECT

public:
    explicit FieldSet(QWidget *window);
    ~FieldSet() override;

    template <class Where>
    void bind(const QStringList &controls, Where where, const FieldRule &rule, FieldEvents events = {})
    {
        add(controls, access(std::function(where)), &rule, std::move(events));
    }
    template <class Where> void bind(const QStringList &controls, Where where, FieldEvents events = {})
    {
        add(controls, access(std::function(where)), nullptr, std::move(events));
    }
    // A choice or text that isn't stored as the control shows it, such as the rows of a sorted list.
    template <class Get, class Set>
    void bindComputed(const QStringList &controls, Get get, Set set, FieldEvents events = {})
    {
        using T = std::invoke_result_t<Get>;
        const auto store = [set](const Value &value) {
            if constexpr (std::is_arithmetic_v<T>)
                set(T(std::get<double>(value)));
            else
                set(std::get<T>(value));
        };
        const auto read = [get]() -> Value {
            if constexpr (std::is_arithmetic_v<T>)
                return double(get());
            else
                return get();
        };
        add(controls, {read, store}, nullptr, std::move(events));
    }
    // A label or read-only box that follows the document.
    void output(const QStringList &controls, std::function<QString()> text);
    // Labels that name the unit of a quantity.
    void unit(const QStringList &labels, const Quantity &quantity);
    // A list whose entries follow the document or the units.
    void entries(const QString &list, std::function<QStringList()> texts);
    // Runs with each show, for a control that no field can use.
    void onShow(std::function<void()> work);
    // Controls that are shown or enabled only while something holds.
    void visible(const QStringList &controls, std::function<bool()> condition);
    void enabled(const QStringList &controls, std::function<bool()> condition);
    // Enter goes from each of these boxes to the next and from the last to the first; other boxes follow the tab order.
    void enterCycle(const QStringList &controls);
    // The same for boxes below each other; a column pasted into one of them goes on in those below it.
    void column(const QStringList &controls);
    void enterTo(const QString &next, const QStringList &controls); // from each of them to the same control
    void setRule(const QString &control, const FieldRule &rule); // for a box whose meaning follows the program's mode

    void show(Units units); // writes every control; stores and marks nothing
    void show();            // the same in the units shown last
    void settle();          // commits the box that has the focus
    Units units() const { return m_units; }

signals:
    void edited(); // the user changed a value: results are no longer current
    void pasted(); // a column of values went into the boxes below each other

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    using Value = std::variant<std::monostate, double, QString, QDate>;
    struct Access {
        std::function<Value()> read;
        std::function<void(const Value &)> store;
    };
    struct Field;

    template <class T> static Access access(std::function<T *()> where)
    {
        const auto read = [where]() -> Value {
            const T *value = where();
            if (!value)
                return {};
            if constexpr (std::is_arithmetic_v<T>)
                return double(*value);
            else
                return *value;
        };
        const auto store = [where](const Value &value) {
            T *place = where();
            if (!place)
                return;
            if constexpr (std::is_same_v<T, int>)
                *place = whole(std::get<double>(value));
            else if constexpr (std::is_arithmetic_v<T>)
                *place = T(std::get<double>(value));
            else
                *place = std::get<T>(value);
        };
        return {read, store};
    }
    static int whole(double value);

    QList<QWidget *> controls(const QStringList &names) const;
    void add(const QStringList &controls, Access access, const FieldRule *rule, FieldEvents events);
    void connectControl(Field &field, QWidget *control, int place);
    void write(Field &field);
    void typedInto(Field &field, QLineEdit *box);
    void picked(Field &field, const Value &value);
    void leave(Field &field);
    void moveOn(QWidget *box);
    void pasteColumn(QLineEdit *box);

    QWidget *m_window;
    std::vector<std::unique_ptr<Field>> m_fields;
    std::vector<std::pair<QList<QWidget *>, std::function<QString()>>> m_outputs;
    std::vector<std::pair<QList<QWidget *>, std::function<bool()>>> m_visible, m_enabled;
    std::vector<std::pair<QComboBox *, std::function<QStringList()>>> m_entries;
    std::vector<std::function<void()>> m_work;
    QHash<QObject *, Field *> m_boxes;
    QHash<QObject *, QWidget *> m_next;
    QHash<QObject *, QLineEdit *> m_below;
    Units m_units = Units::English;
};
