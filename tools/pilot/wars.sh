#!/usr/bin/env bash
# A founder's first wars against companions, and her next visit, on a server of their own. Pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
store=$(mktemp -d)
trap 'kill ${companions:-} ${server:-} 2>/dev/null || true; rm -rf "$store"' EXIT
# Two rounds before the last one of a season.
exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store" --players tools/pilot/players.json --companions --time "2027-02-08 19:16:00")
server=$!
read -r address <&"$line"
build/bin/companions --server "$address" --store "$store" --count 8 --hurry 20 2>/dev/null &
companions=$!
sleep 20                                                # until their guilds stand
for visit in wars wars_back; do XDG_DATA_HOME=$store/player build/bin/pilot --server "$address" --next-day "tools/pilot/$visit.txt" build/pictures; done
