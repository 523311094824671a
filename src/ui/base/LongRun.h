#pragma once

#include "core/base/RunControl.h"

#include <QTimer>
#include <functional>
#include <memory>

// Runs long work in another thread, so that the user can go on using the window. Only one piece of work runs at a time.
// The work gets copies of all data that it needs. It returns a function that stores its results. This function is
// called in the thread of the window. If the work fails, the user sees a message.
//
// start() waits for a moment, so short work is finished when start() returns. If the run is cancelled or this object is
// deleted, the results are dropped. The thread then ends when the work next calls RunControl::proceed.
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
    void progressed(double done); // `done` goes from 0 to 1; short work ends without this signal
    void ended();                 // the results were stored or dropped

private:
    struct Work;
    void storeResultsAndEnd();

    std::shared_ptr<Work> m_work;
    QTimer m_timer;
};
