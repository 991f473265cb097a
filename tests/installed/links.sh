#!/usr/bin/env bash
# Installs the app into a home of its own, and opens links as a browser would:
#   xvfb-run dbus-run-session -- links.sh BUILD-FOLDER
set -euo pipefail
home=$(mktemp -d)
app='' monitor=''
trap 'kill -KILL $app $monitor 2>/dev/null || true; rm -rf "$home"' EXIT
unset "${!XDG_@}" WAYLAND_DISPLAY BROWSER
# No link gets past the consent page, so none reaches a service.
export HOME=$home TMPDIR=$home PATH=$home/.local/bin:$PATH XDG_CURRENT_DESKTOP=X-Generic

cmake --install "$1" --prefix "$home/.local" >/dev/null
desktop-file-validate "$home"/.local/share/applications/*.desktop
update-desktop-database "$home/.local/share/applications"
if grep -e Picture-books1 -e 'ACTIONS SEED' "$home/.local/lib/picture-books/reader"; then
    echo "The installed app holds the driver" >&2
    exit 1
fi
cd /

# Reads the app's log up to a line.
await() {
    while read -r -t 120 -u "$log" line; do
        echo "$line"
        [[ $line != error:* ]] || break
        # shellcheck disable=SC2053 # a pattern
        [[ $line != $1 ]] || return 0
    done
    echo "The app didn't log '$1'" >&2
    exit 1
}

exec {calls}< <(exec dbus-monitor --session "interface='org.freedesktop.ScreenSaver',member='Inhibit'")
monitor=$!
exec {log}< <(xdg-open 'lirrareading://book/11' 2>&1)
gdbus wait --session --timeout 120 org.picturebooks.Reader
app=$(dbus-send --session --print-reply=literal --dest=org.freedesktop.DBus / \
    org.freedesktop.DBus.GetConnectionUnixProcessID string:org.picturebooks.Reader | awk '{ print $2 }')
await 'STARTED BY DEEPLINK URL: lirrareading://book/11'

timeout 120 xdg-open 'lirrareading://book/12'
await 'DEEPLINK URL: lirrareading://book/12 Already open'

# The desktop is told who keeps the screen on.
until [[ ${call:-} == *'string "Picture Books"'* ]]; do
    read -r -t 120 -u "$calls" call || { echo "The screen is kept on without a name" >&2 && exit 1; }
done
