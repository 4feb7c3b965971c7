# Sourced by ./run, ./test and .ci/run: goes to the project's root and offers its common steps.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# Installs the Debian packages that are missing (packages.txt).
install_packages() {
  local stamp=build/.packages missing
  [ -f "$stamp" ] && [ "$stamp" -nt packages.txt ] && return
  mkdir -p build
  missing=$(dpkg-query -W -f '${Package} ${db:Status-Abbrev}\n' 2>/dev/null |
    awk 'NR == FNR { if ($2 == "ii") have[$1] = 1; next } !have[$1]' - packages.txt)
  if [ -n "$missing" ]; then
    echo "Installing" $missing
    local as_root=(); [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >build/packages.log 2>&1 ||
      { tail -n 20 build/packages.log; exit 1; }
  fi
  touch "$stamp"
}

# build_project [--preset NAME] target…   one builder at a time; says only what went wrong.
build_project() {
  local preset=dev folder=build
  if [ "${1:-}" = --preset ]; then preset=$2; folder=build-$2; shift 2; fi
  install_packages
  mkdir -p "$folder"
  exec 9>"$folder/.lock"
  flock 9
  if [ ! -f "$folder/build.ninja" ] || [ CMakeLists.txt -nt "$folder/build.ninja" ]; then
    cmake --preset "$preset" >"$folder/configure.log" 2>&1 || { tail -n 40 "$folder/configure.log"; exit 1; }
  fi
  [ -t 1 ] && echo "Building…"
  if ! ninja -C "$folder" "$@" >"$folder/last.log" 2>&1; then
    grep -E 'error:|undefined (reference|symbol)|ninja: error' "$folder/last.log" | sort -u | head -n 40
    echo "The build failed; its whole output: $folder/last.log"
    exit 1
  fi
}
