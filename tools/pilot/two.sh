#!/usr/bin/env bash
# two.sh FIRST SECOND: two pilots play these scripts at the same time, on a server of their own. Pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
store=$(mktemp -d)
trap 'kill ${server:-} ${first:-} 2>/dev/null || true; rm -rf "$store"' EXIT
exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store/server" --players tools/pilot/players.json --time "2027-02-08 18:01:00")
server=$!                                               # early in a round of guild wars
read -r address <&"$line"
play() { XDG_DATA_HOME=$store/$1 build/bin/pilot --server "$address" "tools/pilot/$1.txt" build/pictures; }
play "$1" &
first=$!
play "$2"
wait "$first"
