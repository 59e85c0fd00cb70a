#include "services/adverts/RewardedVideoStatus.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/Utilities.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/tuning/GameData.h"

namespace {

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
    status.IsBelowLimit(); // also sets the count to 0 after midnight
    if (status.m_videosWatched < std::numeric_limits<int>::max()) ++status.m_videosWatched;
}

bool RewardedVideoStatus::IsBelowLimit() {
    if (m_maxVideosPerSession < 0) return true;
    if (m_videosWatched != m_videosLogged) QVOutput::Log("QZ--{}", m_videosWatched);
    m_videosLogged = m_videosWatched;
    if (m_reset.IsDue()) m_videosWatched = 0;
    return m_videosWatched < m_maxVideosPerSession;
}

void RewardedVideoStatus::Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated) {
    if (typeUpdated != GameDataTypes::Server) return;
    m_maxVideosPerSession = gameData.RewardedVideos().maxRewardedVideosPerDay;
    if (m_maxVideosPerSession < 0) m_videosWatched = 0;
}

void RewardedVideoStatus::Event_OnGameDataLoaded(const ActiveProperties& save) {
    m_reset = DailyReset(save.GetDateTime(PropertyStoreSessionResetTime));
    m_videosWatched = std::max(save.GetInt(PropertyStoreVideoWatchCount), 0);
}

void RewardedVideoStatus::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(PropertyStoreSessionResetTime, Utilities::DateTimeToString(m_reset.Time()));
    PropertyStore::Store(PropertyStoreVideoWatchCount, m_videosWatched);
}
