#pragma once
#include "core/Engine.h"

class LoadingScreenProperties;

// One card of a LoadingScreenFlow, among whose children it lies. This one simply appears; subclasses make a transition.
class LoadingScreenType : public Component {
public:
    // From 0, hidden, to 1, fully shown.
    virtual void SetTransitionState(float) {}
    const LoadingScreenProperties& GetLoadingScreenProperties() const;

    DESCRIBE(LoadingScreenType, Component)
};
