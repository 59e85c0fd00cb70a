#pragma once
#include "core/Engine.h"

// A sign with a look for each state of the connection. It hides as it is enabled.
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
