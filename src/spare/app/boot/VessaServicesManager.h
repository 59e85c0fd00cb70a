#pragma once
#include "core/Engine.h"
#include "core/systems/ISystem.h"

// Starts the platform's online services when the game starts. The services are simulated.
class VessaServicesManager : public PlainSystem {
public:
    struct Services {
        std::vector<std::string> errors; // why they fail to start: the failure, its cause, the cause's cause and so on
    };

    VessaServicesManager();

private:
    void StartService();
};
