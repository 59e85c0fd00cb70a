#pragma once
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Reports the player's progress in live events to analytics. Owned by the EventManager.
class EventAnalytics : public Tracked {
public:
    EventAnalytics();

private:
    void Event_EventAction(const Event& event, EventActions action);
    void Event_EventEffectAction(const EventEffect& effect, EventEffect::EffectActions action);
    void Event_OnGameFinished();
};

}
