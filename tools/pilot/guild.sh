#!/usr/bin/env bash
# Plays the guild scripts on a server of their own: guild.txt among companions, then a leader and an applicant with each other.
# Their pictures go to build/pictures.
set -euo pipefail
cd "$(dirname "$0")/../.."
store=$(mktemp -d)
trap 'kill ${companions:-} ${leader:-} ${server:-} 2>/dev/null || true; rm -rf "$store"' EXIT
exec {line}< <(exec build/bin/quorvans-server --site build/site --store "$store/server" --players tools/pilot/players.json --companions --hurry 10)
server=$!
read -r address <&"$line"
play() { XDG_DATA_HOME=$store/$1 build/bin/pilot --server "$address" "tools/pilot/$1.txt" build/pictures; }

if [ "${1:-guild}" = guild ]; then
    build/bin/companions --server "$address" --store "$store/server" --count 6 --hurry 10 2>/dev/null &
    companions=$!
    play guild
    kill "$companions"
fi
play guild_leader &
leader=$!
play guild_applicant
wait "$leader"
