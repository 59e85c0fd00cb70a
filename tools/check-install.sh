#!/usr/bin/env bash
# check-install.sh BUILD_FOLDER: makes the Debian package, installs it, and plays a little as an ordinary user, with
# sources and build out of reach. Who may not install, or has the game installed, unpacks it into another folder instead.
set -euo pipefail
sources=$(readlink -f "$(dirname "$0")/..") build=$(readlink -f "$1")
place=$(mktemp -d) game=/usr/bin/zolt-vrisk as_user=()
clean_up() {
    [ ${#as_user[@]} -eq 0 ] || dpkg --purge zolt-vrisk >/dev/null || true
    rm -r "$place"
}
trap clean_up EXIT
rm -f "$build"/zolt-vrisk_*.deb
cmake --build "$build" --target package &>"$place/log" || { tail "$place/log" >&2 && exit 1; }
package=$(echo "$build"/zolt-vrisk_*.deb)
dpkg --extract "$package" "$place"
if [ "$(id -u)" -eq 0 ] && ! dpkg --status zolt-vrisk &>/dev/null; then
    as_user=(setpriv --reuid=nobody --regid=nogroup --clear-groups)
    dpkg --install "$package" >/dev/null
    chmod 777 "$place"
else
    game=$place$game
fi

hide=()
if unshare --map-root-user --mount true 2>/dev/null; then # not everywhere allowed
    hide=(unshare --mount)
    [ "$(id -u)" -eq 0 ] || hide+=(--map-root-user)
    hide+=(sh -ec 'mount -t tmpfs none "$1"; mount -t tmpfs none "$2"; shift 2; exec "$@"' sh "$build" "$sources")
fi
cd /
"${hide[@]}" "${as_user[@]}" "$game" --headless --data "$place/data" --seed 1 --frames 1800 \
    --set skip-tutorial=true --picture "1800=$place/menu.png"
[ -s "$place/menu.png" ]

cd "$place/usr/share/doc/zolt-vrisk" # some containers install no documents
for notice in notices/*; do [ -s "$notice" ]; done
grep -q "Swipe" README.md
grep -o 'docs/[^])]*' README.md | xargs ls >/dev/null
