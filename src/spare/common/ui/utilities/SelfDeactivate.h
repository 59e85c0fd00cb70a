#pragma once
#include "core/Engine.h"

// Lets an event of an animation clip deactivate the object on which the clip plays.
class SelfDeactivate : public Component {
public:
    void DisableThisObject() { GetObject().SetActive(false); }

    DESCRIBE(SelfDeactivate, Component, DisableThisObject)
};
