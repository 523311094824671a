#!/usr/bin/env bash
# Installs missing packages, builds Korvane in the folder program/ and starts it. Arguments are passed to Korvane.
# Files in program/ that you have changed stay as they are. Without a display, the script saves pictures of all windows
# instead.
set -euo pipefail
cd "$(dirname "$0")"

if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
    cmake/build.sh korvane
    exec program/korvane "$@"
fi
cmake/build.sh korvane test_tour
build/tests/test_tour --gtest_brief=1
echo "There is no display here to start Korvane on. Pictures of its windows lie in $PWD/build/tour"
