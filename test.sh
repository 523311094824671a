#!/usr/bin/env bash
# Installs missing packages, builds everything and runs all tests. No display is needed. Arguments are passed to ctest:
#   ./test.sh -R Piping
set -euo pipefail
cd "$(dirname "$0")"

cmake/build.sh
ctest --preset release -j "$(nproc)" "$@"
