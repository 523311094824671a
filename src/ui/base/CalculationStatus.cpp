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
    // showProgressAndDisableCommands() gives the bar the focus just before the bar appears. A hidden bar couldn't get
    // it. So between runs, the bar isn't hidden, but 0 pixels wide.
    m_progress->setFocusPolicy(Qt::ClickFocus);
    m_progress->setFixedSize(0, 8);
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
        showProgressAndDisableCommands(true);
    });
    connect(&run, &LongRun::ended, this, [this] { showProgressAndDisableCommands(false); });
    // The bar gives the focus back when the run ends. But if the user is in another window at that time, Qt gives the
    // focus to the bar again when the user returns, and only then can the bar give it back.
    connect(qApp, &QApplication::focusChanged, this, [this](const QWidget *, const QWidget *now) {
        if (now == m_progress && !run.isRunning())
            m_focusBeforeRun->setFocus();
    });
}

QPushButton *CalculationStatus::calculateButton(const QString &name)
{
    QPushButton *command = button(name, GetResString(Text::Calculate));
    m_calculate.append(command);
    m_focusBeforeRun = command; // gets the focus after a run that began while no command had it
    disableDuringRuns(command);
    setResultsCurrent(m_current);
    return command;
}

void CalculationStatus::setResultsCurrent(bool resultsCurrent)
{
    m_current = resultsCurrent;
    for (QWidget *command : m_calculate) {
        mark(command, "stale", resultsCurrent ? "" : m_tint);
        command->setAccessibleDescription(resultsCurrent ? QString() : GetResString(Text::ResultsOutOfDate));
    }
}

// Shows the progress and the Cancel button during a run, and disables commands such as Calculate. If one of these
// commands has the focus, the progress bar takes the focus until the run ends. Otherwise Qt would give the focus to the
// next entry box and select its text, and the next key would replace this text.
void CalculationStatus::showProgressAndDisableCommands(bool running)
{
    QWidget *focus = window()->focusWidget();
    if (running && m_disabledDuringRuns.contains(focus)) {
        m_focusBeforeRun = focus;
        m_progress->setFocus();
    }
    for (QWidget *command : m_disabledDuringRuns)
        command->setEnabled(!running);
    if (!running && (focus == m_progress || focus == m_cancel))
        m_focusBeforeRun->setFocus();
    m_progress->setFixedWidth(running ? progressWidth : 0);
    m_cancel->setVisible(running);
}
