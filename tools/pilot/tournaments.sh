#!/usr/bin/env bash
# Three tournaments with companions, on a server of their own. One with an own deck goes on until its prize: after the first round
# the server dies, and only the player returns. A draft and a sealed one end with their first battle. Pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
hurry=${HURRY:-5}
store=$(mktemp -d)
trap 'kill ${server:-} ${companions:-} 2>/dev/null || true; rm -rf "$store"' EXIT
start_server() {
    exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store" --players tools/pilot/players.json --companions --hurry "$hurry")
    server=$!
    read -r address <&"$line"
}
call_companions() {
    build/bin/companions --server "$address" --store "$store" --count 4 --hurry "$hurry" 2>/dev/null &
    companions=$!
}
play() { XDG_DATA_HOME=$store/$1 build/bin/pilot --server "$address" "tools/pilot/$1.txt" build/pictures; }
start_server
call_companions
play tournaments
kill "$companions"
kill -KILL "$server"
wait "$companions" "$server" 2>/dev/null || true
start_server
play tournaments_return
call_companions
play tournaments_draft
play tournaments_sealed
