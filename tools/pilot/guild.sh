#!/usr/bin/env bash
# Plays the guild scripts: guild.txt among companions, then a leader and an applicant with each other. "guild.sh two" plays only them.
. "$(dirname "$0")/house.sh"
start_server --companions --hurry 10
if [ "${1:-guild}" = guild ]; then
    call_companions 6 10
    play guild guild
    end "$companions"
fi
play leader guild_leader &
leader=$!
play applicant guild_applicant
wait "$leader"
