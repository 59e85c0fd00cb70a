#pragma once
#include "core/Engine.h"

class ActiveProperties;

// With the setting "skip-tutorial", takes the player past the tutorial and all first-time phases whenever a save has
// been read. Lives beside the TutorialSystem.
class TutorialSkipper : public Component {
protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&);

    DESCRIBE(TutorialSkipper, Component)
};
