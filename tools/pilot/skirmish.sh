#!/usr/bin/env bash
# Two pilots meet in a skirmish; one of them leaves.
exec "$(dirname "$0")/two.sh" skirmish_host skirmish_guest
