# Shared by ./run, ./test and bench/run: installs what is missing, and builds.

if ! dotnet --list-sdks 2>/dev/null | grep -qE '^[1-9][0-9]\.'; then
  echo "Please install the .NET 10 SDK first." >&2
  exit 1
fi

# The SDK asks for libraries with the habits of all countries, which a bare system lacks. Nothing here needs them.
export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

# The SDK keeps files of its own in the user's folder; services and containers often have none.
[ -w "${HOME-$PWD}" ] || export DOTNET_CLI_HOME=${DOTNET_CLI_HOME:-$PWD/artifacts/home}

# macOS and Windows have no such command: there nobody waits for others who build.
command -v flock >/dev/null || flock() { :; }

# Fonts for all languages, a picture for machines without a graphics card, and whom to trust when libraries are fetched.
packages="ca-certificates fonts-urw-base35 fonts-droid-fallback fonts-dejavu-core libgl1 libgl1-mesa-dri libfontconfig1 xvfb"
# Korean and Thai: whoever reads them mostly has letters for them, so they only come along.
more="fonts-nanum fonts-tlwg-loma-ttf"
if command -v dpkg >/dev/null && ! dpkg -s $packages >/dev/null 2>&1; then
  if [ "$(id -u)" = 0 ]; then
    echo "Installing fonts and libraries ..." >&2
    { apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq $packages $more >/dev/null; } ||
      echo "Goes on without; letters or pictures may be missing." >&2
  else
    echo "Please run once: sudo apt-get install $packages $more" >&2
  fi
fi

# Lists the files that a step depends on; what only explains things is none of them. Further arguments are as for find.
inputs() {
  local skipped=(-path ./artifacts -o -path './.?*') kinds=(-name '*.cs' -o -name '*.*proj' -o -name '*.props' -o -name '*.targets' -o -name '*.sln*' -o -name '*.glsl' -o -path './src/*.lua' -o -path './tests/*')
  [ "$1" = all ] || skipped+=(-o -path ./bench)
  [ "$1" = all ] || [ "$1" = test ] || skipped+=(-o -path ./tests -o -path './games/*/Tests*')
  [ "$1" != content ] || kinds=(-true)
  find . \( "${skipped[@]}" \) -prune -o -type f \( "${kinds[@]}" \) ! -name '*.md' ! -name '*.sh' "${@:2}" -print
}

# Whether any of them was changed, added or taken away since the step was last done. A second name is for a part of it that is done by itself.
changed() {
  inputs "$1" >"artifacts/$1.new"
  ! cmp -s "artifacts/$1.new" "artifacts/${2:-$1}.done" || [ -n "$(inputs "$1" -newer "artifacts/${2:-$1}.done")" ]
}

# Compiles a solution or a project. Quiet unless something is wrong or worth a look.
compile() {
  local log
  log=$(mktemp)
  # In one process: the compiler is a server that uses all cores anyway, and more of them start longer than they build.
  # It lives on, so it must not get hold of the lock.
  if ! DOTNET_TieredPGO=0 DOTNET_gcConcurrent=0 dotnet build "$@" -m:1 -c Release -v q -nologo -nodeReuse:false >"$log" 2>&1 9>&-; then
    # Of what ends without a line for its errors, all is shown.
    [ -s "$log" ] || echo "The build had no room for a word of what is wrong. Is ${TMPDIR:-/tmp} full?" >&2
    if grep -q "error " "$log"; then grep -E "(error|warning) " "$log" | sort -u; else cat "$log"; fi >&2
    # When the last bytes of an assembly find no room, the compiler leaves the others, which would pass for compiled in all further builds.
    if [ ! -s "$log" ] || grep -q "error CS0016" "$log"; then rm -f artifacts/obj/*/release/*.dll; fi
    rm "$log"
    exit 1
  fi
  # What our own analyzers advise.
  { grep -oE "[^/ ]+\.cs\([0-9,]+\): warning EN.*[^]]" "$log" | sed "s, \[/.*,," | sort -u; } >&2
  rm "$log"
}

# Whether all libraries are still where the last build found them: caches are emptied, and others have their own.
fetched() {
  grep -ohE '"[^"]*\.nupkg\.sha512"' artifacts/obj/*/project.nuget.cache | sort -u | xargs ls >/dev/null 2>&1
}

# What projects see of each other: it stays as it is when something changes inside of methods.
surfaces() {
  cksum artifacts/obj/*/release/ref/*.dll
}

# Compiles only the project in which all changes lie, and hands it to the programs that use it: asking every other one takes longer.
# Fails when there is no such project, or when others see something new in it.
compile_one() {
  local folder name copy
  cmp -s "artifacts/$1.new" "artifacts/$1.done" || return
  folder=$(inputs "$1" -newer "artifacts/$1.done" | sed -E 's,^\./(art|tests|src/[^/]+)/.*\.cs$,\1,' | sort -u)
  [ -d "$folder" ] || return
  name=$(basename "$folder"/*.csproj .csproj)
  compile "$folder" --no-restore -p:BuildProjectReferences=false
  surfaces | cmp -s - "artifacts/$1.surfaces" || return
  for copy in artifacts/bin/*/release/"$name".dll; do
    [ "$copy" -ef "artifacts/bin/$name/release/$name.dll" ] || ln -f "artifacts/bin/$name/release/$name".{dll,pdb} "$(dirname "$copy")" || return
  done
}

