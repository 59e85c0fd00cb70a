#include "run/collectables/EventEffectTrackCollection.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventData.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "progress/store/StoreContent.h"
#include "run/collectables/EventCollectable.h"
#include "run/powerups/PowerupGenerator.h"
#include "services/platform/notifications/LocalNotificationManager.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectTrackCollection);

namespace {

std::vector<EventEffectCompletedEventRewards*> PrizesOf(const EventEffect& effect) {
    return EventManager::GetEffectsOfType<EventEffectCompletedEventRewards>(
        {.eventUniqueId = effect.EventUniqueId(), .includeInactive = true, .includeCompleted = true});
}

}

void EventEffectTrackCollection::OnEffectUpdated(EffectUpdateType type) {
    if (type == EffectUpdateType::NewDataReceived) return TakeNewData();
    if (type != EffectUpdateType::AboutToBeDestroyed) return SetUp();
    EventDispatch::UnregisterAllInterest(this);
    DestroyTrackSpawnPools();
}

void EventEffectTrackCollection::SetUp() {
    using Self = EventEffectTrackCollection;
    EventDispatch::RegisterInterest("EventCollectibleCollected", this, &Self::Event_EventCollectibleCollected);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &Self::Event_OnSpringEnd);
    EventDispatch::RegisterInterest("OnGameFinished", this, &Self::Event_OnGameFinished);
    EventDispatch::RegisterInterest("OnPlayerRewarded", this, &Self::Event_OnPlayerRewarded);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("RefreshCarousel", this, &Self::Event_RefreshCarousel);

    m_progress.Read(ProgressData());
    TrackProgressData& progress = m_progress.Change();
    // Limit the numbers from the save file, so that they can't overflow when more are counted.
    for (int* count : {&progress.m_numCollected, &progress.m_nrRaces}) *count = std::clamp(*count, 0, INT32_MAX / 2);
}

void EventEffectTrackCollection::TakeNewData() {
    if (Progress() >= Total()) return Complete();
    if (!m_eventHasInitialised) return;
    // Creating new pools removes all tokens from the track, so do it only if necessary.
    if (m_tokens.empty() || AssetBundleData() != m_tokensMadeFrom) CreateTrackSpawnPools();
    HandleEventLocalNotifications();
}

void EventEffectTrackCollection::OnParentEventAction(Event&, EventActions action) {
    if (action == EventActions::ChangedStatus) HandleEventLocalNotifications();
    if (action != EventActions::Initialised) return;
    // The player may already have enough tokens, because the server can lower the goal. 0 tokens are never enough.
    const bool isReached = !IsCompleted() && Progress() > 0 && Progress() >= Total();
    if (isReached || CheckAllRewardsOwned()) return Complete();
    if (std::exchange(m_eventHasInitialised, true)) return;
    CreateTrackSpawnPools();
    HandleEventLocalNotifications();
}

bool EventEffectTrackCollection::IsActive(EventStatus status) const {
    return status == EventStatus::Ongoing && !IsCompleted() && !m_tokens.empty();
}

void EventEffectTrackCollection::Complete() {
    NotifyEffectCompleted();
    DestroyTrackSpawnPools();
    HandleEventLocalNotifications();
}

void EventEffectTrackCollection::CreateTrackSpawnPools() {
    if (IsCompleted()) return;
    const auto* assets = FindBlock(AssetBundleData(), &EventData::effectTrackCollection);
    if (!assets)
        return QVOutput::LogError("The track collection effect {} of parent {} does not have asset bundle data set up. "
                                  "Unable to initialise.",
                                  InstanceId(), EventUniqueId());
    DestroyTrackSpawnPools();
    m_tokensMadeFrom = AssetBundleData();
    try {
        for (const Ref<Object> source : assets->objectsToSpawn) {
            if (!source) continue;
            Object& copy = CopyOf(source->Get<EventCollectable>()).GetObject();
            m_tokens.push_back(copy);
            copy.SetActive(false);
            copy.SetName(fmt::format("{}_{}", copy.Name(), copy.InstanceId()));
            Scene::FindFirst<PowerupGenerator>()->CreateSpawnPool(copy);
        }
    } catch (const std::exception& error) {
        QVOutput::LogError("The track collection effect {} with parent {} failed to set up the track collectibles. "
                           "Will not initialise. Exception message: {}.",
                           InstanceId(), EventUniqueId(), error.what());
        DestroyTrackSpawnPools();
    }
}

void EventEffectTrackCollection::DestroyTrackSpawnPools() {
    for (const Ref<Object> copy : std::exchange(m_tokens, {})) {
        if (!copy) continue;
        if (const auto generator = Scene::FindFirst<PowerupGenerator>()) generator->DestroySpawnPool(copy);
        copy->Destroy();
    }
}

Ref<Object> EventEffectTrackCollection::GetRandomCollectibleToSpawn() const {
    return m_tokens.empty() ? nullptr : m_tokens[Random::Range(0, int(m_tokens.size()))];
}

