#!/usr/bin/env bash
# Operates the real program with keys, on an X server that this script starts. Opens an example, changes the cooling
# inlet temperature, calculates, saves the report as a PDF, looks for the new length in the PDF, and quits the program.
#   tests/program/sizeAndPrint.sh program/korvane
set -euo pipefail
program=$(realpath -- "${1:?which program}")
example="$(dirname "$(realpath -- "$0")")/../../data/work files/Harbour Office.kvn"
inlet=85 length=2966.5 # °F, and the resulting length in ft; the example was saved with 2627.2 ft

folder=$(mktemp -d)
trap 'kill $(jobs -p) 2> /dev/null || true; rm -rf "$folder"' EXIT

fail() {
    printf '%s\n' "$*" >&2
    exit 1
}

# Waits until a command succeeds: await DESCRIPTION COMMAND...
await() {
    for _ in {1..300}; do
        "${@:2}" > /dev/null 2>&1 && return
        sleep 0.1
    done
    fail "Waited in vain for $1."
}

find_window() { xdotool search --onlyvisible --name "$1"; }
is_gone() { ! find_window "$1" | grep -qx "$window"; }
has_ended() { ! kill -0 "$1"; }

# Gives a window the focus, because there is no window manager that does this: focus TITLE
focus() {
    await "the window \"$1\"" find_window "$1"
    window=$(find_window "$1" | tail -n 1)
    xdotool windowfocus --sync "$window"
    sleep 0.5
}

# Presses keys in a dialog, and waits until the dialog is closed: answer TITLE KEY...
answer() {
    focus "$1"
    xdotool key "${@:2}"
    await "the end of \"$1\"" is_gone "$1"
}

# Types a path into a file dialog: choose_file TITLE PATH
choose_file() {
    focus "$1"
    xdotool type "$2"
    answer "$1" Return
}

# Without -noreset, the server would restart after each call of xdotool, and could refuse the program meanwhile.
Xvfb -displayfd 3 -screen 0 1366x768x24 -nolisten tcp -noreset 3> "$folder/display" 2> /dev/null &
await "the X server" test -s "$folder/display"
DISPLAY=":$(< "$folder/display")"
export DISPLAY

cp "$example" "$folder/office.kvn"
# With GNOME's theme, Qt lets Enter choose an option instead of accepting the dialog. The program must prevent that, so
# the test uses this theme. It doesn't name GNOME as the desktop, because GTK's file dialogs would open.
env -i DISPLAY="$DISPLAY" HOME="$folder" XDG_RUNTIME_DIR="$folder" QT_QPA_PLATFORMTHEME=gnome LC_ALL=C.UTF-8 \
    CUPS_SERVER=/nowhere LSAN_OPTIONS="${LSAN_OPTIONS:-}" "$program" &
korvane=$!

focus '^Korvane$'
xdotool key ctrl+o
choose_file '^Open' "$folder/office.kvn"

focus '^Korvane$'
xdotool type "$inlet"        # the first box has the focus
xdotool key shift+Tab shift+Tab space
sleep 1

xdotool key ctrl+p
answer '^Project Report Options' Return
focus 'Project Report$'
xdotool key ctrl+s
choose_file '^Save As' "$folder/report.pdf"
await "the PDF" test -s "$folder/report.pdf"
text=$(pdftotext -layout "$folder/report.pdf" -)
grep -Eq "Total Length \(ft\): +$length " <<< "$text" || fail "The report lacks the length $length:
$text"

focus '^Korvane$'
xdotool key ctrl+q
answer '^Save Dialog$' alt+n # only the design asks; its zone file belongs to another design
await "the program's end" has_ended "$korvane"
wait "$korvane" || fail "The program ended with status $?."
echo "The report tells of $length ft."
