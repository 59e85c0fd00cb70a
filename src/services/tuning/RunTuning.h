#pragma once
#include "core/systems/ProcessManager.h"
#include "services/server/VriskServer.h"

// The game's tuning as it stands now; before any has come, its defaults.
inline const GameData& RunTuning() { return ProcessManager::GetSystem<VriskServer>()->GetGameData(); }
