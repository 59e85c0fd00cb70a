#!/usr/bin/env bash
# Fails, naming each place, if an include goes up a floor: engine <- core <- common <- the folders of the game.
cd "$(dirname "$0")/.."
game='shell|services|progress|run|menus|app|devtools' status=0

refuse() {
    grep -rnE "^#include \"($2)/" {src,tests}/"$1" | sed "s|: *#include \(.*\)|: error: $1 may not include \1|" | grep . && status=1
}
refuse engine "core|common|$game"
refuse core "common|$game"
refuse common "$game"
exit $status
