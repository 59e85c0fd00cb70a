#pragma once
#include "core/Engine.h"

class LoadingScreenProperties;

// One picture of a loading screen. Subclasses can add a transition. The picture's object must be a child of the
// LoadingScreenFlow's object.
class LoadingScreenType : public Component {
public:
    // Called during a transition, with a value from 0 (hidden) to 1 (fully shown).
    virtual void SetTransitionState(float) {}
    const LoadingScreenProperties& GetLoadingScreenProperties() const;

    DESCRIBE(LoadingScreenType, Component)
};
