#!/usr/bin/env bash
# Installs missing packages, then builds and runs the benchmarks. Arguments are passed to the benchmarks:
#   ./bench.sh --benchmark_filter=Start
set -euo pipefail
cd "$(dirname "$0")"

cmake/build.sh korvane_bench
build/tests/korvane_bench "$@"
