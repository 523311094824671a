#!/usr/bin/env bash
# Calculates the worked examples of a file. For each example that fails, prints the first value that differs.
#   ./cases.sh tests/cases/fixtures/borehole.json
set -euo pipefail
file=$(realpath -- "${1:?which file}")
cd "$(dirname "$0")"

cmake/build.sh cases >&2
exec build/tests/cases "$file"
