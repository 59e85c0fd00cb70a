#pragma once
#include "core/Engine.h"

// Shows a dialog if there is no internet connection. Checks this whenever its object becomes active.
class ConnectionPopup : public Component {
public:
    static void Trigger_ConnectionPopup();

protected:
    void OnEnable() override { Trigger_ConnectionPopup(); }

    DESCRIBE(ConnectionPopup, Component)
};
