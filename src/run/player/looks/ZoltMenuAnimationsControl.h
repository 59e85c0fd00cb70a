#pragma once
#include "common/AppModes.h"

// Keeps the character out of sight in the menus, and brings him to the start of a run. On the character's root; it is
// enabled only in the menus.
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
