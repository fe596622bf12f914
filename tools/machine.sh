# Functions that the scripts at the root share: they install what this machine lacks, and build what has changed.

caller=$PWD
cd "$(dirname "${BASH_SOURCE[0]}")/.."
# an ordinary user's path lacks ldconfig; faults_in and tell_steps expect English messages
export PATH="$PATH:/usr/sbin:/sbin" DOTNET_CLI_UI_LANGUAGE=en DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
# Without a graphics card textures lie in ordinary memory. Linux allocates that many times faster in large pages.
export GLIBC_TUNABLES="${GLIBC_TUNABLES:+$GLIBC_TUNABLES:}glibc.malloc.hugetlb=1"

stop() {
  echo "$*" >&2
  exit 1
}

# may_install PACKAGE...: asks first if somebody sits at a terminal, since packages change the whole machine
may_install() {
  [ -t 0 ] && [ -t 2 ] || return 0
  local answer
  read -r -p "Skelmoor needs packages of your system: $*. Install them now? [Y/n] " answer
  [[ $answer != [Nn]* ]]
}

# install PACKAGE...: returns 1 if it can't install them without a password, and 2 if the user doesn't want them
install() {
  local as_root=(env)
  [ "$(id -u)" = 0 ] || as_root=(sudo -n)
  command -v apt-get >/dev/null && "${as_root[@]}" true 2>/dev/null || return 1
  may_install "$@" || return 2
  echo "Installing $* ..." >&2
  (
    # one at a time, for apt-get turns a second one away; any file that all can read serves as the lock
    flock 9
    "${as_root[@]}" apt-get update -qq || true
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends -o DPkg::Lock::Timeout=300 "$@"
  ) </dev/null >/dev/null 2>&1 9<"$(command -v apt-get)"
}

need_sdk() {
  dotnet --version >/dev/null || stop "Please install the .NET 10 SDK first."
}

# need NAME PACKAGE...: installs the package if this machine lacks the library or command; takes any number of such pairs
need() {
  local libraries missing=()
  libraries=$(ldconfig -p || true)
  while [ $# -gt 0 ]; do
    [[ $libraries == *"$1"* ]] || command -v "$1" >/dev/null || missing+=("$2")
    shift 2
  done
  [ ${#missing[@]} -eq 0 ] || install "${missing[@]}" || stop "Please install first: ${missing[*]}"
}

# Installs the libraries that the game loads while it runs.
need_window_libraries() {
  [ "$(uname -s)" = Linux ] || return 0
  need libX11.so.6 libx11-6  libXext.so.6 libxext6  libXrender.so.1 libxrender1  libXrandr.so.2 libxrandr2 \
    libXinerama.so.1 libxinerama1  libXcursor.so.1 libxcursor1  libXi.so.6 libxi6  libGL.so.1 libgl1 "$@"
}

# Installs a virtual screen, and a graphics driver that needs no graphics card.
need_virtual_screen() {
  need_window_libraries Xvfb xvfb  xauth xauth  libGLX_mesa.so.0 libglx-mesa0 "$@"
}

on_virtual_screen() {
  if [ "$(uname -s)" = Linux ]; then
    # without -noreset the screen restarts when the last window closes, and a window that opens meanwhile fails
    xvfb-run -a -s "-screen 0 ${SCREEN:-1920x1080}x24 -noreset" "$@"
  else
    "$@"
  fi
}

# Installs a typeface with the letters of eastern languages, for the baker. The game works without it, so the user is asked only once.
want_eastern_typeface() {
  local refused=src/Bake/obj/without-eastern-letters
  [ "$(uname -s)" = Linux ] && [ ! -e /usr/share/fonts/truetype/wqy/wqy-microhei.ttc ] && [ ! -e $refused ] || return 0
  install fonts-wqy-microhei || [ $? != 2 ] || { mkdir -p "${refused%/*}"; touch $refused; }
}

# faults_in LOG: prints each fault of a build as "file: reason", or the whole log if it names none. MSB3073 only says that a command failed.
faults_in() {
  local faults
  faults=$(sed -En '/MSB3073/d; /: error/ { s/ *: error *:? */: /; s/ \[[^[]*proj\]$//; s/^ +//; p }' "$1" | sort -u)
  [ -n "$faults" ] || faults=$(cat "$1")
  echo "${faults//"$PWD/"/}"
}

# Reads what the build prints, and tells a player who waits which step has begun.
tell_steps() {
  [ -n "${tells_steps:-}" ] || { cat >/dev/null; return; }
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

# Runs a command that writes compiled files, once no other such command runs in these sources. Macs lack flock, and do without.
in_turn() {
  command -v flock >/dev/null || { "$@"; return; }
  mkdir -p src/Engine/obj
  (
    flock -n 9 || { echo "Waiting for another build of Skelmoor." >&2; flock 9; }
    # what the command leaves running in the background mustn't keep the turn
    "$@" 9>&-
  ) 9>src/Engine/obj/turn
}

# build FOLDER [SOLUTION]: builds the program in that folder, or the whole solution, if something has changed
build() {
  is_built "$@" || in_turn build_now "$@"
}

# is_built FOLDER [SOLUTION]: whether nothing changed since the last build. The build tool alone would take seconds to say so.
is_built() {
  local stamp="$1/obj/built${BakeContent:+-unbaked}"
  [ -e "$stamp" ] && [ -d "$1/bin/Release" ] && [ -z "$(find src content tools ${2:+tests "$2"} ./*.props global.json \
    \( -name obj -o -name bin \) -prune -o -cnewer "$stamp" -print -quit)" ]
}

build_now() {
  # the build that had the turn before may have been the same
  is_built "$@" && return
  local stamp="$1/obj/built${BakeContent:+-unbaked}" log="$1/obj/build.log" project processes=1
  need_sdk
  want_eastern_typeface
  # made now, so that they don't look like a change afterwards
  for project in src/*/ tools/*/ tests/*.Tests/; do mkdir -p "$project"{bin,obj}; done
  # what changes while it builds counts for the next time
  touch "$stamp.$$"
  # on the way to one program each project waits for another, so further build processes would only cost their start
  [ -z "${2:-}" ] || processes=3
  dotnet build "${2:-$1}" -c Release "-m:$processes" -nodeReuse:false -v minimal -tl:off -clp:NoSummary 2>&1 | tee "$log" | tell_steps
  [ "${PIPESTATUS[0]}" = 0 ] || stop "$(faults_in "$log")"
  mv "$stamp.$$" "$stamp"
}
