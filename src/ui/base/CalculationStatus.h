#pragma once

#include "LongRun.h"

#include <QWidget>

class QProgressBar;
class QPushButton;

// The part of a window's status strip that shows the progress of a longer calculation and a Cancel button. This class
// also tints the window's Calculate buttons while the results are out of date.
class CalculationStatus : public QWidget
{
    Q_OBJECT

public:
    // tint: names the colour of the Calculate buttons while results are out of date, such as "borehole" or "piping".
    // The style sheet style.css defines these colours.
    explicit CalculationStatus(const QString &tint);

    LongRun run;

    QPushButton *calculateButton(const QString &name);
    void disableDuringRuns(QWidget *command) { m_disabledDuringRuns.append(command); }
    void setResultsCurrent(bool resultsCurrent);

signals:
    void cancelled(); // the user pressed Cancel

private:
    void showProgressAndDisableCommands(bool running);

    QString m_tint;
    bool m_current = false;
    QProgressBar *m_progress;
    QPushButton *m_cancel;
    QWidget *m_focusBeforeRun = nullptr;
    QList<QWidget *> m_calculate, m_disabledDuringRuns;
};
