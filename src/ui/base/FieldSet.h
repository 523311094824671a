#pragma once

#include "Row.h"

#include <QHash>
#include <QObject>
#include <memory>
#include <vector>

class QAbstractButton;
class QComboBox;
class QLineEdit;

// Connects the controls of a window with the values of its document. This class reads entries, checks them against
// their rules, stores them, and shows all values. Boxes with the same value always show the same text. Enter goes on to
// the next box. If an entry causes an error, the user sees a message.
//
// Use the class Rows to declare the rows of a section. Other controls, such as those in a table, are bound where they
// are created:
//
//     grid->addWidget(fields.bind(numberBox("lblPeak(0)"), at(zone, &Zone::peak), peakRule).onEachChange(rate), 1, 2);
class FieldSet : public QObject
{
    Q_OBJECT

public:
    explicit FieldSet(QWidget *window);
    ~FieldSet() override;

    // Connects a control with a value. A QLineEdit is a number box if it has a rule, and a text box otherwise. The
    // lines of a QPlainTextEdit are stored with CR LF between them. A QCheckBox stores 0 or 1.
    Row bind(QWidget *control, const FieldValue &value, const BoxRule &rule = {});
    Row list(const QString &name, const ListEntries &entries, const FieldValue &value);
    Row options(const QStringList &names, const ListEntries &texts, const FieldValue &value);
    // Shows a text on a label, a button or a section, or in a box. The box becomes read-only.
    Row output(QWidget *control, const Readout &shown);
    // Runs `work` when the button is clicked. What is being typed is stored first. A failure is shown in a message. At
    // the end, all values are shown anew.
    Row onClick(QAbstractButton *button, std::function<void()> work);
    // Returns a Row for controls without a value. Use it to declare when they are shown or enabled.
    Row control(QWidget *control) { return {*this, {control}}; }
    Row controls(const QList<QWidget *> &controls) { return {*this, controls}; }
    // Runs `work` each time the values are shown. Use this for controls that can't be bound, and for work that depends
    // on any value. For example, designs check this way whether their results are out of date: see
    // DesignWindow::recheckResultsAndCancelOutdatedWork.
    void onShow(std::function<void()> work);

    // Makes Enter go from each of these boxes to the next one, and from the last to the first.
    void setEnterOrder(const QList<QWidget *> &boxes);
    // Reads a table that was pasted as text. Returns the values to store, by column. Throws if the text can't be read.
    using PasteReader = std::vector<std::vector<double>>(const QString &text, size_t lines,
                                                         const std::vector<const Quantity *> &ofColumns, Units);
    // Lets the user paste a table into any of these boxes. The table also fills the boxes below and to the right.
    void allowPastingTables(const QList<QList<QWidget *>> &columns, PasteReader *reader);

    // What the user types is stored digit by digit, and each digit may change other values, too. If the finished entry
    // isn't a number or is refused, all these changes must be undone. So name the data that an entry can change, or
    // pass a function that saves the present state and returns a function to restore it.
    using Restore = std::function<void()>;
    void onRefusedEntryRestore(std::function<Restore()> saveState) { m_stateSavers.push_back(std::move(saveState)); }
    template <class State> void onRefusedEntryRestore(State &state)
    {
        onRefusedEntryRestore([&state] { return [&state, former = state] { state = former; }; });
    }

    void show(Units units); // shows all values in these units and changes none
    void show();            // shows all values in the same units as last time
    // Finishes what the user is typing in the box that has the focus, as if the user left the box. Then selects a
    // number, so that the next digit begins a new one.
    void acceptOrUndoEntryInFocusedBox();
    Units units() const { return m_units; }

signals:
    // Emitted before the values are shown. Values that depend on others can be calculated now.
    void aboutToShow();
    void changed();      // the user changed a value
    void inputChanged(); // the user changed a value, unless its row has Row::withoutInputChanged
    void pasted(const QList<QWidget *> &boxes); // the user pasted a table, which filled these boxes

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    friend class Row;

    struct Output {
        QWidget *control;
        Wording text;
        std::optional<Units> shownIn;
    };
    // The conditions for showing or enabling each control, in the order of their declaration.
    struct Conditions : std::vector<std::pair<QWidget *, QList<Condition>>> {
        void add(QWidget *control, const Condition &condition);
        void remove(QWidget *control);
    };

    BoundField &newField(const FieldValue &value);
    Row attach(BoundField &field, QWidget *control);
    void connectControl(BoundField &field, QWidget *control);
    void forgetOutput(const QWidget *control);
    void deleteLabel(QWidget *label);
    void showValue(BoundField &field);
    void showValue(Output &output);
    std::vector<Restore> saveState(BoundField &field) const;
    void typedInto(BoundField &field, QLineEdit *box);
    void storeTypedValue(BoundField &field, const FieldValue::Content &value);
    void emitChangesAndShow(const BoundField &field);
    void applyChoiceOrUndo(BoundField &field, const FieldValue::Content &value);
    void acceptOrUndoEntry(BoundField &field);
    static void restoreFormerState(const BoundField &field);
    void storePastedTable(QLineEdit *box);

    QWidget *m_window;
    std::vector<std::unique_ptr<BoundField>> m_fields;
    std::vector<Output> m_outputs;
    Conditions m_shownWhile, m_enabledWhile;
    std::vector<std::function<void()>> m_onShow;
    std::vector<std::function<Restore()>> m_stateSavers;
    QHash<QObject *, BoundField *> m_fieldOf;
    struct PastePlace {
        QList<QList<QWidget *>> columns; // the boxes that a table pasted here can fill
        PasteReader *reader;
    };
    QHash<QObject *, PastePlace> m_pastePlaces;
    Units m_units = Units::English;
};
