#pragma once
#include "app/modes/GameState.h"
#include "core/Engine.h"

// Lets each part of the character work only in its mode of the game, and tells the parts of resets. On the character's
// root.
class ZoltGameStateControl : public Component {
protected:
    void OnCreate() override;

private:
    void Event_CharacterLoaded();
    void Event_ResetGameState(GameState::Mode mode);
    void UpdateComponents(GameState::Mode mode);
    void ResetRunComponents(GameState::Mode mode);

    DESCRIBE(ZoltGameStateControl, Component)
};
