# What ./play, ./test and ./workbench share: a machine that has what they need, and a build that is up to date.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

stop() {
  echo "$*" >&2
  exit 1
}

# library FILE PACKAGE: the package that brings a library which only loads while the game runs
missing=()
library() {
  ldconfig -p 2>/dev/null | grep -q "$1" || missing+=("$2")
}

command_of() {
  command -v "$1" >/dev/null || missing+=("$2")
}

# Installs what is missing when that is possible without asking, else names it.
install_missing() {
  [ ${#missing[@]} -eq 0 ] && return
  local as_root=()
  [ "$(id -u)" = 0 ] || as_root=(sudo -n)
  if command -v apt-get >/dev/null && "${as_root[@]}" true 2>/dev/null; then
    echo "Installing ${missing[*]} ..." >&2
    "${as_root[@]}" apt-get update -qq >/dev/null 2>&1
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null \
      && missing=() && return
  fi
  stop "Please install first: ${missing[*]}"
}

need_sdk() {
  command -v dotnet >/dev/null || stop "Please install the .NET 10 SDK first."
}

need_window_libraries() {
  [ "$(uname -s)" = Linux ] || return 0
  library libX11.so.6 libx11-6
  library libXext.so.6 libxext6
  library libXrender.so.1 libxrender1
  library libXrandr.so.2 libxrandr2
  library libXinerama.so.1 libxinerama1
  library libXcursor.so.1 libxcursor1
  library libXi.so.6 libxi6
  library libGL.so.1 libgl1
  install_missing
}

# A screen of its own for programs that draw where nobody looks.
need_virtual_screen() {
  [ "$(uname -s)" = Linux ] || return 0
  command_of Xvfb xvfb
  command_of xvfb-run xvfb
  command_of xauth xauth
  compgen -G '/usr/lib/*/dri/*swrast_dri.so' >/dev/null || missing+=(libgl1-mesa-dri)
  need_window_libraries
}

on_virtual_screen() {
  if [ "$(uname -s)" = Linux ]; then
    xvfb-run -a -s "-screen 0 ${SCREEN:-1920x1080}x24" "$@"
  else
    "$@"
  fi
}

# build PROJECT CONFIGURATION: skips the build tool, which alone takes seconds, when no source is younger than the last build
build() {
  local stamp="src/$1/obj/built-$2"
  if [ -e "$stamp" ] && [ -z "$(find src content tools ./*.props global.json -newer "$stamp" \
      -not -path '*/obj*' -not -path '*/bin*' -print -quit)" ]; then
    return
  fi
  local log
  log=$(mktemp)
  if ! dotnet build "src/$1" -c "$2" -v quiet -clp:NoSummary >"$log" 2>&1; then
    cat "$log" >&2
    rm -f "$log"
    exit 1
  fi
  rm -f "$log"
  touch "$stamp"
}
