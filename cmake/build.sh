#!/usr/bin/env bash
# Installs missing packages and builds the given targets, or everything. The scripts in the project's folder, such as
# run.sh, call this script first.
set -euo pipefail
cd -P "$(dirname "$0")/.." # without -P, CMake would build everything anew if a symbolic link leads here

packages="g++ cmake ninja-build qt6-base-dev libqt6svg6 libqcustomplot-dev
          libgtest-dev libbenchmark-dev fonts-dejavu-core fonts-liberation"
[ $# != 0 ] || packages+=" xvfb xdotool poppler-utils" # for the test in tests/program
if [[ ${QT_QPA_PLATFORM:-} == wayland* ]] || { [ -z "${DISPLAY:-}" ] && [ -n "${WAYLAND_DISPLAY:-}" ]; }; then
    packages+=" qt6-wayland" # without this package, Qt can't open windows on Wayland
fi

fail() {
    printf '\n%s\n' "$*" >&2
    exit 1
}

[ "$(id -u)" != 0 ] || [ "${SUDO_USER:-root}" = root ] ||
    fail "Please start this without sudo. It asks for your password if it must install packages."

unusable="()[]<>&|;#*?\$\`\\'\"" # CMake doesn't quote these characters everywhere
[[ $PWD != *["$unusable"]* ]] ||
    fail "Please rename $PWD: nothing can be built in a folder with one of $unusable in its path."

{ mkdir -p build && exec 9> build/lock; } || fail "Nothing can be written to the folder build; the reason stands above.
If Korvane was once started with sudo, this command gives you its files back:
    sudo chown -R $(id -un) \"$PWD\""
if ! flock --nonblock 9; then
    echo "Korvane is already being installed or built in this folder. Waiting until that has ended ..."
    flock 9 || true # a file system without locks doesn't prevent building
fi
# Below, 9>&- keeps the lock from started programs: one that stays in the background would never release it.

if command -v dpkg-query > /dev/null; then
    missing=""
    for package in $packages; do
        [[ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2> /dev/null)" == installed* ]] || missing+=" $package"
    done
    # The icons need Qt's SVG plug-in. Since Debian 13, the plug-in isn't in libqt6svg6, but in a package of its own.
    # The search pattern "~n" finds that package where it exists, and causes no error elsewhere.
    compgen -G "/usr/lib/*/qt6/plugins/imageformats/libqsvg.so" > /dev/null || missing+=" ~nqt6-svg-plugins"
    if [ -n "$missing" ]; then
        root="" commands="    apt-get update; apt-get install$missing"
        if [ "$(id -u)" != 0 ]; then
            root=sudo
            command -v sudo > /dev/null || fail "These packages are missing and only root can install them. As root, run:
$commands"
        fi
        echo "Installing$missing"
        export DEBIAN_FRONTEND=noninteractive
        # If one package source can't be read, apt-get update ends with 100, but the other sources may be enough. After a
        # wrong password, sudo ends with 1, and shouldn't ask for it again.
        # Without input, apt doesn't wait for a DVD that isn't in the drive, but takes the packages from the network.
        $root apt-get update -q || [ $? = 100 ] &&
            $root apt-get -o DPkg::Lock::Timeout=600 install -qy --no-install-recommends $missing < /dev/null ||
            fail "The packages could not be installed. Look at the errors above.
If the system is just looking for updates, try again in some minutes.
A system older than Debian 12 doesn't have all packages.
If you may not use sudo, ask whoever looks after this machine, or run as root:
$commands"
    fi
elif ! command -v cmake > /dev/null || ! command -v ninja > /dev/null; then
    fail "This system is no Debian. Please install its packages for: C++20 compiler, CMake 3.25, Ninja, Qt 6.4 with its SVG
plug-in, QCustomPlot for Qt 6, GoogleTest, Google Benchmark, DejaVu and Liberation fonts; for the tests Xvfb, xdotool and pdftotext."
fi 9>&-

fresh="" # CMake refuses a build folder that was moved or copied, unless it begins anew
while IFS= read -r folder; do
    [ "$folder" -ef . ] || [ "$folder" -ef build ] || fresh=--fresh
done < <(sed -n 's/^CMAKE_\(HOME_DIRECTORY\|CACHEFILE_DIR\):INTERNAL=//p' build/CMakeCache.txt 2> /dev/null)

log=$(cmake --preset release $fresh 2>&1 9>&-) || fail "$log

The build could not be set up; the reason stands above."
cmake --build build ${*:+--target "$@"} 9>&- || fail "The build failed; the first error stands above.
If you changed nothing in the sources, delete the folder build and try again."
