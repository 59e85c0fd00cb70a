#pragma once
#include <string>

// One game server.
struct VriskServerInfo {
    std::string id;
    bool offline = false;
    std::string gameURL; // ends with a slash; empty for none
    std::string environment;
};
