#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Replaces the background of the main menu. The event can't close while the menu still uses that background.
class EventEffectMainMenuBackground : public NetworkEventEffect<GameServerAPI::EventEffectMainMenuBackground> {
public:
    bool CanEventProgressToNextState(EventStatus current, EventStatus) const override {
        return current != EventStatus::Ended || !m_isInUse;
    }

    Ref<Object> MainMenuPrefab() const; // may be null
    void SetBackgroundInUse(bool inUse) { m_isInUse = inUse; }

private:
    bool m_isInUse = false;
};

}

using ZoltVrisk::Server::EventEffectMainMenuBackground;