CollectableSpacing EventEffectTrackCollection::GetCurrentDistanceParameters() const {
    const Message& message = EffectNetworkData();
    return {.enableDifficultyBasedSpawnDistance = message.enableDifficultyBasedSpawnDistance,
            .minSpawnDistances = message.minSpawnDistances.value_or(std::vector<float>()),
            .maxSpreadFromSpawnDistance = message.maxSpreadFromSpawnDistance,
            .minDistanceFromOtherCollectibles = message.minDistanceOtherCollectibles,
            .minSpawnDistance = message.minDistance,
            .maxSpawnDistance = message.maxDistance};
}

Ref<Texture> EventEffectTrackCollection::DisplayIcon() const {
    const auto* assets = FindBlock(AssetBundleData(), &EventData::effectTrackCollection);
    return assets ? assets->hudIcon : nullptr;
}

std::string EventEffectTrackCollection::ProgressString() const {
    return fmt::format("{}/{}", m_progress->m_numCollected, EffectNetworkData().numToCollect);
}

// Counts a collected token, whichever event it belongs to.
void EventEffectTrackCollection::Event_EventCollectibleCollected(const EventCollectable&) {
    ++m_collectedInSection;
    ++m_collectedInRace;
    ++m_progress.Change().m_numCollected;
    if (Progress() < Total()) NotifyEffectUpdate();
    else Complete();
}

void EventEffectTrackCollection::Event_OnNewGameStarted() {
    m_activeDuringLastRace = IsActive(ParentEvent()->Status());
    m_collectedInRace = m_collectedInSection = 0;
}

void EventEffectTrackCollection::Event_OnGameFinished() {
    if (m_activeDuringLastRace) ++m_progress.Change().m_nrRaces;
}

bool EventEffectTrackCollection::CheckAllRewardsOwned() const {
    return EffectNetworkData().disableIfRewardsAlreadyOwned &&
           std::ranges::all_of(PrizesOf(*this), &EventEffectCompletedEventRewards::DoesUserOwnRewards);
}

void EventEffectTrackCollection::HandleNewReward(const StoreEntry& entry) {
    const auto isIt = [&](const EventEffectCompletedEventRewards* prize) {
        return StoreContent::FormatIdentifier(prize->MainReward()) == entry.m_identifier;
    };
    if (!IsCompleted() && std::ranges::any_of(PrizesOf(*this), isIt) && CheckAllRewardsOwned()) Complete();
}

void EventEffectTrackCollection::Event_OnPlayerRewarded(const StoreEntry* entry) {
    if (!EffectNetworkData().disableIfRewardsAlreadyOwned) return;
    if (entry) HandleNewReward(*entry);
    else QVOutput::LogError("Received null store entry on player rewarded callback!");
}

void EventEffectTrackCollection::Event_OnStorePurchaseCompleted(const StoreEntry* entry,
                                                                StorePurchases::Result result) {
    if (!EffectNetworkData().disableIfRewardsAlreadyOwned) return;
    // Only a warning, not an error: there is no entry if, for example, the player can't pay for a booster.
    if (!entry) QVOutput::LogWarning("Received null store entry on store purchase completion callback!");
    else if (result != StorePurchases::Result::Fail) HandleNewReward(*entry);
}

// The player may have unlocked the prize with cards.
void EventEffectTrackCollection::Event_RefreshCarousel() {
    if (m_eventHasInitialised && !IsCompleted() && CheckAllRewardsOwned()) Complete();
}

void EventEffectTrackCollection::HandleEventLocalNotifications() const {
    using enum LocalNotificationManager::LocalNotificationType;
    using enum LocalNotificationManager::ExistingNotificationReplacement;
    const auto* banner = EventManager::GetEffectOfType<IEventBannerProvider>({.eventUniqueId = EventUniqueId(),
                                                                              .includeInactive = true,
                                                                              .includeCompleted = true,
                                                                              .errorIfMoreThanOne = false});
    const std::string title = banner ? banner->GetTextTitle() : "";
    if (IsBlank(title)) return;

    LocalNotificationManager& reminders = *ProcessManager::GetSystem<LocalNotificationManager>();
    const Event& event = *ParentEvent();
    const std::string& id = event.UniqueId();
    const bool isWanted = !IsCompleted() && event.EndUtc() < DateTime::Max();
    if (isWanted && event.Status() == EventStatus::Scheduled) {
        reminders.RequestClientDataNotification(CharacterEventStarted, event.StartUtc(), event.EndUtc(),
                                                IfExistingIsLater, id, title);
        return;
    }
    reminders.RemoveNotification(CharacterEventStarted, id);
    if (isWanted && (event.Status() == EventStatus::AboutToStart || event.Status() == EventStatus::Ongoing))
        reminders.RequestClientDataNotification(CharacterEventEndsSoon, event.EndUtc(), event.EndUtc(), Always, id,
                                                title);
    else reminders.RemoveNotification(CharacterEventEndsSoon, id);
}

}
