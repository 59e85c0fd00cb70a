#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// Lets each part of the character work only in its mode of the game, and tells the parts of resets. On the character's
// root.
class ZoltGameStateControl : public Component {
protected:
    void OnCreate() override;

private:
    void Event_CharacterLoaded();
    void Event_ResetGameState(AppMode mode);
    void UpdateComponents(AppMode mode);
    void ResetRunComponents(AppMode mode);

    DESCRIBE(ZoltGameStateControl, Component)
};
