#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}
struct VriskServerConnectionInfo;

// Shows whether the game is connected to the server, with which account, and when the save was last backed up. The
// player can log in again here.
class Dialog_Account : public DialogRoot {
public:
    // LinkingAccount, GeneratingCode and LinkingCode are never used.
    ENUMERATION(State, Offline, NotConnected, Connecting, Connected, LinkingAccount, GeneratingCode, LinkingCode)

    struct StateRoot {
        State name{};
        std::vector<Ref<Object>> rootTransforms;

        DESCRIBE(StateRoot, void, name, rootTransforms)
    };

    State GetState() const { return m_state; }
    void Action_ConnectToVriskServer();
    void Action_ShowPlayerID();

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void SetState(State state);
    Routine WatchNetwork();
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    std::vector<StateRoot> m_stateRoots;
    Ref<Text> m_accountId, m_deviceId, m_lastBackup;

    State m_state = State::Offline;

    DESCRIBE(Dialog_Account, DialogRoot, m_stateRoots, m_accountId, m_deviceId, m_lastBackup,
             Action_ConnectToVriskServer, Action_ShowPlayerID)
};
