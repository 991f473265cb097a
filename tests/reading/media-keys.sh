#!/usr/bin/env bash
# Steers an audio book from outside, as the desktop's media keys do: dbus-run-session -- media-keys.sh DRIVE
set -euo pipefail
coproc drive { "$1" --strict --as theo --size 1280x800 - 2>/dev/null; }
trap 'kill "$drive_PID" 2>/dev/null || true' EXIT

# Runs commands in the program, and waits until they are done.
run() {
    printf '%s\n' "$@" "get Navigator activeScreen" >&"${drive[1]}"
    read -r -u "${drive[0]}" || { echo "failed: $*" >&2; exit 1; }
}

# The program answers only in its frames; these let no time pass in the book.
steer() {
    local answer
    exec {answer}< <(playerctl "$@" 2>&1; echo)
    until read -r -t 0 -u "$answer"; do run "frames 1 0.00001"; done
    read -r -u "$answer" said
    exec {answer}<&-
}

await() {
    local wanted=$1
    shift
    for _ in $(seq 100); do
        steer "$@"
        # shellcheck disable=SC2053 # a pattern
        [[ $said == $wanted ]] && return
    done
    echo "playerctl $*: '$said', not '$wanted'" >&2
    exit 1
}

run start "screen BookDetails BookDetails.bookId=11" "tap Headphones" "tap Listen" \
    "until 60 AudioBookPlayer AudioBook.isPlaying true" "run 5"
await "Playing|The Other Sock|Reader Team|2:2?|file:///*" metadata --format \
    '{{status}}|{{title}}|{{artist}}|{{duration(mpris:length)}}|{{mpris:artUrl}}'

steer pause
run "expect Controls/Play active true" "run 2"
await "5.*" position
steer position 60
run "expect Elapsed text 01:00" "expect AudioBookPlayer AudioBook.isPlaying false"
steer play-pause
run "run 2.5" "expect Elapsed text 01:02" "tap Controls/Stop"
await Paused status

run "tap Back"
await "No players found" status
