# What ./play and ./test share: installing what is missing, and building. They run it from the project's root.
source tools/packages.sh

# install_packages NAME...: asks for rights and the network only when one of them is missing.
install_packages() {
    local installed missing=() package rights=()
    installed=$(dpkg-query --show --showformat='${db:Status-Status} ${Package}\n' "$@" 2>/dev/null) || true
    for package in "$@"; do
        [[ $'\n'$installed$'\n' == *$'\n'"installed $package"$'\n'* ]] || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0

    echo "Installing: ${missing[*]}"
    [ "$(id -u)" -eq 0 ] || rights=(sudo)
    "${rights[@]}" apt-get update -qq &>/dev/null || true # a list that is partly out of date may still serve
    "${rights[@]}" env DEBIAN_FRONTEND=noninteractive \
        apt-get install -y -qq --no-install-recommends "${missing[@]}" &>/dev/null && return
    echo "Could not install these Debian packages; install them and try again: ${missing[*]}" >&2
    exit 1
}

# configure PRESET [OPTION=ON]...: only where its folder is new or lacks one of the options.
configure() {
    local preset=$1 option log ready=true
    shift
    [ -f "build/$preset/build.ninja" ] || ready=false
    for option in "$@"; do
        grep -qsx "${option%=*}:BOOL=\(ON\|TRUE\)" "build/$preset/CMakeCache.txt" || ready=false
    done
    $ready && return
    log=$(cmake --preset "$preset" "${@/#/-D}" 2>&1) && return
    echo "$log" >&2
    exit 1
}

# in_large_pages COMMAND...: gives its memory in large pages. Compilers take a third less time so, and tests a tenth.
in_large_pages() {
    GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864 "$@"
}

# build FOLDER [TARGET]...: tells what goes wrong, and on a terminal its progress. With nothing to do it says nothing.
build() {
    in_large_pages ninja -C "$@" | show_build >&2
}

show_build() {
    local line wipe=
    while IFS= read -r line; do
        case $line in
        "ninja: Entering"* | "ninja: no work"* | "-- "* | *"Re-checking globbed directories"*) ;;
        "["[0-9]*/*"] "*) if [ -t 1 ]; then wipe=$'\r\e[K' && printf '%s%.79s' "$wipe" "$line"; fi ;;
        *) printf '%s%s\n' "$wipe" "$line" ;;
        esac
    done
    printf '%s' "$wipe"
}
