#pragma once
#include "core/Engine.h"

// Whenever its object is activated, lets the components initialise, and then deactivates the object. Waits for one
// frame, unless `immediately` is true.
class ObjectDisabler : public Component {
protected:
    void OnEnable() override;

private:
    bool immediately = false;

    DESCRIBE(ObjectDisabler, Component, immediately)
};
