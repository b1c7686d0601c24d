#!/usr/bin/env bash
# A founder's first wars against companions, and her next visit.
. "$(dirname "$0")/house.sh"
start_server --companions --time "2027-02-08 19:16:00"  # two rounds before the last one of a season
call_companions 8 20
sleep 20                                                # until their guilds stand
for visit in wars wars_back; do play founder "$visit" --next-day; done
