#pragma once
#include "core/Engine.h"

namespace NukeAllDataFlow {

// Deletes the player's account on the server, then the local save, and quits the game. If the server doesn't confirm
// the deletion, the local save is kept.
Routine NukeAllData();

}
