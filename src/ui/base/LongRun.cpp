#include "LongRun.h"

#include "platform/Dialogs.h"

#include <QCoreApplication>
#include <QPointer>
#include <QSemaphore>
#include <QThreadPool>
#include <atomic>

static constexpr int waitAtStart = 60, checkInterval = 10; // in milliseconds
static constexpr int checksPerProgressSignal = 5;

// What the thread of the calculation and that of the window share.
struct LongRun::Run : RunControl {
    explicit Run(const LongWork &startedWork) : work(startedWork) {}

    const LongWork work;
    std::atomic<double> done = 0;
    std::atomic<bool> cancelled = false;
    LongWork::ResultsOfAnyType results;
    std::exception_ptr failure;
    QSemaphore finished; // released when `results` or `failure` is set

    bool proceed(double part) override
    {
        done = part;
        return !cancelled;
    }
};

// Returns the threads for calculations. Qt draws the windows with the threads of its global pool, and on a computer
// with few cores, calculations would take all of them.
static QThreadPool &calculationThreads()
{
    static constexpr int leastThreads = 8;
    static QThreadPool *const threads = [] {
        auto *pool = new QThreadPool(qApp);
        pool->setMaxThreadCount(std::max(leastThreads, QThread::idealThreadCount()));
        return pool;
    }();
    return *threads;
}

LongRun::LongRun(QObject *owner) : QObject(owner)
{
    m_timer.setInterval(checkInterval);
    connect(&m_timer, &QTimer::timeout, this, [this, checks = 0]() mutable {
        if (m_run->finished.tryAcquire())
            storeResultsAndEnd();
        else if (++checks % checksPerProgressSignal == 0)
            emit progressed(m_run->done);
    });
}

LongRun::~LongRun()
{
    if (isRunning())
        m_run->cancelled = true;
}

void LongRun::startUnlessRunning(const LongWork &work)
{
    if (isRunning())
        return;
    m_run = std::make_shared<Run>(work);
    // The thread shares the ownership, because it may go on after the run was cancelled.
    calculationThreads().start([run = m_run] {
        try {
            run->results = run->work.calculate(*run);
        } catch (...) {
            run->failure = std::current_exception();
        }
        run->finished.release();
    });
    // Most calculations end within a moment. The window waits for that, so that no progress display flashes up.
    const bool hasEndedAtOnce = m_run->finished.tryAcquire(1, waitAtStart);
    if (hasEndedAtOnce) {
        storeResultsAndEnd();
    } else {
        emit progressed(0);
        m_timer.start(); // checks regularly whether the calculation has ended, and then stores its results
    }
}

void LongRun::cancel()
{
    if (!isRunning())
        return;
    m_timer.stop();
    m_run->cancelled = true;
    m_run.reset();
    emit ended();
}

void LongRun::storeResultsAndEnd()
{
    m_timer.stop();
    const std::shared_ptr<Run> run = std::exchange(m_run, nullptr);
    const QPointer self = this;
    runAndShowError([&] {
        if (run->failure)
            std::rethrow_exception(run->failure);
        run->work.store(run->results);
    });
    if (self && !isRunning()) // store() may have deleted this object or started other work
        emit ended();
}
