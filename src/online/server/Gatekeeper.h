#pragma once
#include "core/Engine.h"
#include "core/json/JSONHashtable.h"

// The service that would name the game's servers and send the JSON sections of GameData. This edition has none, so
// every attempt fails at once. The VriskServer owns it.
// Stand-in: a connection has no error code, servers or access token.
class Gatekeeper : public Tracked {
public:
    struct Connection {
        int status = 0;
        Quovell::JSONTree<Quovell::JSONHashtable> gameData;
    };

    // Raises "GatekeeperConnectionAttempt" with the Connection, on which GameData applies what it has.
    Routine Connect();
    const std::optional<Connection>& ConnectionResult() const { return m_connectionResult; }

private:
    std::optional<Connection> m_connectionResult;
};
