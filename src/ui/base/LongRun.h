#pragma once

#include "core/base/RunControl.h"

#include <QTimer>
#include <functional>
#include <memory>

// Work in a thread of its own, one at a time, beside a window that stays alive. The work gets copies of all that it
// needs and returns how its results are taken over; that is then done in the window's thread. Its failure is shown
// there too.
//
// Short work is over before start returns. After Cancel, or when the owner is gone, the results are dropped; nobody
// waits for the thread, which ends as soon as it asks whether to proceed.
class LongRun : public QObject
{
    Q_OBJECT

public:
    using Outcome = std::function<void()>;

    explicit LongRun(QObject *owner = nullptr);
    ~LongRun() override;

    bool isRunning() const { return m_work != nullptr; }
    void start(const std::function<Outcome(RunControl &)> &work); // does nothing while other work runs
    void cancel();

signals:
    void progressed(double done); // from 0 to 1, while it takes longer
    void ended();                 // the results were taken over or dropped

private:
    struct Work;
    void finish();

    std::shared_ptr<Work> m_work;
    QTimer m_timer;
};
