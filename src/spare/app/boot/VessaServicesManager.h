#pragma once
#include "core/Engine.h"
#include "core/systems/ISystem.h"

// Starts the platform's online services when the game starts.
class VessaServicesManager : public PlainSystem {
public:
    VessaServicesManager();

private:
    void StartService();
};
