#pragma once
#include "core/Engine.h"

// Lets a clip's event switch off the object on which the clip plays.
class SelfDeactivate : public Component {
public:
    void DisableThisObject() { GetObject().SetActive(false); }

    DESCRIBE(SelfDeactivate, Component, DisableThisObject)
};
