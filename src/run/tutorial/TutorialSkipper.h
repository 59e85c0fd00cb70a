#pragma once
#include "core/Engine.h"

class ActiveProperties;

// With the setting "skip-tutorial", marks the tutorial and all first-time phases as completed whenever a save has been
// loaded. Lives beside the TutorialSystem.
class TutorialSkipper : public Component {
protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&);

    DESCRIBE(TutorialSkipper, Component)
};
