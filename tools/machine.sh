# Functions shared by the scripts at the root: they install missing packages, and build what has changed.

caller=$PWD
cd "$(dirname "${BASH_SOURCE[0]}")/.."
# a normal user's path lacks ldconfig; errors_in and show_progress expect English messages
export PATH="$PATH:/usr/sbin:/sbin" DOTNET_CLI_UI_LANGUAGE=en DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
# Some users disable the rules of all languages for every .NET program, but the game formats its texts by them.
unset DOTNET_SYSTEM_GLOBALIZATION_INVARIANT
# Without a graphics card, textures are in main memory, which Linux allocates much faster in huge pages.
export GLIBC_TUNABLES="${GLIBC_TUNABLES:+$GLIBC_TUNABLES:}glibc.malloc.hugetlb=1"
# dotnet build can't run the baker if the name of the folder for temporary files contains a space
[[ ${TMPDIR:-} != *" "* ]] || export TMPDIR=/tmp

stop() {
  echo "$*" >&2
  exit 1
}

# may_install PACKAGE...: asks first in a terminal, because packages change the whole machine
may_install() {
  [ -t 0 ] && [ -t 2 ] || return 0
  local answer
  read -r -p "Skelmoor needs packages of your system: $*. Install them now? [Y/n] " answer
  [[ $answer != [Nn]* ]]
}

# install PACKAGE...: returns 1 if that needs a password, and 2 if the user declines
install() {
  local as_root=(env)
  [ "$(id -u)" = 0 ] || as_root=(sudo -n)
  command -v apt-get >/dev/null && "${as_root[@]}" true 2>/dev/null || return 1
  may_install "$@" || return 2
  echo "Installing $* ..." >&2
  (
    # one at a time, because apt-get refuses to run twice; any file that all users can read works as a lock
    flock 9
    "${as_root[@]}" apt-get update -qq || true
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends -o DPkg::Lock::Timeout=300 "$@"
  ) </dev/null >/dev/null 2>&1 9<"$(command -v apt-get)"
}

# Ubuntu has the SDK among its own packages.
need_sdk() {
  dotnet --version >/dev/null || install dotnet-sdk-10.0 || stop "Please install the .NET 10 SDK first."
}

# need NAME PACKAGE...: installs the package if the library or command is missing; takes any number of pairs
need() {
  local libraries missing=()
  libraries=$(ldconfig -p || true)
  while [ $# -gt 0 ]; do
    [[ $libraries == *"$1"* ]] || command -v "$1" >/dev/null || missing+=("$2")
    shift 2
  done
  [ ${#missing[@]} -eq 0 ] || install "${missing[@]}" || stop "Please install first: ${missing[*]}"
}

# Installs the libraries that the game loads at runtime.
need_window_libraries() {
  [ "$(uname -s)" = Linux ] || return 0
  need libX11.so.6 libx11-6  libXext.so.6 libxext6  libXrender.so.1 libxrender1  libXrandr.so.2 libxrandr2 \
    libXinerama.so.1 libxinerama1  libXcursor.so.1 libxcursor1  libXi.so.6 libxi6  libGL.so.1 libgl1 "$@"
}

# Installs a virtual screen and a software graphics driver.
need_virtual_screen() {
  need_window_libraries Xvfb xvfb  xauth xauth  libGLX_mesa.so.0 libglx-mesa0 "$@"
}

on_virtual_screen() {
  if [ "$(uname -s)" = Linux ]; then
    # without -noreset the screen restarts when the last window closes, and windows can't open meanwhile
    xvfb-run -a -s "-screen 0 ${SCREEN:-1920x1080}x24 -noreset" "$@"
  else
    "$@"
  fi
}

# Installs a typeface for eastern languages, for the baker. It is optional, so the user is asked only once.
want_eastern_typeface() {
  local refused=src/Bake/obj/without-eastern-letters
  [ "$(uname -s)" = Linux ] && [ ! -e /usr/share/fonts/truetype/wqy/wqy-microhei.ttc ] && [ ! -e $refused ] || return 0
  install fonts-wqy-microhei || [ $? != 2 ] || { mkdir -p "${refused%/*}"; touch $refused; }
}

# errors_in LOG: prints a build's errors as "file: reason", or the whole log if there are none. MSB3073 only says that a command failed
errors_in() {
  # For the old tools of a Mac: bash would end the pattern below at a slash inside quotes, and sed needs the last semicolon.
  local errors folder=$PWD/
  errors=$(sed -En '/MSB3073/d; /: error/ { s/ *: error *:? */: /; s/ \[[^[]*proj\]$//; s/^ +//; p; }' "$1" | sort -u)
  [ -n "$errors" ] || errors=$(cat "$1")
  echo "${errors//"$folder"/}"
}

# Reads the build's output, and shows its progress in a terminal, or if shows_progress is set.
show_progress() {
  [ -n "${shows_progress:-}" ] || [ -t 2 ] || { cat >/dev/null; return; }
  echo "Building Skelmoor. The first time takes a minute or two."
  echo "  1/4 fetching packages"
  local line has_packages=
  while read -r line; do
    case $line in
      *"Restored "* | *"up-to-date for restore"*) [ -n "$has_packages" ] || echo "  2/4 compiling the engine"; has_packages=yes ;;
      "Baking"*) echo "  3/4 drawing pictures, making sounds and music" ;;
      "Baked"*) echo "  4/4 compiling the game" ;;
    esac
  done
}

# Runs a command that writes compiled files, and waits for any other build of this checkout first. Macs have no flock, so there it doesn't wait.
with_build_lock() {
  command -v flock >/dev/null || { "$@"; return; }
  mkdir -p src/Engine/obj
  (
    flock -n 9 || { echo "Waiting for another build of Skelmoor." >&2; flock 9; }
    # background processes of the command must not keep the lock
    "$@" 9>&-
  ) 9>src/Engine/obj/turn
}

# build FOLDER [SOLUTION]: builds the program in that folder, or the whole solution, if something has changed
build() {
  is_built "$@" || with_build_lock build_now "$@"
}

# is_built FOLDER [SOLUTION]: whether nothing has changed since the last build. dotnet build would take seconds to find out.
is_built() {
  local stamp="$1/obj/built${BakeContent:+-unbaked}"
  [ -e "$stamp" ] && [ -d "$1/bin/Release" ] && [ -z "$(find src content tools ${2:+tests "$2"} ./*.props global.json \
    \( -name obj -o -name bin \) -prune -o -cnewer "$stamp" -print -quit)" ]
}

build_now() {
  # the build that held the lock may have been the same
  is_built "$@" && return
  local stamp="$1/obj/built${BakeContent:+-unbaked}" log="$1/obj/build.log" project processes=1
  need_sdk
  want_eastern_typeface
  # created now, so that they don't count as a change later
  for project in src/*/ tools/*/ tests/*.Tests/; do mkdir -p "$project"{bin,obj}; done
  # changes during this build count for the next one
  touch "$stamp.$$"
  # the projects of a single program depend on each other, so more build processes wouldn't help
  [ -z "${2:-}" ] || processes=3
  dotnet build "${2:-$1}" -c Release "-m:$processes" -nodeReuse:false -v minimal -tl:off -clp:NoSummary 2>&1 | tee "$log" | show_progress >&2
  [ "${PIPESTATUS[0]}" = 0 ] || stop "$(errors_in "$log")"
  mv "$stamp.$$" "$stamp"
}
