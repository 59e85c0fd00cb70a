#pragma once
#include "core/Engine.h"

// Switches its object off whenever that is activated: a frame later, or at once.
class ObjectDisabler : public Component {
protected:
    void OnEnable() override;

private:
    bool immediately = false;

    DESCRIBE(ObjectDisabler, Component, immediately)
};
