#!/usr/bin/env bash
# check-floors.sh FLOOR...: reports each file in src that includes a header of a higher floor. The arguments are the
# floors from the lowest to the highest. Up to `services`, tests must follow the same rule; higher tests start the whole
# game. Also reports content files outside of content/spare that use a class of src/spare.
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

spare=$(grep -rhoP '^REGISTER_TYPE\((\w+::)*\K\w+' src/spare | paste -sd '|')
grep -rnoP --include='*.yaml' --exclude-dir=spare "^[^#]*(?<!name: )\b\K($spare)(?= *([]:,}#]|$))" content |
    sed 's|\w*$| error: only content/spare may name &, a class of src/spare|' | grep . && status=1
exit $status
