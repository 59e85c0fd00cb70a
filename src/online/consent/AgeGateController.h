#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// Knows whether the player has told an age. Lives in the global scene.
// Stand-in: every player has; it only takes its place among the roots of the load.
class AgeGateController : public MonoSingleton<AgeGateController> {
public:
    static bool UserHasEnteredAValidAge() { return true; }
    static int UserAge() { return 18; }
    static void ShowAgeGateDialogNow() {} // this edition has no such dialog

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&) {}

    DESCRIBE(AgeGateController, MonoSingleton<AgeGateController>)
};
