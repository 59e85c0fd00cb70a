#pragma once
#include "common/messages/TrackZone.h"
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Opens a special zone while its event is going on. Zones must not change during a run, so the opening and the end wait
// for the main menu.
class EventEffectTakeoverZone : public NetworkEventEffect<GameServerAPI::EventEffectTakeoverZone> {
public:
    TrackZone Zone() const; // Invalid if the game doesn't know the zone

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
