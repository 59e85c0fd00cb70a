#pragma once
#include "core/Engine.h"

// For the developers' panel: how the game stands with its server.
class ConnectionStatus : public Component {
    std::string Status() const;
    std::string Address() const;

    DESCRIBE(ConnectionStatus, Component, Status, Address)
};

// The account that is stored for the environment of the selected server, as it was when the tab was opened.
class DebugVriskServerIdentifier : public Component {
    void OnEnable() override;

    std::string m_textEnvironment, m_textAccountIdentifier;

    DESCRIBE(DebugVriskServerIdentifier, Component, m_textEnvironment, m_textAccountIdentifier)
};

// Marks the object below which these stand.
class DebugVriskServerIdentifiers : public Component {
    DESCRIBE(DebugVriskServerIdentifiers, Component)
};
