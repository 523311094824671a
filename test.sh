#!/usr/bin/env bash
# Builds everything and runs every test without a display; installs what is missing. Arguments go to ctest: -R Piping
set -euo pipefail
cd "$(dirname "$0")"

cmake/build.sh
ctest --preset release -j "$(nproc)" "$@"
