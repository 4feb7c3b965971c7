# Sourced by ./run, ./test and .ci/run: changes to the project's root folder and defines common functions.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# The tests write files and wait for the disk at each start: in memory this takes a third less time.
if [ -z "${TMPDIR:-}" ] && [ -w /dev/shm ] && [ "$(df --output=avail /dev/shm | tail -n 1)" -gt 4000000 ]; then
  export TMPDIR=/dev/shm
fi

# Compilers and tests allocate memory all the time: with large pages, they take up to a fifth less time.
export GLIBC_TUNABLES=${GLIBC_TUNABLES:-glibc.malloc.hugetlb=1}

# ccache stores its files in the home folder, which may be missing or read-only in a container.
[ -w "${HOME:=/}" ] || export HOME CCACHE_DIR="${CCACHE_DIR:-$PWD/build/ccache}"

# Installs missing Debian packages (packages.txt). On other systems, the same tools have to be installed by hand.
install_packages() {
  local missing install output as_root=()
  if ! command -v dpkg-query >/dev/null; then
    echo "Debian 12 or 13 is expected, which has what packages.txt names. Going on with the tools that are here."
    missing=$(for tool in clang++-19 mold cmake ninja ccache python3; do command -v $tool >/dev/null || echo $tool; done)
    [ -z "$missing" ] || { echo "These are missing:" $missing; exit 1; }
    return
  fi
  # "ii" means installed, "hi" installed and held at its version.
  missing=$(dpkg-query -W -f '${Package} ${db:Status-Abbrev}\n' 2>/dev/null |
    awk 'NR == FNR { if ($2 ~ /^.i$/) have[$1] = 1; next } !have[$1]' - packages.txt | paste -sd' ')
  [ -n "$missing" ] || return 0
  echo "Installing $(wc -w <<<"$missing") packages, once: $missing"
  install="apt-get update -qq && apt-get install -y -qq --no-install-recommends $missing"
  [ "$(id -u)" = 0 ] || as_root=(sudo)
  # apt-get doesn't wait while another installation is running, but fails with this message (in English because of
  # LC_ALL=C).
  until output=$("${as_root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive sh -c "$install" 2>&1); do
    if ! grep -q 'Could not get lock' <<<"$output"; then
      tail -n 40 <<<"$output"
      echo "The packages are not installed. Root can do it: $install"
      exit 1
    fi
    echo "Waiting for the system, which installs something else."
    sleep 30
  done
}

# Shows the progress of ninja from its output: on a terminal at each step, otherwise twice a minute.
show_progress() {
  local line told=$SECONDS
  while IFS= read -r line; do
    [[ $line =~ ^\[([0-9]+)/([0-9]+)\] ]] || continue
    if [ -t 1 ]; then
      printf '\rBuilding: %s of %s steps' "${BASH_REMATCH[@]:1}"
    elif [ $((SECONDS - told)) -ge 30 ]; then
      echo "Building: ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]} steps"
      told=$SECONDS
    fi
  done
  [ ! -t 1 ] || printf '\r\033[K'
}

# configure_project [--preset NAME]   locks the build folder, since only one build can run at a time, and updates its
# list of targets, so that a new folder of tests becomes a program.
configure_project() {
  preset=dev folder=build
  if [ "${1:-}" = --preset ]; then preset=$2; folder=build-$2; fi
  if [[ $PWD =~ [][\'\"\&\;#\$] ]]; then
    echo "This folder needs another name: ninja can't build in $PWD, which has one of [ ] ' \" & ; # \$ in it."
    exit 1
  fi
  install_packages
  mkdir -p "$folder"
  exec 9>"$folder/.lock"
  flock -n 9 || { echo "Waiting for another build to end."; flock 9; }
  # If the project was copied or moved, the build folder still refers to the old location, so it is rebuilt completely.
  [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null)" -ef . ] ||
    rm -rf "$folder"/{CMakeCache.txt,CMakeFiles,batches.cmake,build.ninja}
  if [ ! -f "$folder/build.ninja" ] || [ CMakeLists.txt -nt "$folder/build.ninja" ]; then
    cmake --preset "$preset" >"$folder/configure.log" 2>&1 || { tail -n 40 "$folder/configure.log"; exit 1; }
  fi
  ninja -C "$folder" build.ninja >"$folder/configure.log" 2>&1 || { tail -n 40 "$folder/configure.log"; exit 1; }
}

# build_project [--preset NAME] target…   shows the progress and any errors.
build_project() {
  local preset folder is_renewed=
  configure_project "$@"
  if [ "${1:-}" = --preset ]; then shift 2; fi
  # Programs with a window need their library beside them, and editors need the compile commands.
  until ninja -C "$folder" ${1:+window compile_commands} "$@" 2>&1 | tee "$folder/last.log" | show_progress; do
    # If the system's headers or compiler were updated, ninja doesn't notice, since packages contain files with old
    # dates.
    if [ -z "$is_renewed" ] && grep -qE "error: .*(\.pch'|PCH file)" "$folder/last.log"; then
      find "$folder" -name '*.pch' -delete
      is_renewed=1
      continue
    fi
    # After a failed step, ninja prints its command and then its output.
    awk '/error:|undefined (reference|symbol)|^mold: /
         /^FAILED: / { said = NR + 2 }
         NR == said && /^(\[|ninja: )/ { print "A step ended without a word, as it does when memory runs out." }' \
      "$folder/last.log" | sort -u | awk 'NR <= 40' | grep . || tail -n 40 "$folder/last.log"
    echo "The build failed; its whole output: $folder/last.log. The next build continues where this one stopped."
    exit 1
  done
}
