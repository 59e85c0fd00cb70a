#pragma once
#include "core/systems/ProcessManager.h"
#include "services/server/VriskServer.h"

// Returns the game's current tuning, which has default values until data are loaded.
inline const GameData& RunTuning() { return ProcessManager::GetSystem<VriskServer>()->GetGameData(); }
