# Functions of ./play and ./test that install missing packages and build the game. Call them in the project's root
# folder.
source tools/packages.sh
mkdir -p build

# install_packages NAME...: installs Debian packages. Needs root rights and the network only if one of them is missing.
install_packages() {
    local installed missing=() package rights=() log=build/packages.log install
    installed=$(dpkg-query --show --showformat='${db:Status-Status} ${Package}\n' "$@" 2>/dev/null) || true
    for package in "$@"; do
        [[ $'\n'$installed$'\n' == *$'\n'"installed $package"$'\n'* ]] || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0

    command -v apt-get >/dev/null || give_up "The game is built on Debian 12 or 13. Elsewhere, use one of them in a container."
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null ||
            give_up "There is no sudo here. First, as root: apt-get update; apt-get install --no-install-recommends ${missing[*]}"
        rights=(sudo)
    fi
    echo "Installing: ${missing[*]}"
    install=("${rights[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=900 -o APT::Status-Fd=1)
    trap 'exit 130' INT # after Ctrl-C, apt-get only reports an ordinary error
    "${install[@]}" update 2>&1 | tee -i "$log" | show_install || true # an old list may be good enough
    if ! "${install[@]}" install -y --no-install-recommends "${missing[@]}" 2>&1 | tee -ai "$log" | show_install; then
        grep -vE "$install_status" "$log" | tail -n 12 | sed 's/^/  /' >&2
        give_up "These Debian packages could not be installed, for the reason above: ${missing[*]}"
    fi
    trap - INT
}

# Shows the progress of apt-get on a terminal. Reads lines like "pmstatus:cmake:61.2:Unpacking cmake".
install_status='^(dl|pm)status:[^:]*:([0-9]+)[^:]*:(.*)'
show_install() {
    local line phase=
    # Ctrl-C stops a download at once. But apt-get finishes unpacking first, which can take minutes.
    trap '[ "$phase" != pm ] || printf "\r\e[KThis will stop when the packages are installed.\n"' INT
    while IFS= read -r line; do
        [[ $line =~ $install_status ]] || continue
        phase=${BASH_REMATCH[1]}
        [ ! -t 1 ] || printf '\r\e[K%3d%% %.70s' "${BASH_REMATCH[2]}" "${BASH_REMATCH[3]}"
    done
    [ ! -t 1 ] || printf '\r\e[K'
}

give_up() {
    echo "$1" >&2
    exit 1
}

# configure PRESET [OPTION=ON]...: runs CMake if the build folder is new, lacks one of the options, or was moved here.
configure() {
    local preset=$1 folder=build/$1 home option log ready=true
    shift
    wait_for_other_builds
    home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null) || true
    if [ -n "$home" ] && ! [ "$home" -ef . ]; then # the folder was moved: keep only what doesn't contain the old path
        echo "This folder was built as $home, so it is built afresh."
        rm -rf "$folder"/{CMakeCache.txt,CMakeFiles,build.ninja,.ninja_deps,.ninja_log}
    fi
    [ -f "$folder/build.ninja" ] || ready=false
    for option in "$@"; do
        grep -qsx "${option%=*}:BOOL=\(ON\|TRUE\)" "$folder/CMakeCache.txt" || ready=false
    done
    $ready && return
    log=$(cmake --preset "$preset" "${@/#/-D}" 2>&1) && return
    give_up "$log"
}

# Takes a lock, so that two builds of the same folder don't run at once. `build` releases the lock at its end.
wait_for_other_builds() {
    exec 9>build/lock
    flock --nonblock 9 && return
    echo "Waiting for another build of this folder."
    flock 9
}

# in_large_pages COMMAND...: runs a command whose memory is allocated in large pages. This makes compilers a third
# faster and tests a tenth.
in_large_pages() {
    GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864 "$@"
}

# build FOLDER [TARGET]...: builds targets. Prints errors, and shows the progress.
build() {
    # A system update can replace headers with files that are older than the build. Ninja doesn't notice this, but Clang
    # refuses a precompiled header that contains them. Delete it, so that ninja makes it anew.
    find "$1" -name '*.pch' -not -newer /var/lib/dpkg/status \
        -not -exec clang++-19 -cc1 -x c++ -verify-pch {} \; -delete 2>/dev/null
    in_large_pages ninja -C "$@" 2>&1 | show_progress >&2
    exec 9>&-
}

# Shows the steps of ninja and the passed tests of ctest: in one line on a terminal, or else one each minute. Prints all
# other lines.
show_progress() {
    local line wipe= full= next=$((SECONDS + 60))
    while IFS= read -r line; do
        [[ $line != *"No space left on device"* ]] || full="The disk is full. With more room, the build goes on where it stopped."
        case $line in
        "ninja: Entering"* | "ninja: no work"* | "-- "* | *"Re-checking globbed directories"*) ;;
        "["[0-9]*/*"] "* | *[0-9]/[0-9]*" Test "*" Passed "*)
            if [ -t 1 ]; then
                wipe=$'\r\e[K' && printf '%s%.79s' "$wipe" "$line"
            elif [ $SECONDS -ge $next ]; then
                next=$((SECONDS + 60)) && printf '%s\n' "$line"
            fi
            ;;
        *) printf '%s%s\n' "$wipe" "$line" ;;
        esac
    done
    printf '%s%s' "$wipe" "${full:+$full$'\n'}"
}
