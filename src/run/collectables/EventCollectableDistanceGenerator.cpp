#include "run/collectables/EventCollectableDistanceGenerator.h"
#include "common/events/EventDispatch.h"
#include "core/systems/SystemRef.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/collectables/DailyCollectibleTrackSpawner.h"
#include "run/collectables/EventEffectTrackCollection.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/pacing/Difficulty.h"

REGISTER_TYPE(EventCollectableDistanceGenerator);

namespace {

// True if the track for the next run already exists, but must be generated again to add or remove the items of this
// event.
bool ConcernsWaitingTrack(const Event& event) {
    const bool hasEnded = event.Status() == EventStatus::Ended;
    if (!hasEnded && event.Status() != EventStatus::Ongoing) return false;
    if (!TrackGenerator::Instance()->IsAvailable() || !ZoltVrisk::Server::EventMoments::NoRunIsNear()) return false;
    const EventManager::Query query{.eventUniqueId = event.UniqueId(), .includeInactive = hasEnded};
    return EventManager::GetEffectOfType<EventEffectTrackCollection>(query) ||
           EventManager::GetEffectOfType<EventEffectTrackCards>(query);
}

}

void EventCollectableDistanceGenerator::OnStart() {
    using Self = EventCollectableDistanceGenerator;
    s_instance = this;
    Initialise();
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
    EventDispatch::RegisterInterest("OnSpringStart", this, &Self::Event_OnSpringStart);
    EventDispatch::RegisterInterest("EventAction", this, &Self::Event_EventAction);
}

void EventCollectableDistanceGenerator::Event_ResetTrackState() {
    ResetNextCollectableSpawnDistance();
    Initialise();
}

void EventCollectableDistanceGenerator::Event_EventAction(const Event& event, Event::EventActions action) {
    if (action == Event::EventActions::Destroyed) return Initialise();
    if (event.Status() == EventStatus::Ongoing) Initialise();
    if (ConcernsWaitingTrack(event)) EventDispatch::GenerateEvent("ResetTrackState");
}

// Chooses whether tokens or character cards appear, depending on the active live events. If both are possible, chooses
// cards.
void EventCollectableDistanceGenerator::Initialise() {
    m_trackCollectionEffect = EventManager::GetEffectOfType<EventEffectTrackCollection>();
    const auto* cards = EventManager::GetEffectOfType<EventEffectTrackCards>();
    m_spawningEnabled = cards || m_trackCollectionEffect;
    if (!m_spawningEnabled) return;
    m_currentCollectibleType = cards ? EventCollectibleType::TrackCards : EventCollectibleType::TrackTokens;
    m_currentDistanceParameters =
        cards ? cards->GetCurrentDistanceParameters() : m_trackCollectionEffect->GetCurrentDistanceParameters();
}

Ref<EventEffectTrackCollection> EventCollectableDistanceGenerator::CurrentTrackCollectionEffect() {
    return s_instance ? s_instance->m_trackCollectionEffect : nullptr;
}

bool EventCollectableDistanceGenerator::CalculateNextCollectableDistance(float trackDistance, bool forceSpawn) {
    if (!s_instance || !s_instance->m_spawningEnabled || TutorialProgress::IsTrackTutorialEnabled()) return false;
    if (forceSpawn) return true;
    return trackDistance >= s_instance->m_nextAllowedSpawnDistance &&
           !TooCloseToDailyCollectible(trackDistance,
                                       s_instance->m_currentDistanceParameters.minDistanceFromOtherCollectibles);
}

bool EventCollectableDistanceGenerator::TooCloseToDailyCollectible(float distance, float minimum) {
    const SystemRef<DailyCollectibleTrackSpawner> daily;
    return daily && (std::abs(distance - daily->GetNextApproximateSpawnDistance().value_or(0)) < minimum ||
                     std::abs(distance - daily->LastSpawnDistance()) < minimum);
}

void EventCollectableDistanceGenerator::OnCollectibleSpawned(float trackDistance) {
    s_instance->m_nextAllowedSpawnDistance = s_instance->GetNextAllowedSpawnPosition(trackDistance);
}

float EventCollectableDistanceGenerator::GetNextAllowedSpawnPosition(float lastDistance) const {
    const DistanceParameters& rules = m_currentDistanceParameters;
    if (!rules.enableDifficultyBasedSpawnDistance || rules.minSpawnDistances.empty())
        return lastDistance + Random::Range(rules.minSpawnDistance, rules.maxSpawnDistance);

    const int level =
        Clamp(FloorToInt(Difficulty::GetCurrentDifficultyLevel()), 1, int(rules.minSpawnDistances.size()));
    const float least = rules.minSpawnDistances[level - 1];
    return lastDistance + Random::Range(least, least + rules.maxSpreadFromSpawnDistance);
}