# Builds what is needed to run, to test, or all, and makes art and content anew, each only where something has changed since the last time.
# With the name of a game only its own levels are made. One command at a time does so: the others wait, with "held" until this one has ended.
prepare() {
  local step restored=--no-restore solution="tools/$1.slnf"
  [ "$1" != all ] || solution=Client.slnx
  mkdir -p artifacts
  touch artifacts/lock 2>/dev/null || {
    echo "$PWD/artifacts cannot be written. If it was built as root, please run once: sudo chown -R $(id -un) '$PWD'" >&2
    exit 1
  }
  exec 9>artifacts/lock
  flock -n 9 || { echo "Waiting until another command has built ..." >&2; flock 9; }
  if changed "$1"; then
    [ -f artifacts/run.done ] || echo "The first build takes a minute or two ..." >&2
    # Each contains those before it.
    for step in run test all; do
      inputs "$step" >"artifacts/$step.new"
      [ "$step" != "$1" ] || break
    done
    [ -f "artifacts/$1.done" ] && [ -z "$(inputs "$1" -newer "artifacts/$1.done" \( -name '*.*proj' -o -name '*.props' -o -name '*.targets' \))" ] && fetched || restored=
    [ -n "$restored" ] && compile_one "$1" || compile "$solution" $restored
    for step in run test all; do
      surfaces >"artifacts/$step.surfaces"
      mv "artifacts/$step.new" "artifacts/$step.done"
      [ "$step" != "$1" ] || break
    done
  fi
  # Who has a key wants what is published signed, also when it is as before.
  if changed content && { [ -z "$2" ] || changed content "content-$2"; } || [ -n "${BUNDLE_SIGNING_KEY:-}" ]; then
    # What was made for one game is not what was made before for all.
    rm -f artifacts/content*.done
    dotnet artifacts/bin/ContentBuilder/release/ContentBuilder.dll artifacts/content $2 >&2
    mv artifacts/content.new "artifacts/content${2:+-$2}.done"
  fi
  [ "$3" = held ] || exec 9>&-
}

# Puts what players get into a folder: for systems like this one, compiled ahead, with everything it needs to start by itself.
publish() {
  new=$1/Client.unfinished
  rm -rf "$new"
  if [ -e "$1" ] && [ -n "$(ls -A "$1")" ] && [ ! -f "$1/Client.deps.json" ] && [ ! -f "$1/Client.exe" ]; then
    echo "There is something else in $1. Please name a new folder." >&2
    exit 2
  fi
  # What others build meanwhile would go to players, or a part of it.
  prepare run "" held
  # The build takes these letters of a name for signs of its own.
  local item name=${new//\%/%25}
  name=${name//;/%3B}
  name=${name//\'/%27}
  echo "Compiling it for players takes a minute or two ..." >&2
  # What was published before goes when all of the new has found room.
  trap 'rm -rf "$new"' EXIT
  # What a sudden end has cut off would pass for compiled in all further tries.
  [ ! -e artifacts/publishing ] || rm -rf artifacts/obj/Client/published_*
  touch artifacts/publishing
  dotnet publish src/Client -c Release --use-current-runtime --self-contained -v q -nologo -o "$name" 9>&-
  rm artifacts/publishing
  cp -r artifacts/content "$new/content"
  # The client's bundle manager looks for scenes in a folder of its own: there they are links to the same files.
  (cd "$new"/content/AssetBundles/* && find . -type f -exec cmp -s {} ../../{} \; -exec ln -f ../../{} {} \;)
  # Without one of these the next one would take the folder for somebody else's: they come first, and are never missing.
  for item in Client.deps.json Client.exe; do
    [ ! -f "$new/$item" ] || mv -f "$new/$item" "$1"
  done
  for item in "$new"/*; do
    rm -rf "$1/${item##*/}"
    mv "$item" "$1"
  done
}

# Runs a command on the present screen, or where Linux has none, on a virtual one. That must not start over when a program closes its
# last window: the next window would find no screen for a moment.
with_screen() {
  if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] || [ "$(uname)" != Linux ]; then
    "$@"
  elif ! command -v xvfb-run >/dev/null; then
    echo "There is no screen, and no xvfb-run to make a virtual one. Please install xvfb." >&2
    exit 3
  else
    xvfb-run -a -s "-screen 0 1280x1400x24 -noreset" "$@"
  fi
}
