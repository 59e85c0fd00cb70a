#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}
struct VriskServerConnectionInfo;

// Shows how the game stands with its server, for whoever must tell support.
class VriskServerConnectionStatusData : public Component {
public:
    void Action_CopyDataToClipboard() const;

protected:
    void OnStart() override;
    void OnEnable() override { Refresh(/*loginHeld=*/true); }

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);
    void Refresh(bool loginHeld) const;

    Ref<Text> m_accountId, m_serverURL, m_lastServerError, m_lastStatusError; // authored

    DESCRIBE(VriskServerConnectionStatusData, Component, m_accountId, m_serverURL, m_lastServerError, m_lastStatusError,
             Action_CopyDataToClipboard)
};

// A sign with a look for each state of the connection. In this edition it takes itself away.
class VriskServerConnection : public Component {
public:
    ENUMERATION(UIStates, Connecting, Disconnected, Connected, Inactive)

    void ToggleState(UIStates state);

protected:
    void OnEnable() override { GetObject().SetActive(false); }

private:
    struct ButtonStates {
        UIStates m_uiState = UIStates::Inactive;
        Ref<Object> m_root;

        DESCRIBE(ButtonStates, void, m_uiState, m_root)
    };

    std::vector<ButtonStates> m_states; // authored

    DESCRIBE(VriskServerConnection, Component, m_states, ToggleState)
};

// Marks where a page would tell the sources of the tuning.
class VriskServerGameDataSources : public Component {
    DESCRIBE(VriskServerGameDataSources, Component)
};
