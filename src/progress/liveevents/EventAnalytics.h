#pragma once
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Reports how the player gets on with live events. The EventManager owns it.
class EventAnalytics : public Tracked {
public:
    EventAnalytics();

private:
    void Event_EventAction(const Event& event, EventActions action);
    void Event_EventEffectAction(const EventEffect& effect, EventEffect::EffectActions action);
    void Event_OnGameFinished();
};

}
