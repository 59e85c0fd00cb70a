#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Gives the main menu another background. The event does not close before the menu has let go of it.
class EventEffectMainMenuBackground : public NetworkEventEffect<GameServerAPI::EventEffectMainMenuBackground> {
public:
    bool CanEventProgressToNextState(EventStatus current, EventStatus) const override {
        return current != EventStatus::Ended || !m_isInUse;
    }

    Ref<Object> MainMenuPrefab() const; // may be none
    void SetBackgroundInUse(bool inUse) { m_isInUse = inUse; }

private:
    bool m_isInUse = false;
};

}

using ZoltVrisk::Server::EventEffectMainMenuBackground;
