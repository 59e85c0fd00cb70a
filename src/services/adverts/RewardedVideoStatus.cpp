#include "services/adverts/RewardedVideoStatus.h"

#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/tuning/GameData.h"

namespace {

DateTime NextMidnight() { return TimeValidation::GetCurrentTimeUtc().Date().AddDays(1); }

bool IsVideoReady() {
    const Ref<QVAdvertisement> adverts = ProcessManager::GetSystemSafe<QVAdvertisement>();
    return adverts && adverts->IsRewardedVideoAvailable();
}

}

RewardedVideoStatus::RewardedVideoStatus() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&RewardedVideoStatus::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&RewardedVideoStatus::Shutdown>(this));
}

void RewardedVideoStatus::Initialise() {
    LoadEvent::RegisterInterest(this, &RewardedVideoStatus::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &RewardedVideoStatus::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &RewardedVideoStatus::Event_GameDataUpdated);
}

void RewardedVideoStatus::Shutdown() {
    LoadEvent::UnregisterInterest(this);
    EventDispatch::UnregisterAllInterest(this);
}

bool RewardedVideoStatus::RewardedVideoWatchAllowed(bool checkAdvertisement) {
    if (checkAdvertisement && !IsVideoReady()) return false;
    const Ref<RewardedVideoStatus> status = ProcessManager::GetSystemSafe<RewardedVideoStatus>();
    return !status || status->IsBelowLimit();
}

void RewardedVideoStatus::NotifyVideoWatched() {
    RewardedVideoStatus& status = *ProcessManager::GetSystem<RewardedVideoStatus>();
    if (status.m_maxVideosPerSession < 1) return;
    if (status.CheckSessionEnd()) status.ResetSession();
    if (status.m_videosWatched < std::numeric_limits<int>::max()) ++status.m_videosWatched;
    QVOutput::Log("QZ--{}", status.m_videosWatched);
}

bool RewardedVideoStatus::IsBelowLimit() const {
    if (m_maxVideosPerSession <= 0) return m_maxVideosPerSession < 0;
    return m_videosWatched < m_maxVideosPerSession || CheckSessionEnd();
}

// A clock that is set back by a day does not end it.
bool RewardedVideoStatus::CheckSessionEnd() const {
    const DateTime now = TimeValidation::GetCurrentTimeUtc();
    return now > TimeValidation::Believable(m_sessionResetTime, now.AddDays(2), DateTime());
}

void RewardedVideoStatus::ResetSession() {
    m_sessionResetTime = NextMidnight();
    m_videosWatched = 0;
}

void RewardedVideoStatus::Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated) {
    if (typeUpdated != GameDataTypes::Server) return;
    m_maxVideosPerSession = gameData.RewardedVideos().maxRewardedVideosPerDay;
    if (m_maxVideosPerSession < 0) m_videosWatched = 0;
}

void RewardedVideoStatus::Event_OnGameDataLoaded(const ActiveProperties& save) {
    m_sessionResetTime = save.TryGetDateTime(PropertyStoreSessionResetTime).value_or(NextMidnight());
    m_videosWatched = std::max(save.GetInt(PropertyStoreVideoWatchCount), 0);
}

void RewardedVideoStatus::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(PropertyStoreSessionResetTime, Utilities::DateTimeToString(m_sessionResetTime));
    PropertyStore::Store(PropertyStoreVideoWatchCount, m_videosWatched);
}
