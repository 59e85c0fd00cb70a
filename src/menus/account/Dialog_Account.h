#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}
struct VriskServerConnectionInfo;

// Tells whether the game is connected, under which account, and when it was last backed up; it can log in again.
class Dialog_Account : public DialogRoot {
public:
    // The last three never come: the publisher's account is the only one, so there is none to link.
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

    // Authored
    std::vector<StateRoot> m_stateRoots;
    Ref<Text> m_accountId, m_deviceId, m_lastBackup;

    State m_state = State::Offline;

    DESCRIBE(Dialog_Account, DialogRoot, m_stateRoots, m_accountId, m_deviceId, m_lastBackup,
             Action_ConnectToVriskServer, Action_ShowPlayerID)
};
