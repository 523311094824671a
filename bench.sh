#!/usr/bin/env bash
# Builds and runs the benchmarks; installs what is missing. Arguments go to them: --benchmark_filter=Start
set -euo pipefail
cd "$(dirname "$0")"

cmake/build.sh korvane_bench
build/tests/korvane_bench "$@"
