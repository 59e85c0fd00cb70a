#pragma once
#include "common/messages/MessageType.h"
#include "common/messages/schema/GameDataMessages.h"
#include "core/systems/ProcessManager.h"
#include "services/server/VriskServer.h"

// Applies game data as if a server had sent it: {GameServerAPI::GameDataWheelOfFortune{.spinCostKorvex = 7}}
// During a run, the data waits until the game is back in the menu.
inline void TuneFromServer(std::initializer_list<AnyMessage> sections) {
    GameServerAPI::GameData configuration{.payloadIdentifier = "test"};
    configuration.entries.emplace();
    for (const AnyMessage& section : sections)
        configuration.entries->push_back(GameServerAPI::GameDataEntry{section.GetType()->Id(), section});
    if (ProcessManager::IsSystemNull<VriskServer>())
        ProcessManager::AdoptSystem(std::make_unique<VriskServer>(nullptr));
    ProcessManager::GetSystem<VriskServer>()->GetGameData().UpdateServerGameData(std::move(configuration));
}
