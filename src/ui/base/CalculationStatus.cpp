#include "CalculationStatus.h"

#include "Form.h"
#include "Style.h"

#include "core/base/Texts.h"

#include <QApplication>
#include <QHBoxLayout>
#include <QProgressBar>
#include <QPushButton>

using modResource::GetResString;

static constexpr int progressWidth = 160;

CalculationStatus::CalculationStatus(const QString &tint)
    : m_tint(tint), m_progress(new QProgressBar), m_cancel(button("cmdCancelHrly", GetResString(Text::Cancel)))
{
    m_progress->setObjectName("CAProgressLabel");
    m_progress->setTextVisible(false);
    m_progress->setFixedSize(0, 8); // never hidden: it may be given the focus back after a run
    m_progress->setFocusPolicy(Qt::ClickFocus);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    row->addWidget(m_progress);
    row->addWidget(m_cancel);
    m_cancel->hide();

    connect(m_cancel, &QPushButton::clicked, &run, &LongRun::cancel);
    connect(m_cancel, &QPushButton::clicked, this, &CalculationStatus::cancelled);
    connect(&run, &LongRun::progressed, this, [this](double done) {
        m_progress->setValue(int(100 * done));
        showRunning(true);
    });
    connect(&run, &LongRun::ended, this, [this] { showRunning(false); });
    connect(qApp, &QApplication::focusChanged, this, [this](const QWidget *, const QWidget *now) {
        if (now == m_progress && !run.isRunning()) // the run ended while another window was in front
            m_focusBeforeRun->setFocus();
    });
}

QPushButton *CalculationStatus::calculateButton(const QString &name)
{
    QPushButton *command = button(name, GetResString(Text::Calculate));
    m_calculate.append(command);
    m_focusBeforeRun = command;
    disableDuringRuns(command);
    showCurrent(m_current);
    return command;
}

void CalculationStatus::showCurrent(bool resultsCurrent)
{
    m_current = resultsCurrent;
    for (QWidget *command : m_calculate)
        mark(command, "stale", resultsCurrent ? "" : m_tint);
}

// The progress has the focus of a command while that is disabled. Qt would pass it on to the next entry box and select
// its text, for the next key to replace.
void CalculationStatus::showRunning(bool running)
{
    QWidget *focus = window()->focusWidget();
    if (running && m_notDuringRuns.contains(focus)) {
        m_focusBeforeRun = focus;
        m_progress->setFocus();
    }
    for (QWidget *command : m_notDuringRuns)
        command->setEnabled(!running);
    if (!running && (focus == m_progress || focus == m_cancel))
        m_focusBeforeRun->setFocus();
    m_progress->setFixedWidth(running ? progressWidth : 0);
    m_cancel->setVisible(running);
}
