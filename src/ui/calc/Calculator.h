#pragma once

#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"

#include <vector>

// A small window that calculates one value from a few entries while the user types.
class Calculator : public ChildWindow
{
    Q_OBJECT

public:
    struct Entry {
        Wording caption;
        FieldRule rule;
        double value;
    };
    struct Result {
        Wording caption;
        Quantity quantity;
        std::function<double(const std::vector<double> &)> formula; // calculates the result from the entries
        const char *belowOne = nullptr; // the number pattern for results below 1; null: the usual one
    };

    void MetricCheck_Click() override { m_fields.show(units()); }
    void settle() override { m_fields.acceptOrUndoEntryInFocusedBox(); }

protected:
    // `name` is a part of the object names of all controls. With the name "DiffCalc", txtDiffCalc(0) shows the result,
    // and txtDiffCalc(1) is the first entry.
    Calculator(Shell &shell, const QString &window, const QString &name, Text section, Result result,
               std::vector<Entry> entries, const QList<QWidget *> &commands = {});

private:
    QString calculateOrRepeatLastResult(Units units);

    std::vector<Entry> m_entries;
    Result m_result;
    double m_lastResult = 0; // the last result that was a finite number
    FieldSet m_fields{this};
};

class frmDiffusivityCalc : public Calculator
{
    Q_OBJECT

public:
    explicit frmDiffusivityCalc(Shell &shell);
    QPoint initialPosition(int, QSize free) const override { return {free.width() * 7 / 8, free.height() / 4}; }
};

class frmPumpPowerCalc : public Calculator
{
    Q_OBJECT

public:
    explicit frmPumpPowerCalc(Shell &shell);
    QPoint initialPosition(int, QSize free) const override { return {free.width() * 15 / 16, free.height() / 3}; }
};
