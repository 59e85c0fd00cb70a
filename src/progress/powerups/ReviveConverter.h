#pragma once
#include "core/Engine.h"

// Retires revive tokens: those of an older save become star rings, and neither store nor wheel offers any. One for the
// whole game; lives in the global scene.
class ReviveConverter : public Component {
protected:
    void OnCreate() override;

private:
    void RemoveReviveStoreEntries();
    void WOFReplaceReward();
    void Event_MainMenuActive();

    DESCRIBE(ReviveConverter, Component)
};
