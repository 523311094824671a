#pragma once

#include <csignal>
#include <cstdlib>
#include <string_view>
#include <unistd.h>

// Aborts the program unless this function is called again within the given time. A debugger then shows where the
// program hangs.
inline void restartWatchdog(unsigned seconds)
{
    std::signal(SIGALRM, [](int) {
        constexpr std::string_view verdict = "the last step hangs\n";
        [[maybe_unused]] const auto written = write(STDERR_FILENO, verdict.data(), verdict.size());
        std::abort();
    });
    alarm(seconds);
}
