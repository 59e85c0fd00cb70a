#pragma once
#include "common/events/EventDispatch.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "online/server/Gatekeeper.h"
#include "online/tuning/GameData.h"

// The game's client of its server, and the owner of its tuning. A system that the application registers at its start:
//   SystemRef<VriskServer> m_server;        m_server->GetGameData().Revive().reviveTimerDurationSeconds
// Stand-in: it stays offline; there is no login request, account, cloud save or live event yet.
class VriskServer : public PlainSystem, public IConditionalLogger {
public:
    ENUMERATION(ConnectStatus, NotConnected, Connecting, Connected)

    Gatekeeper& GetGatekeeper() { return m_gatekeeper; }
    GameData& GetGameData() { return m_gameData; }
    ConnectStatus ConnectionStatus() const { return ConnectStatus::NotConnected; }

    struct Server {
        std::string environment = "DEV";
    };
    const Server& SelectedServer() const { return m_selectedServer; }

    Routine Login(bool /*refreshGatekeeper*/ = true, bool /*skipIfOfflineModeSelected*/ = false) {
        m_gameData.UpdateServerGameData();
        EventDispatch::GenerateEvent("VriskServerConnectionAttempt", VriskServerConnectionInfo());
        co_return;
    }
    Routine SyncCloudSave() { co_return; }

private:
    Gatekeeper m_gatekeeper;
    GameData m_gameData;
    Server m_selectedServer;
};
