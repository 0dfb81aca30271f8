# Read by play and check: installs what is missing and builds. Quiet when all is well; progress shows on a terminal only.

# Debian 12 has several compilers: by default one too old for the game, and the newest doesn't take its RapidJSON.
clang=
if grep -qs '^12' /etc/debian_version; then clang=-16; fi
packages=(
    clang$clang libclang-rt$clang-dev llvm$clang lld$clang cmake ninja-build pkg-config ccache
    libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libepoxy-dev libegl1 libgl1-mesa-dri libdecor-0-plugin-1-cairo
    libglm-dev libfreetype-dev libcurl4-openssl-dev ca-certificates rapidjson-dev libpugixml-dev libzip-dev libssl-dev
    libcpp-httplib-dev liblitehtml-dev libgumbo-dev libicu-dev libsqlite3-dev libgtest-dev libbenchmark-dev xdg-utils libnotify-bin
    python3 librsvg2-bin fonts-mplus fonts-dejavu-core libvorbis-dev libogg-dev libpulse-dev
)

say() { if [ -t 2 ]; then echo "$*" >&2; fi; }

fail() {
    echo "$*" >&2
    exit 1
}

# Runs a command whose output is shown only if it fails.
quietly() {
    local output
    output=$("$@" 2>&1 </dev/null) && return
    printf '%s\n' "$output" >&2
    return 1
}

missing_packages() {
    comm -23 <(printf '%s\n' "${packages[@]}" | sort) \
        <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null | sed -n 's/^installed //p' | sort)
}

install_packages() {
    command -v dpkg-query >/dev/null || fail "This needs Debian 12 or 13, or a system made of them, for the packages: ${packages[*]}"
    local missing root=() apt
    mapfile -t missing < <(missing_packages)
    [ ${#missing[@]} -gt 0 ] || return 0
    if [ "$(id -u)" != 0 ]; then
        if ! command -v sudo >/dev/null || { [ ! -t 0 ] && ! sudo -n true 2>/dev/null; }; then
            fail "Packages are missing, and installing them takes root's rights. As root, run: apt-get install ${missing[*]}"
        fi
        root=(sudo)
    fi
    say "Installing ${missing[*]}"
    [ ${#root[@]} = 0 ] || sudo -v || fail "Without root's rights the packages can't be installed."
    apt=("${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=300)
    # On a fresh machine the package lists are empty, on an old one they may be out of date.
    quietly "${apt[@]}" install --no-install-recommends "${missing[@]}" 2>/dev/null && return
    quietly "${apt[@]}" update || true
    quietly "${apt[@]}" install --no-install-recommends "${missing[@]}" ||
        fail "The packages could not be installed (see above). Is the machine online? Missing: ${missing[*]}"
}

# build FOLDER TARGET [CMake options]: configures once, then builds what has changed.
build() {
    local folder=$1 target=$2 cache=$1/CMakeCache.txt
    shift 2
    # An upgrade of the system takes CMake's old folder away, and sooner or later the compiler.
    if ! ls "$folder/build.ninja" "$cache" $(sed -nE 's/^CMAKE_(ROOT|CXX_COMPILER):.*=//p' "$cache" 2>/dev/null) &>/dev/null; then
        quietly cmake --fresh -S . -B "$folder" -G Ninja "$@" || fail "The build could not be set up."
    fi
    if [ -t 2 ] && ! ninja -C "$folder" -n "$target" | grep -q 'no work to do'; then
        ninja -C "$folder" "$target" >&2 || fail "The build failed."
    else
        ninja -C "$folder" --quiet "$target" >&2 || fail "The build failed."
    fi
}
