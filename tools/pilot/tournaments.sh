#!/usr/bin/env bash
# Three tournaments with companions, on a server of their own: one with an own deck until its prize, during which the server dies,
# a draft and a sealed one until the first battle has ended. Pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
hurry=${HURRY:-5}
store=$(mktemp -d)
trap 'kill ${server:-} ${companions:-} 2>/dev/null || true; rm -rf "$store"' EXIT
start() {                                               # on the port that it had before, if there is one
    exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store" --players tools/pilot/players.json --companions --hurry "$hurry" ${port:+--port "$port"})
    server=$!
    read -r address <&"$line"
    port=${address##*:}
}
play() { XDG_DATA_HOME=$store/$1 build/bin/pilot --server "$address" "tools/pilot/$1.txt" build/pictures; }
start
build/bin/companions --server "$address" --store "$store" --count "${COMPANIONS:-3}" --hurry "$hurry" 2>/dev/null &
companions=$!
play tournaments
kill -KILL "$server"
wait "$server" 2>/dev/null || true
start
play tournaments_return
play tournaments_draft
play tournaments_sealed
