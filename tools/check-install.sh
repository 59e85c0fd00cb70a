#!/usr/bin/env bash
# check-install.sh BUILD_FOLDER: makes the Debian package, installs it on a minimal Debian in a temporary folder, and
# runs the game there as an ordinary user, first without a window and then with one. Without root rights, the script
# only unpacks the package and runs the game without a window. The package's game logs no errors, so the script also
# runs the program of ./play with the package's content.
set -euo pipefail
build=$(readlink -f "$1")
cd "$(dirname "$(readlink -f "$0")")/.."
source tools/build.sh
place=$(mktemp -d)
trap 'kill $(jobs -p) 2>/dev/null || true; rm -r "$place"' EXIT
rm -f "$build"/zolt-vrisk_*.deb
cmake --build "$build" --target package &>"$place/log" || { tail "$place/log" >&2 && exit 1; }
package=$(echo "$build"/zolt-vrisk_*.deb)
! "$build/distribution/zolt-vrisk" --help | grep development.build || give_up "The package contains the developers' tools."
to_menu=(--seed 1 --set skip-tutorial=true --frames 900)

dpkg --extract "$package" "$place"
"$build/zolt-vrisk" --headless --data "$place/save" --set package="$place/usr/lib/zolt-vrisk/package" "${to_menu[@]}" ||
    give_up "The package's content causes errors."

if ! { [ "$(id -u)" -eq 0 ] && unshare --mount true 2>/dev/null; }; then
    cd /
    "$place/usr/games/zolt-vrisk" --headless --data "$place/data" "${to_menu[@]}"
    exit
fi

install_packages mmdebstrap xvfb
debian=$place/debian
mmdebstrap --quiet --variant=apt --aptopt='APT::Install-Recommends "false"' --customize-hook="copy-in '$package' /tmp" \
    --customize-hook='chroot "$1" sh -c "apt-get install -y -qq /tmp/zolt-vrisk_*.deb"' \
    "$(. /etc/os-release && echo "$VERSION_CODENAME")" "$debian" &>"$place/log" || { tail "$place/log" >&2 && exit 1; }

play() { # OPTION...
    unshare --mount sh -ec '
        cd "$1" && shift
        mount -t proc proc proc
        mount --rbind /dev dev
        mkdir -p tmp/.X11-unix && mount --bind /tmp/.X11-unix tmp/.X11-unix
        exec env --ignore-environment DISPLAY="$DISPLAY" HOME=/tmp \
            /usr/sbin/chroot --userspec=nobody:nogroup . /usr/games/zolt-vrisk "$@"' sh "$debian" "$@"
}
mkfifo "$place/display"
Xvfb -displayfd 3 -nolisten tcp -ac -screen 0 1280x1440x24 3>"$place/display" 2>/dev/null &
DISPLAY=:$(head -n 1 "$place/display")
export DISPLAY
play --headless "${to_menu[@]}"
play "${to_menu[@]}" 2>&1 | tee "$place/log"
! grep --quiet "without a window" "$place/log" || give_up "The package's game opens no window."

cd "$debian/usr/share/doc/zolt-vrisk"
version=$(dpkg-deb --field "$package" Version)
zcat changelog.gz | grep --quiet "^zolt-vrisk ($version)" || give_up "cmake/changelog has no entry for $version."
grep -q "Swipe" README.md
grep -o 'docs/[^])]*' README.md | xargs ls >/dev/null
