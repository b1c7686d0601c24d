#!/usr/bin/env bash
# Plays the store on two days, with a server of its own. Its pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
store=$(mktemp -d)
trap 'kill ${server:-} 2>/dev/null || true; rm -rf "$store"' EXIT
{ cat data/codes.csv; echo "FULL-PURS-0001,COINS,20000,,,"; echo "FULL-PURS-0002,GEMS,3000,,,"; } > "$store/codes.csv"

play() {                                                # script, when it is played
    exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store" --codes "$store/codes.csv" --time "$2")
    server=$!
    read -r address <&"$line"
    XDG_DATA_HOME=$store build/bin/pilot --server "$address" "tools/pilot/$1" build/pictures
    kill "$server"
    wait "$server" 2>/dev/null || true
}
play "${1:-store.txt}" "2027-02-07 18:00:00"
play store_next_day.txt "2027-02-08 11:59:50"
