#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// Keeps the player's experience and level. Lives in the global scene.
// Stand-in: it only takes its place among the roots of the load.
class XpSystem : public MonoSingleton<XpSystem> {
public:
    static void AwardXp(int /*amount*/, std::string_view /*reason*/, bool /*save*/, bool /*skipLevelUpSequence*/) {}

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&) {}

    DESCRIBE(XpSystem, MonoSingleton<XpSystem>)
};
