#pragma once
#include "core/Engine.h"
#include "core/systems/ISystem.h"

// Starts the platform's online services when the game starts. The services are simulated.
class VessaServicesManager : public PlainSystem {
public:
    struct Services {
        // Empty if the services have started. Otherwise the error, followed by its causes.
        std::vector<std::string> errors;
    };

    VessaServicesManager();

private:
    void StartService();
};
