#!/usr/bin/env bash
# Three tournaments with companions, an even table, so that nobody sits out a round. One with an own deck goes on until its prize: after
# the first round the server dies, and only the player returns. A draft and a sealed one end with their first battle.
. "$(dirname "$0")/house.sh"
hurry=${HURRY:-5}
start_server --companions --hurry "$hurry"
call_companions 3 "$hurry"
play player tournaments
end "$companions"
end "$server" -KILL
start_server --companions --hurry "$hurry"
play back tournaments_return
call_companions 3 "$hurry"
play draft tournaments_draft
play sealed tournaments_sealed
