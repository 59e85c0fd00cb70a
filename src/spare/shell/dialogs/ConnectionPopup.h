#pragma once
#include "core/Engine.h"

// Tells the player that there is no connection, if so, whenever its object becomes active.
class ConnectionPopup : public Component {
public:
    static void Trigger_ConnectionPopup();

protected:
    void OnEnable() override { Trigger_ConnectionPopup(); }

    DESCRIBE(ConnectionPopup, Component)
};
