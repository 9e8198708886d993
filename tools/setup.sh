# What play and test need on a machine that has the .NET SDK and little else. Sourced, not run.

# Installs the Debian and Ubuntu packages of the commands or libraries that are missing, or says how.
install_packages() {
    if ! command -v apt-get >/dev/null; then
        echo "Please install what these Debian packages hold: $*" >&2
        return 1
    fi
    local sudo=""
    if [ "$(id -u)" -ne 0 ]; then
        if ! sudo -n true 2>/dev/null; then
            echo "Please run: sudo apt-get install $*" >&2
            return 1
        fi
        sudo="sudo"
    fi
    $sudo apt-get update -qq >/dev/null
    DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends "$@" >/dev/null
}

has_library() { ldconfig -p 2>/dev/null | grep -q "$1"; }

# The window's own libraries. Only Linux lacks them out of the box.
need_window() {
    [ "$(uname)" = Linux ] || return 0
    if has_library libGL.so.1 && has_library libX11.so.6 && has_library libXrandr.so.2 && has_library libXinerama.so.1 \
        && has_library libXcursor.so.1 && has_library libXi.so.6; then return 0; fi
    install_packages libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6
}

need_tests() {
    need_window
    [ "$(uname)" = Linux ] || return 0
    if ! command -v Xvfb >/dev/null || ! command -v xdotool >/dev/null || ! command -v bc >/dev/null; then
        install_packages xvfb libgl1-mesa-dri xdotool bc
    fi
}

# Starts a virtual screen and points DISPLAY at it; its process id is left in $screen. $1 is a folder for its log.
virtual_screen() {
    [ "$(uname)" = Linux ] || return 0
    exec {number}<>"$1/display"
    # Without -noreset it starts anew whenever its last window closes, and turns away who comes meanwhile.
    Xvfb -displayfd "$number" -screen 0 1920x1080x24 -nolisten tcp -noreset >"$1/xvfb" 2>&1 &
    screen=$!
    local tries=0
    until [ -s "$1/display" ]; do
        sleep 0.1
        tries=$((tries + 1))
        if [ $tries -gt 100 ]; then cat "$1/xvfb" >&2; return 1; fi
    done
    DISPLAY=":$(head -n 1 "$1/display")"
    export DISPLAY LIBGL_ALWAYS_SOFTWARE=1
}

# Builds quietly: the output is only shown when something is wrong.
build() {
    local output
    if ! output=$(dotnet build "$1" -c Release -v q -nologo 2>&1); then
        echo "$output"
        return 1
    fi
}
