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

// Placeholder for a server that would list the game servers. There is no such server, so Connect always fails, and
// GameData uses the data on the device.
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

    // Raises "GatekeeperConnectionAttempt", so that GameData applies the data that are stored on the device.
    Routine Connect();
    const std::optional<Connection>& ConnectionResult() const { return m_connectionResult; }

private:
    std::optional<Connection> m_connectionResult;
};
