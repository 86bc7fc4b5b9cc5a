#!/usr/bin/env bash
# Starts the compiler through ccache, where present. Writes a checksum of its content beside each precompiled header, so
# that several checkouts share what they compile.
command -v ccache >/dev/null || exec "$@"
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime CCACHE_PCH_EXTSUM=1
export CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=$root CCACHE_DEPEND=1

# Relative paths are the same in every checkout.
set -- "${@/#$PWD\//}"
[[ " $* " == *" -emit-pch "* ]] || exec ccache "$@"
"$@" || exit
arguments=()
while (($#)); do
  case "$1" in
    -o) output=$2; shift ;;
    -MF | -MT) shift ;;
    -Xclang) [[ "$2" == -emit-pch ]] && shift || arguments+=("$1") ;;
    -MD | -c) ;;
    *) arguments+=("$1") ;;
  esac
  shift
done
"${arguments[@]}" -E -P | sha1sum >"$output.sum"
