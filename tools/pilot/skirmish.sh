#!/usr/bin/env bash
# Two pilots meet in a skirmish, on a server of their own; one of them leaves. Their pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
store=$(mktemp -d)
trap 'kill ${server:-} ${host:-} 2>/dev/null || true; rm -rf "$store"' EXIT
exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store/server" --players tools/pilot/players.json)
server=$!
read -r address <&"$line"
play() { XDG_DATA_HOME=$store/$1 build/bin/pilot --server "$address" "tools/pilot/skirmish_$1.txt" build/pictures; }
play host &
host=$!
play guest
wait "$host"
