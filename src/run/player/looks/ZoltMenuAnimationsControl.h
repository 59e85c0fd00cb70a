#pragma once
#include "common/AppModes.h"

// Moves the character out of sight in the menus, and back when a run starts. Sits on the character's root object.
class ZoltMenuAnimationsControl : public Component {
public:
    void ResetZoltPosition();
    Routine GameIntroSequenceStart();
    Routine GameIntroSequenceEnd() { co_await EndOfFrame(); }

private:
    void OnCreate() override;
    void Event_ResetGameState(AppMode mode);

    DESCRIBE(ZoltMenuAnimationsControl, Component)
};
