#!/usr/bin/env bash
# check-floors.sh FLOOR...: fails, naming each place, if a folder of src includes one that stands behind it in this list.
# Tests up to the services see no more than what they test; those above boot the whole game.
cd "$(dirname "$0")/.."
status=0
while [ $# -gt 1 ]; do
    floor=$1 && shift
    above=$(IFS='|' && echo "$*")
    folders=("src/$floor")
    [[ $floor =~ ^(engine|core|common|shell|services)$ ]] && folders+=("tests/$floor")
    grep -rnE "^#include \"($above)/" "${folders[@]}" | sed "s|: *#include \(.*\)|: error: $floor may not include \1|" |
        grep . && status=1
done
exit $status
