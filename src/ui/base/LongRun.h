#pragma once

#include "core/base/RunControl.h"

#include <QTimer>
#include <concepts>
#include <functional>
#include <memory>

// Long work in two steps. `calculate` runs in another thread, so it must use copies of all data that it needs. `store`
// then gets its results. It runs in the thread of the window and may change the document.
//
//     run.startUnlessRunning({[design = m_document](RunControl &control) { return calculateField(design, control); },
//                             [this](const FieldResults &results) { showResults(results); }});
struct LongWork {
    LongWork() = default; // there is nothing to do
    template <std::invocable<RunControl &> Calculate, class Store>
    LongWork(Calculate calculateResults, Store storeResults)
    {
        using Results = std::invoke_result_t<Calculate, RunControl &>;
        calculate = [calculateResults](RunControl &control) {
            return std::make_shared<Results>(calculateResults(control));
        };
        store = [storeResults](const ResultsOfAnyType &results) {
            storeResults(std::move(*std::static_pointer_cast<Results>(results)));
        };
    }

    using ResultsOfAnyType = std::shared_ptr<void>; // a pointer, because the results can be very large
    std::function<ResultsOfAnyType(RunControl &)> calculate;
    std::function<void(const ResultsOfAnyType &)> store;
};

// Runs long work in another thread, so that the user can go on using the window. Only one piece of work runs at a time.
// If the work fails, the user sees a message.
//
// startUnlessRunning() waits for a moment, so short work is finished when it returns. If the run is cancelled or this
// object is deleted, the results are dropped. The thread then ends when the work next calls RunControl::proceed.
class LongRun : public QObject
{
    Q_OBJECT

public:
    explicit LongRun(QObject *owner = nullptr);
    ~LongRun() override;

    bool isRunning() const { return m_run != nullptr; }
    void startUnlessRunning(const LongWork &work); // does nothing while other work runs
    void cancel();

signals:
    void progressed(double done); // `done` goes from 0 to 1; short work ends without this signal
    void ended();                 // the results were stored or dropped

private:
    struct Run;
    void storeResultsAndEnd();

    std::shared_ptr<Run> m_run; // null if nothing runs
    QTimer m_timer;
};
