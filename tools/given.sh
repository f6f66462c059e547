#!/usr/bin/env bash
# Publishes the game and starts it once, up to its title. It runs in a folder of its own, because in the repository it would find files that publishing leaves out.
source "$(dirname "$0")/prepare.sh"
need "to run tests in a hidden window" xvfb xauth

code_for() { dotnet msbuild "$root/src/Desktop" -getProperty:IntermediateOutputPath -p:_IsPublishing=true -p:RuntimeIdentifier="$1"; }
[ "$(code_for win-x64)" != "$(code_for osx-x64)" ] || { echo "Builds for Windows and macOS share a folder, so a published game could contain the code for another system." >&2; exit 1; }

export place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
flock --close "$root" dotnet publish "$root/src/Desktop" -v q -o "$root/artifacts/given" && mv "$root/artifacts/given" "$place/game" || exit
xvfb-run -a bash -c '
  env -u DOTNET_ROOT -u XDG_DATA_HOME HOME="$place" timeout 120 "$place/game/Quorlane" 2> "$place/said" &
  until grep -qsE "^Error|title can be touched" "$place/said" || ! kill -0 $! 2> /dev/null; do sleep 0.1; done
  kill $! 2> /dev/null
  wait $! && ! grep -q "^Error" "$place/said" && grep -q "title can be touched" "$place/said"' && exit
echo "The published game does not start:" >&2
grep -v "^ALSA" "$place/said" >&2
exit 1
