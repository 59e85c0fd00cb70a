#pragma once
#include "core/systems/HasInstance.h"
#include "progress/collectables/CollectableSpacing.h"
#include "progress/liveevents/Event.h"
#include "run/track/objects/SpringType.h"

namespace ZoltVrisk::Server {
class EventEffectTrackCollection;
}
using ZoltVrisk::Server::EventEffectTrackCollection;

// Decides where tokens or character cards appear on the track during a live event. Lives in the game scene.
class EventCollectableDistanceGenerator : public Component, public HasInstance<EventCollectableDistanceGenerator> {
public:
    ENUMERATION(EventCollectibleType, TrackCards, TrackTokens)
    using DistanceParameters = CollectableSpacing;

    // Returns true if a token or card may be placed at this distance. If `forceSpawn` is true, ignores the minimum
    // distance from other items.
    static bool CalculateNextCollectableDistance(float trackDistance, bool forceSpawn);
    static void OnCollectibleSpawned(float trackDistance);
    static EventCollectibleType CurrentCollectibleType() { return s_instance->m_currentCollectibleType; }
    static Ref<EventEffectTrackCollection> CurrentTrackCollectionEffect();

protected:
    void OnStart() override;

private:
    void Event_ResetTrackState();
    void Event_OnSpringStart(SpringType) { ResetNextCollectableSpawnDistance(); }
    // Generates the track again if an event begins or ends while the player is in the menu.
    void Event_EventAction(const Event& event, Event::EventActions action);

    void Initialise();
    void ResetNextCollectableSpawnDistance() { m_nextAllowedSpawnDistance = 0; }
    float GetNextAllowedSpawnPosition(float lastDistance) const;
    static bool TooCloseToDailyCollectible(float distance, float minimum);

    bool m_spawningEnabled = false;
    EventCollectibleType m_currentCollectibleType = EventCollectibleType::TrackCards;
    DistanceParameters m_currentDistanceParameters;
    Ref<EventEffectTrackCollection> m_trackCollectionEffect;
    float m_nextAllowedSpawnDistance = 0;

    DESCRIBE(EventCollectableDistanceGenerator, Component)
};
