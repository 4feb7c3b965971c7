#!/usr/bin/env bash
# fuzz.sh [SECONDS [JOBS]]   damages battle data under a fuzzer, with all checks on. What breaks the rules or the
# program is left in build-fuzz/found/; build-fuzz/fuzz FILE tries it again.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/../../../.."
here=tests/source/Battle/DataImport
flags="-O2 -gline-tables-only -fsanitize=fuzzer-no-link,address,undefined -fno-sanitize-recover=undefined"
flags+=" -fno-sanitize-coverage=trace-cmp -fsanitize-address-use-after-return=never"
cmake --preset dev -B build-fuzz -DCMAKE_CXX_FLAGS="$flags" >/dev/null
ninja --quiet -C build-fuzz objects_battle objects_engine_core
clang++-19 -std=c++20 -I. $flags -fsanitize=fuzzer -fuse-ld=mold -o build-fuzz/fuzz $here/{Fuzz,DamagedData}.cpp \
  $(find build-fuzz/CMakeFiles/objects_{battle,engine_core}.dir -name '*.o') -lfmt

mkdir -p build-fuzz/{seeds,corpus,found}
for file in $(ls build-fuzz/found); do  # mended since?
  build-fuzz/fuzz build-fuzz/found/$file &>/dev/null && rm build-fuzz/found/$file
done
for file in Assets/Samples/battle/*.json; do { basename $file; cat $file; } >build-fuzz/seeds/$(basename $file); done
for file in Assets/Samples/battles/*.json; do { echo battle.json; cat $file; } >build-fuzz/seeds/$(basename $file); done
export ASAN_OPTIONS=malloc_context_size=4
build-fuzz/fuzz -fork=${2:-2} -max_total_time=${1:-60} -ignore_crashes=1 -ignore_timeouts=1 -ignore_ooms=1 \
  -timeout=60 -report_slow_units=60 -rss_limit_mb=2000 -max_len=20000 -close_fd_mask=3 \
  -artifact_prefix=build-fuzz/found/ build-fuzz/corpus build-fuzz/seeds 2>build-fuzz/fuzz.log || true
[ -z "$(ls build-fuzz/found)" ] || { echo "Found:"; ls build-fuzz/found; exit 1; }
