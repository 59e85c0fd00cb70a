#pragma once
#include "core/Engine.h"

// Shows the state of the server connection on the developer panel.
class ConnectionStatus : public Component {
    std::string Status() const;
    std::string Address() const;

    DESCRIBE(ConnectionStatus, Component, Status, Address)
};

// Shows the environment of the selected server, such as "DEV", and the account that last logged in there. Updated each
// time this component is enabled.
class DebugVriskServerIdentifier : public Component {
    void OnEnable() override;

    std::string m_textEnvironment, m_textAccountIdentifier;

    DESCRIBE(DebugVriskServerIdentifier, Component, m_textEnvironment, m_textAccountIdentifier)
};

// Does nothing. In the content files, marks the parent of the DebugVriskServerIdentifier components.
class DebugVriskServerIdentifiers : public Component {
    DESCRIBE(DebugVriskServerIdentifiers, Component)
};
