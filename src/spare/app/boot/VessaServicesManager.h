#pragma once
#include "core/Engine.h"
#include "core/systems/ISystem.h"

// Starts the platform's online services when the systems are initialised. This edition does not register it.
class VessaServicesManager : public PlainSystem {
public:
    VessaServicesManager();

private:
    void StartService();
};
