#!/usr/bin/env bash
# Plays the store on two days.
. "$(dirname "$0")/house.sh"
{ cat data/codes.csv; echo "FULL-PURS-0001,COINS,20000,,,"; echo "FULL-PURS-0002,GEMS,3000,,,"; } > "$store/codes.csv"

visit() {                                               # SCRIPT TIME
    start_server --codes "$store/codes.csv" --time "$2"
    play customer "$1"
    end "$server"
}
visit "${1:-store}" "2027-02-07 18:00:00"
visit store_next_day "2027-02-08 11:59:50"
