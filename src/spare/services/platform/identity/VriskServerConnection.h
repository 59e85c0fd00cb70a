#pragma once
#include "core/Engine.h"

// A display for the state of the server connection. Always hidden in this game: deactivates its object whenever the
// object is activated.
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

    std::vector<ButtonStates> m_states;

    DESCRIBE(VriskServerConnection, Component, m_states, ToggleState)
};

// Does nothing. Reserved for a display that names the sources of the tuning data.
class VriskServerGameDataSources : public Component {
    DESCRIBE(VriskServerGameDataSources, Component)
};
