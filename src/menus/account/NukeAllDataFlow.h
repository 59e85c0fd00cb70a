#pragma once
#include "core/Engine.h"

namespace NukeAllDataFlow {

// "Delete my data": the account on the server, then the save, and then the game quits. Unless the server confirms the
// deletion, the player is told and keeps everything. Start it on the QVCoroutine.
Routine NukeAllData();

}
