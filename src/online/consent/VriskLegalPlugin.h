#pragma once
#include "core/systems/MonoSingleton.h"

// Gets the player's consent before the game may go on. Lives in the global scene.
// Stand-in: nobody is asked and no legal text is fetched; access is granted in the next frame.
class VriskLegalPlugin : public MonoSingleton<VriskLegalPlugin> {
protected:
    void OnStart() override;

private:
    void Event_RequireComplianceManagerAccess();

    DESCRIBE(VriskLegalPlugin, MonoSingleton<VriskLegalPlugin>)
};
