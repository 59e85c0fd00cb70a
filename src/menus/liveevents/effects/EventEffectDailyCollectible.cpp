#include "menus/liveevents/effects/EventEffectDailyCollectible.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "menus/news/NewsfeedDailyCollectible.h"
#include "menus/news/NewsfeedSystem.h"
#include "progress/collectables/DailyCollectibleFallbackReward.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/dialogs/EventCountdown.h"
#include "progress/liveevents/effects/EventMoments.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectDailyCollectible);

namespace {

// The newsfeed article has a row for each day of the event. If there are more days than this, or if the event has no
// end, the article lists each reward only once: too many rows would freeze the game.
constexpr int mostDaysInArticle = 1000;

// Keeps the event's bundle loaded. If the event closes during a run, that run still uses the event's items and reward
// page.
struct HeldAssetData : DailyCollectibleAssetData {
    EventBundleHold bundle;
};

// A completed day, read from the save after its live event was removed. The player still gets the day's reward.
struct SavedDay : IDailyCollectibleDataAdapter {
    explicit SavedDay(DailyCollectibleProgression saved)
        : progression(std::make_shared<DailyCollectibleProgression>(std::move(saved))) {}

    bool FillData(DailyCollectibleData& data) override {
        const auto reward = progression->NotedReward();
        data.eventParams.dailyRewards.assign(progression->CurrentDayIndex() + 1, reward);
        data.eventParams.offlineCheatReward = reward;
        data.progression = progression;
        return bool(reward);
    }

    const std::shared_ptr<DailyCollectibleProgression> progression;
};

DailyCollectibleSystem& System() { return *ProcessManager::GetSystem<DailyCollectibleSystem>(); }

const EventEffectDailyCollectible* DailyEffectOf(const Event& event) {
    for (const auto& effect : event.GetAllEffects())
        if (const auto* daily = dynamic_cast<const EventEffectDailyCollectible*>(effect.get())) return daily;
    return nullptr;
}

}

void EventEffectDailyCollectible::OnEffectUpdated(EffectUpdateType type) {
    if (type == EffectUpdateType::AboutToBeDestroyed) return Release();
    if (type != EffectUpdateType::NewDataReceived) RestoreProgression();
    TakeData();
}

void EventEffectDailyCollectible::RestoreProgression() {
    m_progression = std::make_shared<DailyCollectibleProgression>(EventID(), EventUniqueId());
    if (auto saved = JSONRecord::Read<DailyCollectibleProgression>(ProgressData())) *m_progression = std::move(*saved);
    m_progression->InitialiseProgressionUpdateCallback(
        Bind<&EventEffectDailyCollectible::OnHandleProgressUpdate>(this));
}

// Reads the items and days from the event's data. The server may have changed them since the progress was saved.
void EventEffectDailyCollectible::TakeData() {
    m_isInitialised = CheckReady();
    if (!m_isInitialised) return Release();
    m_progression->HandleCollectibleUpdate(int(Assets()->trackCollectibleObjects.size()));
    m_progression->HandleRewardScheduleUpdate(int(EffectNetworkData().dailyRewards.size()),
                                              EffectNetworkData().cheatingThresholdDays);
    if (m_isHandedOver) System().HandleDailyCollectibleDataUpdate(*this);
}

const EventData::EffectDailyCollectibleData* EventEffectDailyCollectible::Assets() const {
    return FindBlock(AssetBundleData(), &EventData::effectDailyCollectible);
}

bool EventEffectDailyCollectible::CheckReady() const {
    const auto refuse = [](std::string_view why) {
        QVOutput::LogError("FATAL EventEffectDailyCollectible setup error: {}", why);
        return false;
    };
    if (!Assets()) return refuse("NULL TrackCollectibles - CDN Asset Bundle setup error.");
    if (Assets()->trackCollectibleObjects.empty())
        return refuse("0 Track Collectibles set up - Check CDN Asset Bundle setup.");
    if (EffectNetworkData().dailyRewards.empty())
        return refuse("0 DailyRewards - Check DailyCollectibleEventEffect server setup.");
    return true;
}

