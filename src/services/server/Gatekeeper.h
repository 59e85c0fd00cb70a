#pragma once
#include "core/Engine.h"
#include "core/json/JSONHashtable.h"
#include "services/server/VriskServerInfo.h"
#include "services/server/http/HTTPRequestBehaviour.h"

enum class ServerErrorTypes : std::int64_t {
    USE_DEFAULT = -1,
    OK,
    GATEKEEPER_NO_RESPONSE_DATA,
    GATEKEEPER_NO_RESPONSE_CODE,
    GATEKEEPER_NO_AVAILABLE_SERVERS,
    GATEKEEPER_INVALID_GAME_DATA,
    GATEKEEPER_MISSING_ACCESS_TOKEN,
    SERVER_BUSY = 1213749474,
    MAINTENANCE_MODE = 1597865664,
    VERSION_OUT_OF_DATE = 878264154,
    UNSUPPORTED_CLIENT_VERSION = -1276569215,
    INVALID_PARAMETERS = 1982020502,
    DELETE_VERSION = 3737373737,
};

// A service that would name the game's servers and send the JSON sections of GameData. There is none: the setting
// "game-server" names the only server. So Connect fails at once, and GameData takes what it has on the device.
// The VriskServer owns it.
class Gatekeeper : public Tracked {
public:
    using Status = HTTPRequestBehaviour::Status;

    struct Connection {
        bool IsConnected() const {
            return errorCode == ServerErrorTypes::OK && status == Status::Success && !accessToken.empty();
        }

        Status status = Status::ConnectionFailure;
        ServerErrorTypes errorCode = ServerErrorTypes::OK;
        std::vector<VriskServerInfo> servers;
        Quovell::JSONTree<Quovell::JSONHashtable> gameData;
        std::string accessToken;
    };

    // Raises "GatekeeperConnectionAttempt" with the Connection, on which GameData applies what it has.
    Routine Connect();
    const std::optional<Connection>& ConnectionResult() const { return m_connectionResult; }

private:
    std::optional<Connection> m_connectionResult;
};
