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
    "${rights[@]}" apt-get update -qq || true # a list that is partly out of date may still serve
    "${rights[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null && return
    echo "Could not install these Debian packages; install them and try again: ${missing[*]}" >&2
    exit 1
}

# configure FOLDER [OPTION=ON]...: only where the folder is new or lacks one of the options.
configure() {
    local folder=$1 option log ready=true
    shift
    [ -f "$folder/build.ninja" ] || ready=false
    for option in "$@"; do
        grep -qsx "${option%=*}:BOOL=${option#*=}" "$folder/CMakeCache.txt" || ready=false
    done
    $ready && return
    log=$(CXX=clang++-19 cmake -S . -B "$folder" -G Ninja "${@/#/-D}" 2>&1) && return
    echo "$log" >&2
    exit 1
}

# build FOLDER [TARGET]...: shows its progress on a terminal, else only what goes wrong.
build() {
    local folder=$1
    shift
    if [ -t 2 ]; then
        ninja -C "$folder" "$@" >&2
    else
        ninja -C "$folder" --quiet "$@" | { grep -vE '^ninja: (Entering|no work)' || true; } >&2
    fi
}
