# For the scripts at the root: finds the repository and installs missing packages.
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
programs=$root/artifacts/bin
export DOTNET_CLI_UI_LANGUAGE=en DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

# need REASON PACKAGE...: installs missing packages, only on Debian and related systems. On others the game itself reports what is missing.
need() {
  local reason=$1 missing=() as_root=() package
  shift
  command -v apt-get > /dev/null || return 0
  for package; do
    dpkg-query -W -f '${Status}' "$package" 2> /dev/null | grep -q "ok installed" || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  echo "Installing ${missing[*]} $reason." >&2
  [ "$(id -u)" = 0 ] || as_root=(sudo)
  command -v "${as_root[0]:-apt-get}" > /dev/null \
    && "${as_root[@]}" apt-get update -qq > /dev/null \
    && "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" > /dev/null && return
  echo "Quorlane needs these packages $reason, but this account cannot install them. Install them yourself: ${missing[*]}" >&2
  exit 1
}

command -v dotnet > /dev/null || { echo "Quorlane needs the .NET 10 SDK, but there is no dotnet command. Install the SDK first." >&2; exit 1; }

# build PROJECT PROGRAM: builds the program if something has changed since its project or the solution was last built. Builds wait for each other, because they share folders.
build() (
  cd "$root" && flock 9
  built=artifacts/built stamp=artifacts/built/${1##*/} since=() restore=
  if [ -e "$2" ] && [ -d artifacts/content ]; then
    for last in "$stamp" $built/Quorlane.slnx; do [ ! -e "$last" ] || since+=(-newercm "$last"); done
  fi
  changed() { [ -n "$(find "$@" "${since[@]}" -print -quit)" ]; }

  # Files that change during this build count for the next one.
  mkdir -p $built && touch $built/begun
  if changed Directory.* global.json src tests tools $(grep -ohP '\.\./\Kcontent/\w+' src/*/*.csproj); then
    need "to download libraries" ca-certificates
    need "to draw" libgl1 libgl1-mesa-dri
    [ -d artifacts/content ] || echo "Building the game for the first time. This takes a minute or more." >&2
    ! changed Directory.* global.json */*/*.csproj || restore=-restore
    # Closes the lock for build servers, which live on and would block later builds. After a failure, the next build makes everything anew.
    dotnet msbuild "$1" -p:Configuration=Release -v:q -nologo -graph $restore 9<&- || { rm -r $built; false; }
  elif changed content; then
    dotnet artifacts/bin/ContentBuilder/release/Quorlane.ContentBuilder.dll .
  fi && mv $built/begun "$stamp"
) 9< "$root"
