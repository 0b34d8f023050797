# Shared by ./run, ./test and bench/run: installs what is missing, and builds.

if ! command -v dotnet >/dev/null; then
  echo "Please install the .NET 10 SDK first." >&2
  exit 1
fi

# Fonts for all languages, and a picture for machines without a graphics card.
packages="fonts-urw-base35 fonts-droid-fallback fonts-dejavu-core libgl1 libgl1-mesa-dri libfontconfig1 xvfb"
if command -v dpkg >/dev/null && ! dpkg -s $packages >/dev/null 2>&1; then
  if [ "$(id -u)" = 0 ]; then
    echo "Installing fonts and graphics libraries ..." >&2
    apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq $packages >/dev/null
  else
    echo "Please run once: sudo apt-get install $packages" >&2
  fi
fi

# Whether a file that fits the rest of the arguments is younger than the first one.
changed() {
  local stamp=$1
  shift
  [ ! -f "$stamp" ] || [ -n "$(find . \( -path ./artifacts -o -path ./.git \) -prune -o -newer "$stamp" ${1:+\(} "$@" ${1:+\)} -print -quit)" ]
}

# Builds projects and makes art and content anew, each only where something has changed since the last time.
# Quiet unless something is wrong.
prepare() {
  local stamp log project restored
  stamp="artifacts/$(tr '/ ' '__' <<<"$*").stamp"
  changed "$stamp" || return 0
  mkdir -p artifacts
  touch "$stamp.new"
  log=$(mktemp)
  restored=--no-restore
  changed "$stamp" -name '*.csproj' -o -name '*.props' -o -name '*.targets' && restored=
  for project; do
    if ! dotnet build "$project" $restored -c Release -v q -nologo -nodeReuse:false >"$log" 2>&1; then
      grep -E "(error|warning) " "$log" | sort -u >&2 || cat "$log" >&2
      rm "$log"
      exit 1
    fi
  done
  rm "$log"
  dotnet artifacts/bin/ContentBuilder/release/ContentBuilder.dll artifacts/content >&2
  mv "$stamp.new" "$stamp"
}

# Runs a command on the present screen, or on a virtual one. That must not start over when a program closes its last window:
# the next window would find no screen for a moment.
with_screen() {
  if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then "$@"; else xvfb-run -a -s "-screen 0 1280x1400x24 -noreset" "$@"; fi
}
