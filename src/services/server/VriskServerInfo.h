#pragma once
#include <string>

struct VriskServerInfo {
    std::string id;
    bool offline = false;
    std::string gameURL; // ends with a slash; empty if there is no server
    std::string environment;
};
