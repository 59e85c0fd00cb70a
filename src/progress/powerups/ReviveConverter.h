#pragma once
#include "core/Engine.h"

// Removes revive tokens from the game. Tokens in an older save become star rings, and the store and the prize wheel no
// longer offer any. Lives in the global scene.
class ReviveConverter : public Component {
protected:
    void OnCreate() override;

private:
    void RemoveReviveStoreEntries();
    void WOFReplaceReward();
    void Event_MainMenuActive();

    DESCRIBE(ReviveConverter, Component)
};