void EventEffectDailyCollectible::OnHandleProgressUpdate() {
    m_progressionJson.clear();
    if (const auto reward = IsPlayed() && m_progression->IsRewardDue() ? System().GetReward() : nullptr)
        m_progression->NoteReward(*reward);
    PropertyStore::SaveDelayed();
}

std::string EventEffectDailyCollectible::SerialiseEffectProgress() {
    if (m_progressionJson.empty()) JSONRecord::WriteInto(m_progressionJson, *m_progression);
    return m_progressionJson;
}

bool EventEffectDailyCollectible::FillData(DailyCollectibleData& data) {
    if (!m_isInitialised) return false;
    const auto& assets = *Assets();
    data.assetData = std::make_shared<HeldAssetData>(HeldAssetData{
        {assets.motionParameters, assets.trackCollectibleObjects, assets.rewardFlowPrefab}, BundleHold()});

    const Message& message = EffectNetworkData();
    DailyCollectibleEventParams& rewards = data.eventParams;
    for (const auto* entry : PresentIn(message.dailyRewards))
        rewards.dailyRewards.push_back(ConvertFromEffectReward(*entry));
    rewards.offlineCheatReward = std::make_shared<DailyCollectibleReward>();
    rewards.offlineCheatReward->InitialiseShopReward(message.cheaterRewardShopID.value_or(""),
                                                     message.cheaterRewardQuantity);
    data.progression = m_progression;
    return true;
}

std::shared_ptr<DailyCollectibleReward>
EventEffectDailyCollectible::ConvertFromEffectReward(const GameServerAPI::DailyCollectibleReward& entry) const {
    const std::string id = entry.rewardShopID.value_or("");
    const std::string fallbackId = EffectNetworkData().fallbackRewardShopID.value_or("");
    const int fallbackQuantity = EffectNetworkData().fallbackRewardQuantity;
    const bool hasFallback = fallbackQuantity >= 1 && !IsBlank(fallbackId);
    if (hasFallback && !entry.characterCardReward) {
        auto reward = std::make_shared<DailyCollectibleFallbackReward>();
        reward->InitialiseShopReward(id, entry.rewardQuantity, fallbackId, fallbackQuantity);
        return reward;
    }
    auto reward = std::make_shared<DailyCollectibleReward>();
    if (hasFallback) reward->InitialiseCharacterCardReward(entry.cardCharacter.value_or(""), entry.rewardQuantity);
    else reward->InitialiseShopReward(id, entry.rewardQuantity);
    return reward;
}

// Returns true if this event must wait for another event of the same kind. If several are about to start, the first in
// EventManager::GetEvents() starts.
bool EventEffectDailyCollectible::IsAnotherInProgress() const {
    bool isEarlier = true;
    for (const auto& event : EventManager::GetEvents()) {
        const EventStatus status = event->Status();
        if (ParentEvent() == *event) isEarlier = false;
        else if (status == EventStatus::Ongoing || (isEarlier && status == EventStatus::AboutToStart))
            if (const auto* other = DailyEffectOf(*event); other && other->IsInitialised()) return true;
    }
    return false;
}

bool EventEffectDailyCollectible::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    if (current == EventStatus::Ended) return !IsPlayed() && !m_progression->IsRewardDue();
    m_waitUntilEffectCleanup = current == EventStatus::AboutToStart && IsAnotherInProgress();
    return !m_waitUntilEffectCleanup;
}

void EventEffectDailyCollectible::Update() {
    HandOverIfDue();
    PayIfDue();
    if (!m_waitUntilEffectCleanup || IsAnotherInProgress()) return;
    m_waitUntilEffectCleanup = false;
    NotifyEffectUpdate();
}

void EventEffectDailyCollectible::OnParentEventAction(Event& event, EventActions action) {
    if (action != EventActions::Destroyed && event.Status() == EventStatus::Ongoing) HandOverIfDue();
    else Release();
}

