#!/usr/bin/env bash
# Runs the worked examples of a file through the calculation and tells the first value that differs in each.
#   ./cases.sh tests/core/design/fixtures/borehole.json
set -euo pipefail
file=$(realpath -- "${1:?which file}")
cd "$(dirname "$0")"
mkdir -p build
{ cmake --preset release && cmake --build build --target cases; } >build/cases.log 2>&1 || { cat build/cases.log >&2; exit 2; }
exec build/tests/cases "$file"
