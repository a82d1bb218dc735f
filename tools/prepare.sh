# What ./play and ./test share: installing what is missing, and building. They source it with `root` set to the
# project's folder. Exit statuses: 1 it failed, 2 it was asked for what isn't there, 3 something can't be had.

Refuse() {  # STATUS SENTENCE
  echo "$(basename "$0"): $2" >&2
  exit "$1"
}

# Debian 12, 13 and Ubuntu 24.04 call them the same. SDL brings the graphics libraries, also those that draw
# without a graphics card.
packages=(cmake ninja-build ccache mold pkgconf
  libsdl2-dev libgles-dev libpng-dev libturbojpeg0-dev libfreetype-dev libharfbuzz-dev libpugixml-dev nlohmann-json3-dev
  libcurl4-openssl-dev libzstd-dev libfluidsynth-dev timgm6mb-soundfont fonts-droid-fallback
  librsvg2-dev libcairo2-dev)

# The compiler of the first of these versions that is there, or can be.
compilers=(19 22 21 20 18 17 16)
PackagesOfCompiler() { echo "clang-$1 libclang-rt-$1-dev llvm-$1"; }

FirstCompiler() {  # COMMAND: says yes to the name of a package
  local version
  for version in "${compilers[@]}"; do
    "$@" "clang-$version" >/dev/null 2>&1 && echo "$version" && return
  done
}

Missing() {  # PACKAGE...
  local -x LC_ALL=C
  comm -13 <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "$@" 2>/dev/null | sed -n 's/^installed //p' |
             sort -u) <(printf '%s\n' "$@" | sort -u)
}

InstallWhatIsMissing() {  # PACKAGE... besides the common ones
  command -v apt-get dpkg-query >/dev/null || Refuse 3 "this needs Debian or Ubuntu: there is no apt-get here"
  packages+=("$@")
  local missing
  compiler=$(FirstCompiler command -v)
  missing=$(Missing "${packages[@]}" $(PackagesOfCompiler "${compiler:-19}"))
  [ -n "$missing" ] || return 0

  echo "Installing what is missing (a few minutes, this once):" $missing
  local log=$root/build/install.log
  local apt=(env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -q -o DPkg::Lock::Timeout=300)
  mkdir -p "$root/build"
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null && sudo true || Refuse 3 "only root can install packages"
    apt=(sudo "${apt[@]}")
  fi
  "${apt[@]}" update >"$log" 2>&1 </dev/null
  [ -n "$compiler" ] || compiler=$(FirstCompiler apt-cache show)
  [ -n "$compiler" ] || Refuse 3 "$(WhyNot "$log" "no clang of version 16 or later is offered here")"
  missing=$(Missing "${packages[@]}" $(PackagesOfCompiler "$compiler"))
  "${apt[@]}" install -y --no-install-recommends $missing >>"$log" 2>&1 </dev/null ||
    Refuse 3 "$(WhyNot "$log" "$(sed -n 's/^E: //p' "$log" | head -1)")"
  rm -f "$root"/build/*/build.ninja  # it knows what was there before
}

WhyNot() {  # LOG SENTENCE
  if grep -qE 'Could not (resolve|connect)|Temporary failure|Unable to connect|unreachable' "$1"; then
    echo "can't reach the package servers; is there a network? (build/install.log tells more)"
  else
    echo "can't install the packages: $2 (build/install.log tells more)"
  fi
}

Build() {  # FOLDER TARGET [OPTION...]: in build/FOLDER
  local folder=$root/build/$1 target=$2
  shift 2
  # A project that was moved or copied begins anew.
  grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$folder/CMakeCache.txt" || rm -rf "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    mkdir -p "$folder"
    cmake -S "$root" -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER="clang++-$compiler" "$@" >"$folder/cmake.log" 2>&1 ||
      { cat "$folder/cmake.log" >&2; Refuse 1 "CMake found a fault, see above"; }
  fi
  if [ -t 1 ]; then
    ninja -C "$folder" "$target"
  else
    ninja -C "$folder" --quiet "$target" 2>&1 | grep -v '^ninja: no work to do' >&2
    [ "${PIPESTATUS[0]}" = 0 ]
  fi || Refuse 1 "it doesn't build, see above"
}
