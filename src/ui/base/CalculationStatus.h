#pragma once

#include "LongRun.h"

#include <QWidget>

class QProgressBar;
class QPushButton;

// How a document's calculation stands. Its Calculate buttons are tinted while the results are out of date; while a run
// takes longer, this part of the status strip shows its progress and Cancel.
class CalculationStatus : public QWidget
{
    Q_OBJECT

public:
    explicit CalculationStatus(const QString &tint); // a value of "stale" in the style sheet: "borehole"

    LongRun run;

    QPushButton *calculateButton(const QString &name);
    void disableDuringRuns(QWidget *command) { m_notDuringRuns.append(command); }
    void showCurrent(bool resultsCurrent);

signals:
    void cancelled(); // by the user

private:
    void showRunning(bool running);

    QString m_tint;
    bool m_current = false;
    QProgressBar *m_progress;
    QPushButton *m_cancel;
    QWidget *m_focusBeforeRun = nullptr;
    QList<QWidget *> m_calculate, m_notDuringRuns;
};
