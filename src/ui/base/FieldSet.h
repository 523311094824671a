#pragma once

#include "Row.h"

#include <QHash>
#include <QObject>
#include <memory>
#include <vector>

class QAbstractButton;
class QComboBox;
class QLineEdit;

// The only code that joins controls and values: reads, limits, stores, shows, keeps repeated boxes alike, moves on with
// Enter. A failure of what an entry brings about is shown.
//
// The rows of a section are declared through Rows. What stands elsewhere, such as in a table, is bound where it is
// made:
//
//     grid->addWidget(fields.bind(numberBox("lblPeak(0)"), at(zone, &Zone::peak), peakRule).onChange(rate), 1, 2);
class FieldSet : public QObject
{
    Q_OBJECT

public:
    explicit FieldSet(QWidget *window);
    ~FieldSet() override;

    // A QLineEdit holds a number if it has a rule, else a text, as a QPlainTextEdit does (lines joined by CR LF).
    // A QCheckBox holds 0 or 1.
    Row bind(QWidget *control, const FieldValue &value, const BoxRule &rule = {});
    Row list(const QString &name, const ListEntries &entries, const FieldValue &value);
    Row options(const QStringList &names, const ListEntries &texts, const FieldValue &value);
    // Words on a label, button or section, or in a box, which then takes no typing.
    Row output(QWidget *control, const Readout &shown);
    // A click takes in what is being typed, does the work, tells of its failure, and shows all anew.
    Row command(QAbstractButton *button, std::function<void()> work);
    // Controls without a value, to say when they are shown or enabled.
    Row control(QWidget *control) { return {*this, {control}}; }
    Row controls(const QList<QWidget *> &controls) { return {*this, controls}; }
    // Runs with each show: for a control that no field can use, or for what depends on any value. So a design reviews
    // its results whenever it is shown, see DesignWindow::review.
    void onShow(std::function<void()> work);

    // Enter goes from each of these boxes to the next and from the last to the first.
    void enterInTurn(const QList<QWidget *> &boxes);
    // A table pasted into one of these boxes goes on in those below and beside it. The reader gives the values to
    // store, by column, for at most so many lines and columns, or throws.
    using PasteReader = std::vector<std::vector<double>>(const QString &text, size_t lines,
                                                         const std::vector<const Quantity *> &ofColumns, Units);
    void pasteTables(const QList<QList<QWidget *>> &columns, PasteReader *reader);

    // A text that is no number falls away when its box is left, and so does one that isn't accepted. But its digits
    // have counted, and may have changed more than the box's own value: name here what can depend on it, or how to put
    // that back as it is now.
    using PutBack = std::function<void()>;
    void putsBack(std::function<PutBack()> asItIsNow) { m_putBack.push_back(std::move(asItIsNow)); }
    template <class State> void putsBack(State &state)
    {
        putsBack([&state] { return [&state, former = state] { state = former; }; });
    }

    void show(Units units); // writes every control; stores and marks nothing
    void show();            // the same in the units shown last
    void settle();          // commits the box that has the focus
    Units units() const { return m_units; }

signals:
    void aboutToShow(); // after each change: what follows from the values can be worked out now
    void changed(); // the user changed a value
    void edited();  // and with it results are no longer current
    void pasted(const QList<QWidget *> &boxes); // which have got the values of a table

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    friend class Row;

    struct Output {
        QWidget *control;
        Wording text;
        std::optional<Units> shownIn;
    };
    // Controls with what must hold for them, in the order of their declaration.
    struct Conditions : std::vector<std::pair<QWidget *, QList<Condition>>> {
        void add(QWidget *control, const Condition &condition);
        void remove(QWidget *control);
    };

    BoundField &newField(const FieldValue &value);
    Row attach(BoundField &field, QWidget *control);
    void connectControl(BoundField &field, QWidget *control);
    void discard(QWidget *label);
    void write(BoundField &field);
    void write(Output &output);
    std::vector<PutBack> asItIsNow(BoundField &field) const;
    void typedInto(BoundField &field, QLineEdit *box);
    void picked(BoundField &field, const FieldValue::Content &value);
    void leave(BoundField &field);
    static void putBack(const BoundField &field);
    void pasteTable(QLineEdit *box);

    QWidget *m_window;
    std::vector<std::unique_ptr<BoundField>> m_fields;
    std::vector<Output> m_outputs;
    Conditions m_shownWhile, m_enabledWhile;
    std::vector<std::function<void()>> m_work;
    std::vector<std::function<PutBack()>> m_putBack;
    QHash<QObject *, BoundField *> m_fieldOf;
    struct PastePlace {
        QList<QList<QWidget *>> columns; // from this box on
        PasteReader *reader;
    };
    QHash<QObject *, PastePlace> m_pastePlaces;
    Units m_units = Units::English;
};
