#!/usr/bin/env bash
# Runs the worked examples of a file through the calculation and tells the first value that differs in each.
#   ./cases.sh tests/cases/fixtures/borehole.json
set -euo pipefail
file=$(realpath -- "${1:?which file}")
cd "$(dirname "$0")"

cmake/build.sh cases >&2
exec build/tests/cases "$file"
