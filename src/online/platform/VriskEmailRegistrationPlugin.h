#pragma once
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "core/systems/ISystem.h"

// Signs the player up for the newsletter. The AppFlow owns it.
// Stand-in: it only takes its place among the roots of the load.
class VriskEmailRegistrationPlugin : public PlainSystem {
public:
    VriskEmailRegistrationPlugin() {
        LoadEvent::RegisterInterest(this, &VriskEmailRegistrationPlugin::Event_OnGameDataLoaded);
    }

private:
    void Event_OnGameDataLoaded(const ActiveProperties&) {}
};
