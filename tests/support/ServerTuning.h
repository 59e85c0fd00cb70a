#pragma once
#include "common/messages/MessageType.h"
#include "common/messages/schema/GameDataMessages.h"
#include "core/systems/ProcessManager.h"
#include "services/server/VriskServer.h"

// These sections arrive in the menu, as from a server: {GameServerAPI::GameDataWheelOfFortune{.spinCostKorvex = 7}}
inline void TuneFromServer(std::initializer_list<AnyMessage> sections) {
    GameServerAPI::GameData configuration{.payloadIdentifier = "test"};
    configuration.entries.emplace();
    for (const AnyMessage& section : sections)
        configuration.entries->push_back(GameServerAPI::GameDataEntry{section.GetType()->Id(), section});
    if (ProcessManager::IsSystemNull<VriskServer>())
        ProcessManager::AdoptSystem(std::make_unique<VriskServer>(nullptr));
    ProcessManager::GetSystem<VriskServer>()->GetGameData().UpdateServerGameData(std::move(configuration));
}