// Hands this event to the DailyCollectibleSystem if the event is Ongoing. While the system still has another event,
// does nothing: the next Update() tries again.
void EventEffectDailyCollectible::HandOverIfDue() {
    if (m_isHandedOver || !ParentEvent()->Initialised() || ParentEvent()->Status() != EventStatus::Ongoing) return;
    for (const auto& event : EventManager::GetEvents())
        if (const auto* other = DailyEffectOf(*event); other && other->m_isHandedOver) return;

    const bool isOfToday = m_progression->CurrentDayStartTimeLocal().Date() == m_progression->GetLocalTime().Date();
    m_isHandedOver = true;
    // Pass true if the data may be from an earlier day: the system then starts the event's next day.
    System().HandleDailyCollectibleDataAcquire(this, /*loadedFromSave=*/!ProgressData().empty() || !isOfToday);
}

// On the main menu, gives the player the reward for a completed day, unless the player has already received the reward
// at the end of the run.
void EventEffectDailyCollectible::PayIfDue() {
    if (m_progression->IsRewardDue() && EventMoments::MainMenuIsFree()) System().PayAtHome(*this);
}

// True while the DailyCollectibleSystem uses the items of this event. If the event ends during a run, this stays true
// until the end of the run.
bool EventEffectDailyCollectible::IsPlayed() const {
    const DailyCollectibleData* played = System().Items();
    return played && played->progression == m_progression;
}

// Takes this event away from the DailyCollectibleSystem, unless the system is already destroyed at the end of the
// program.
void EventEffectDailyCollectible::Release() {
    if (!std::exchange(m_isHandedOver, false)) return;
    if (const auto system = ProcessManager::GetSystemSafe<DailyCollectibleSystem>()) system->HandleDataDestroy();
}

bool EventEffectDailyCollectible::PayFromSave(std::string& progress) const {
    auto saved = JSONRecord::Read<DailyCollectibleProgression>(progress);
    if (!saved || !saved->IsRewardDue() || !saved->NotedReward()) return false;
    SavedDay day(*std::move(saved));
    System().PayAtHome(day);
    progress = JSONRecord::Write(*day.progression);
    return true;
}

Ref<Object> EventEffectDailyCollectible::GenerateArticlePrefab() {
    const auto source = ProcessManager::GetSystem<NewsfeedSystem>()->DailyCollectibleArticle();
    const auto rewards = System().GetAllRewards();
    if (!TimeValidation::TrustedTime() || !source || !m_isHandedOver || rewards.empty()) return {};

    const Event& event = *ParentEvent();
    const double length = (event.EndUtc() - event.StartUtc()).TotalDays();
    const bool showsOneRound = length > mostDaysInArticle;
    const int days = showsOneRound ? int(rewards.size()) : int(length);
    const int today = System().RewardedScheduleDays() - (System().CurrentDayComplete() ? 1 : 0);
    std::vector<DailyCollectibleSystem::Reward> schedule;
    for (int day = 0; day < days; ++day) schedule.push_back(rewards[day % rewards.size()]);
    std::vector<Ref<Sprite>> items;
    for (const DailyCollectibleItemData& item : Assets()->trackCollectibleObjects)
        items.push_back(item.topBarHUDCollected);

    NewsfeedDailyCollectible& article = CopyOf(*source);
    article.SetDailyRewards(schedule, showsOneRound ? today % days : today);
    article.SetCollectibleSprites(items);
    article.SetTitleText(StringTable::GetString(EffectNetworkData().newsfeedTitleLocID.value_or("")));
    article.SetHintText(StringTable::GetString(EffectNetworkData().newsfeedHintLocID.value_or("")));
    article.SetTimeRemaining(EventCountdown(TimeDisplay::DisplayType::TimeLeft, event.EndUtc()).formattedTime);
    return article.GetObject();
}

bool EventEffectDailyCollectible::ArticleHasBeenRead() const { return m_progression->NewsfeedArticleRead(); }

void EventEffectDailyCollectible::SetArticleRead() {
    if (ArticleHasBeenRead()) return;
    m_progression->SetArticleRead();
    NotifyEffectUpdate();
}

}
