#!/usr/bin/env bash
# check-install.sh BUILD_FOLDER: installs the game, moves it, and plays a little with sources and build out of reach.
set -euo pipefail
sources=$(readlink -f "$(dirname "$0")/..") build=$(readlink -f "$1")
place=$(mktemp -d) && trap 'rm -r "$place"' EXIT
cmake --install "$build" --prefix "$place/first" >/dev/null
mv "$place/first" "$place/second"

hide=()
if unshare --map-root-user --mount true 2>/dev/null; then # not everywhere allowed
    hide=(unshare --map-root-user --mount sh -ec 'mount -t tmpfs none "$1"; mount -t tmpfs none "$2"; shift 2; exec "$@"' sh "$build" "$sources")
fi
cd /
"${hide[@]}" "$place/second/bin/zolt-vrisk" --headless --data "$place/data" --seed 1 --frames 1800 --set skip-tutorial=true \
    --picture "1800=$place/menu.png"
[ -s "$place/menu.png" ]
for notice in "$place"/second/share/doc/zolt-vrisk/fonts/*; do [ -s "$notice" ]; done
