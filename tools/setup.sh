# What play and test need on a machine that has the .NET SDK and little else. Sourced, not run.

# The official install script puts dotnet into ~/.dotnet, but doesn't add that folder to the PATH.
command -v dotnet >/dev/null || PATH=$PATH:${HOME:-}/.dotnet
if ! command -v dotnet >/dev/null; then
    echo "Moxa needs the .NET SDK, 10 or newer, and there is no dotnet in the PATH." >&2
    exit 1
fi

# Built programs look for .NET in the system's folders. DOTNET_ROOT lets them use the .NET that has built them instead.
# The path has to come from dotnet itself, because the dotnet in the PATH may be a link or a script.
unset DOTNET_ROOT_X64 DOTNET_ROOT_ARM64
DOTNET_ROOT=$(dotnet --list-runtimes | sed -n '1s/.*\[\(.*\).shared.*/\1/p')
export DOTNET_ROOT

# Many people set this variable because ICU is missing. The game would then know no country, and no language but English.
# ICU is installed below.
unset DOTNET_SYSTEM_GLOBALIZATION_INVARIANT

# Installs everything that play and test need on Debian and Ubuntu, or says how: one list, so that people are asked only once.
# libicu and libasound2 have another name on each release, but their development packages don't.
install_packages() {
    local packages="libicu-dev libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6 libasound2-dev xvfb xdotool dbus-daemon"
    if ! command -v apt-get >/dev/null; then
        echo "Please install what these Debian packages hold: $packages" >&2
        return 1
    fi
    local sudo=""
    if [ "$(id -u)" -ne 0 ]; then
        if ! sudo -n true 2>/dev/null; then
            echo "Please run this as root, once: apt-get install $packages" >&2
            return 1
        fi
        sudo="sudo"
    fi
    echo "Installing what Moxa needs." >&2
    # The update fails if a single package source is out of reach. The packages may be available all the same.
    $sudo apt-get update -qq >/dev/null || true
    # shellcheck disable=SC2086
    DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends $packages >/dev/null
}

# Returns whether all these libraries are installed. Without ldconfig it returns true, and the game reports what is missing.
has_libraries() {
    local known library
    # On Debian, ldconfig is in a folder that only root has in the PATH.
    known=$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p 2>/dev/null) || return 0
    for library in "$@"; do [[ $known == *"$library"* ]] || return 1; done
}

# Installs the libraries that the game itself loads: for the formats of each country, and for the window. Only Linux may lack them.
need_game() {
    [ "$(uname)" = Linux ] || return 0
    has_libraries libicuuc.so libGL.so.1 libX11.so.6 libXrandr.so.2 libXinerama.so.1 libXcursor.so.1 libXi.so.6 || install_packages
}

need_tests() {
    need_game
    [ "$(uname)" = Linux ] || return 0
    { has_libraries libasound.so.2 && type Xvfb xdotool dbus-daemon >/dev/null 2>&1; } || install_packages
}

# Starts a virtual screen and points DISPLAY at it. The screen ends after this script, or after the program that replaces the script.
# $1 is a folder for its log.
virtual_screen() {
    [ "$(uname)" = Linux ] || return 0
    exec {number}<>"$1/display"
    # Without setsid, Ctrl+C would also end the screen, while the game is still closing.
    # Without -noreset the server restarts whenever its last window closes, and refuses new ones meanwhile.
    setsid Xvfb -displayfd "$number" -screen 0 1920x1080x24 -nolisten tcp -noreset >"$1/xvfb" 2>&1 &
    local screen=$!
    {
        trap '' HUP INT QUIT TERM
        # A program that has ended stays as a zombie, in state Z, if its parent never asks for its exit status.
        while grep -q '^State:.[^Z]' /proc/$$/status; do sleep 1; done
        kill "$screen"
    } >/dev/null 2>&1 &
    local tries=0
    until [ -s "$1/display" ]; do
        sleep 0.1
        tries=$((tries + 1))
        if [ $tries -gt 100 ]; then cat "$1/xvfb" >&2; return 1; fi
    done
    DISPLAY=":$(head -n 1 "$1/display")"
    export DISPLAY LIBGL_ALWAYS_SOFTWARE=1
}

# Gives programs a sound device that plays nothing, the same on every machine. $1 is a folder for its settings.
silent_sound() {
    mkdir "$1/pulse"
    echo 'pcm.!default { type null }' >"$1/asound.conf"
    export XDG_RUNTIME_DIR="$1" ALSA_CONFIG_PATH="$1/asound.conf"
}

# Builds a project or the solution. The output is only shown if the build fails.
build() {
    local output home=${HOME:-/}
    if [ -d artifacts ]; then echo "Building." >&2; else echo "Building. The first time takes some minutes." >&2; fi
    # NuGet keeps its packages in the user's home folder, which users of containers often don't have.
    [ -w "$home" ] || { home=$PWD/artifacts/home; mkdir -p "$home"; }
    if ! output=$(HOME=$home dotnet build "$1" -c Release -v q -nologo 2>&1); then
        echo "$output"
        return 1
    fi
}
