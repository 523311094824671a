#include "LongRun.h"

#include "platform/Dialogs.h"

#include <QPointer>
#include <QSemaphore>
#include <QThreadPool>
#include <atomic>

static constexpr int waitAtStart = 60, checkInterval = 10; // in milliseconds
static constexpr int checksPerProgressSignal = 5;

struct LongRun::Work : RunControl {
    std::atomic<double> done = 0;
    std::atomic<bool> cancelled = false;
    Outcome outcome;
    QSemaphore finished;

    bool proceed(double part) override
    {
        done = part;
        return !cancelled;
    }
};

LongRun::LongRun(QObject *owner) : QObject(owner)
{
    m_timer.setInterval(checkInterval);
    connect(&m_timer, &QTimer::timeout, this, [this, checks = 0]() mutable {
        if (m_work->finished.tryAcquire())
            storeResultsAndEnd();
        else if (++checks % checksPerProgressSignal == 0)
            emit progressed(m_work->done);
    });
}

LongRun::~LongRun()
{
    if (isRunning())
        m_work->cancelled = true;
}

void LongRun::start(const std::function<Outcome(RunControl &)> &work)
{
    if (isRunning())
        return;
    m_work = std::make_shared<Work>();
    // The thread shares the ownership, because it may go on after the run was cancelled.
    QThreadPool::globalInstance()->start([work, shared = m_work] {
        try {
            shared->outcome = work(*shared);
        } catch (...) {
            shared->outcome = [error = std::current_exception()] { std::rethrow_exception(error); };
        }
        shared->finished.release();
    });
    if (m_work->finished.tryAcquire(1, waitAtStart)) {
        storeResultsAndEnd();
    } else {
        emit progressed(0);
        m_timer.start();
    }
}

void LongRun::cancel()
{
    if (!isRunning())
        return;
    m_timer.stop();
    m_work->cancelled = true;
    m_work.reset();
    emit ended();
}

void LongRun::storeResultsAndEnd()
{
    m_timer.stop();
    const Outcome outcome = std::exchange(m_work, nullptr)->outcome;
    const QPointer self = this;
    runAndShowError([&] { outcome(); });
    if (self && !isRunning()) // outcome() may have deleted this object or started other work
        emit ended();
}
