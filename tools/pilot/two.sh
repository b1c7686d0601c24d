#!/usr/bin/env bash
# two.sh FIRST SECOND: two pilots play these scripts at the same time.
. "$(dirname "$0")/house.sh"
start_server --time "2027-02-08 18:01:00"               # early in a round of guild wars
play first "$1" &
first=$!
play second "$2"
wait "$first"
