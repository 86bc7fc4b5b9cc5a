#!/usr/bin/env bash
# Makes sure that the game can be built here: installs what is missing (Debian packages), then builds.
# Sourced by ./play and ./test; expects `build_folder` and, where wanted, `build_options`.
set -euo pipefail
cd -P "$(dirname "${BASH_SOURCE[0]}")/.."

packages=(
  clang-19 libclang-rt-19-dev mold ninja-build cmake ccache pkg-config
  libsdl2-dev libsdl2-mixer-dev libvorbis-dev libepoxy-dev libgl1-mesa-dri
  libglm-dev librecast-dev libfreetype-dev libharfbuzz-dev libwebp-dev libpng-dev
  nlohmann-json3-dev libfmt-dev libspdlog-dev doctest-dev
  libcurl4-openssl-dev libssl-dev libarchive-dev libcpp-httplib-dev libsqlite3-dev libnotify-bin
)

fail() {
  echo "$1" >&2
  exit 1
}

install_missing() {
  command -v dpkg-query >/dev/null || fail "This script installs Debian packages; install these by hand: ${packages[*]}"
  local missing=()
  for package in "${packages[@]}"; do
    [[ "$(dpkg-query -W -f='${Status}' "$package" 2>/dev/null)" == *" ok installed" ]] || missing+=("$package")
  done
  ((${#missing[@]})) || return 0
  echo "Installing ${#missing[@]} packages (once) ..."
  local as_root=()
  ((EUID == 0)) || {
    as_root=(sudo)
    command -v sudo >/dev/null && sudo true ||
      fail "This needs root's rights. As root (su -) run the following, then start again:
apt-get update; apt-get install --no-install-recommends ${missing[*]}"
  }
  local log
  log=$(mktemp)
  "${as_root[@]}" apt-get update >"$log" 2>&1 || true  # a source of another program may be gone
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}" >"$log" 2>&1 ||
    fail "Packages can't be installed; is the network up? ($(grep -m 1 '^E:' "$log" || tail -n 1 "$log"))"
  rm -f "$log"
}

build() {
  local free
  free=$(df -Pm . | awk 'NR == 2 { print $4 }')
  ((free > 1500)) || [[ -d "$build_folder" ]] || fail "The disk is full: building needs 1.5 GB, $free MB are free."
  local log="$build_folder/build.log"
  { mkdir -p "$build_folder" && touch "$log"; } 2>/dev/null ||
    fail "The folder \"$build_folder\" can't be written. If it belongs to root, run as root: chown -R $(id -un) '$PWD/$build_folder'"
  # A build from before the project was moved can't be used any more.
  grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$build_folder/CMakeCache.txt" || rm -f "$build_folder/build.ninja"
  [[ -f "$build_folder/build.ninja" ]] || {
    echo "Preparing the first build ..."
    cmake --fresh -S . -B "$build_folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 \
      "${build_options[@]}" >"$log" 2>&1 || fail "The build can't be prepared: $(grep -m 1 -A 3 'Error' "$log" || tail -n 1 "$log")"
  }
  # Shown only when the build takes longer. Ctrl+C doesn't reach a background job, so it checks that this script runs.
  (
    sleep 3 &>/dev/null
    kill -0 $$ && echo "Building (the first time takes some minutes) ..."
    while [[ -t 1 ]] && sleep 1 && kill -0 $$; do
      printf '%s\r' "$(tail -n 1 "$log" | grep -oE '^\[[0-9]+/[0-9]+\]')"
    done
  ) 2>/dev/null &
  local notice=$! is_built=yes
  ninja -C "$build_folder" "$@" >"$log" 2>&1 || is_built=no
  kill "$notice" 2>/dev/null || true
  [[ ! -t 1 ]] || printf '\e[K'
  [[ $is_built == yes ]] || {
    grep -E 'error|FAILED' "$log" | head -n 20 >&2 || true  # finds nothing when the build was stopped
    fail "The build failed; its whole output is in $log"
  }
}

build_options=("${build_options[@]:-}")
[[ -n "${build_options[0]}" ]] || build_options=()
[[ "$PWD" != *"["*"]"* ]] || fail "CMake takes the brackets in \"$PWD\" for a pattern: please rename that folder."
install_missing
