#!/usr/bin/env bash
# Builds Korvane into program/ and starts it; installs what is missing. Arguments go to the program.
# Files in program/ that you changed stay as they are. Without a display it takes pictures of all windows instead.
set -euo pipefail
cd "$(dirname "$0")"

if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
    cmake/build.sh korvane
    exec program/korvane "$@"
fi
cmake/build.sh korvane test_tour
build/tests/test_tour --gtest_brief=1
echo "There is no display here to start Korvane on. Pictures of its windows lie in $PWD/build/tour"
