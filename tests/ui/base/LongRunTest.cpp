/*
 * Puts slow, quick, cancelled and throwing work through one LongRun and checks what comes back to
 * the window through the event loop. The counters run on from step to step, so an expected number
 * includes what the earlier steps added.
 */
#include "support/DialogScript.h"
#include "support/Widgets.h"
#include "ui/base/LongRun.h"

#include "core/base/RuntimeError.h"

#include <QTest>
#include <QThreadPool>
#include <gtest/gtest.h>

TEST(LongRun, LeavesTheWindowAliveAndIsCancelledAtOnce)
{
    QObject window;
    LongRun run(&window);
    double shown = 0;
    int taken = 0, ended = 0;
    QObject::connect(&run, &LongRun::progressed, &run, [&](double done) { shown = std::max(shown, done); });
    QObject::connect(&run, &LongRun::ended, &run, [&] { ++ended; });
    const auto take = [&](int number) { taken += number; };
    const auto calculateSlowly = [](RunControl &control) {
        control.proceed(0.5);
        QThread::msleep(200);
        return 1;
    };
    const LongWork slow(calculateSlowly, take);
    run.startUnlessRunning(slow);
    EXPECT_TRUE(run.isRunning());
    run.startUnlessRunning({[](RunControl &) { return 100; }, take}); // ignored, because other work runs
    EXPECT_TRUE(waitFor([&] { return !run.isRunning(); }));
    EXPECT_EQ(shown, 0.5);
    EXPECT_EQ(taken, 1);

    run.startUnlessRunning(slow);
    run.cancel();
    EXPECT_FALSE(run.isRunning());
    // One end came from the finished run, the other from cancel(), which reports it before it
    // returns.
    EXPECT_EQ(ended, 2);
    run.startUnlessRunning({[](RunControl &) { return 1; }, take}); // finished when start() returns
    EXPECT_EQ(taken, 2);

    DialogScript dialogs;
    dialogs.message("Division by zero - 11", QMessageBox::Warning);
    run.startUnlessRunning({[](RunControl &) -> int { throw RuntimeError(RuntimeError::DivisionByZero); }, take});

    // Cancelled work may still be asleep in its pool thread, so wait for the thread first and then
    // let the event loop deliver anything it posted.
    qApp->findChild<QThreadPool *>()->waitForDone();
    QTest::qWait(100);
    EXPECT_EQ(taken, 2); // the cancelled work added nothing
}
