#pragma once
#include "core/Engine.h"

namespace ZoltVrisk::Server {

ENUMERATION(Endpoints, LoginAccount, UpdateCloudSave, DeleteAccount, ArchiveSave, UpdateBoostEventAnalytics)
ENUMERATION(SaveArchiveSource, UNKNOWN, LEGACY_CLOUD, LEGACY_LOCAL, VRISK_CLOUD, VRISK_LOCAL)

inline constexpr std::string_view GatekeeperProductionEnvironment = "DEV";

// Returns the endpoint's path below the server's address, or "NOT_USED" for an endpoint that no server offers.
constexpr std::string_view PathOf(Endpoints endpoint) {
    constexpr std::string_view paths[] = {"user/login", "user/updateCloudSave", "user/deleteAccount", "NOT_USED",
                                          "NOT_USED"};
    return paths[int(endpoint)];
}

}

using ZoltVrisk::Server::Endpoints;
