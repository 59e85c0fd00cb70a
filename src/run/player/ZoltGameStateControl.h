#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// Enables the character's components that the current mode needs (menu or run), and resets them. Sits on the
// character's root object.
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
