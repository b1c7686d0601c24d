#!/usr/bin/env bash
# The long runs of ./check --all: everything once more under the sanitisers.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/setup.sh

build sanitize build-sanitize
say "Running the tests under the sanitisers"
ctest --test-dir build-sanitize --output-on-failure -j "$(nproc)"
