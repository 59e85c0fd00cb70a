#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Opens a visiting zone for the time of its event, and takes the player there. Zones never change around a run: the
// opening waits for the main menu, and so does the event's end.
class EventEffectTakeoverZone : public NetworkEventEffect<GameServerAPI::EventEffectTakeoverZone> {
public:
    TrackZone Zone() const; // Invalid for one that the game does not know

    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;

private:
    void OnEffectUpdated(EffectUpdateType type) override;
    Routine OpenZone(bool reveal);
    void CloseZone();

    Ref<Running> m_opening;
    TrackZone m_openZone = TrackZone::Invalid;
};

}

using ZoltVrisk::Server::EventEffectTakeoverZone;
