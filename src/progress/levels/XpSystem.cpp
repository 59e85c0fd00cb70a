#include "progress/levels/XpSystem.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/levels/LevelUpData.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/store/StorePurchases.h"
#include "progress/zones/ZoneState.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(XpSystem);

namespace {

const LogCategory<XpSystem> logCategory;

Setting<int> startLevel("start-level", 1, "raises the player to this level at the start");
constexpr std::string_view xpProperty = "xpAmount";

// Returns Invalid if the level doesn't unlock a zone.
TrackZone GetZoneOfLevel(int level) {
    const ProgressionData* entry = ProgressionManager::GetAvailableProgressionDataFromLevel(level);
    if (!entry) return TrackZone::Invalid;
    return ZoneState::Of(entry->UnlockedZone()).trackAvailable ? entry->UnlockedZone() : TrackZone::Invalid;
}

}

void XpSystem::OnCreate() {
    MonoSingleton::OnCreate();
    LoadEvent::RegisterRoot(this, &XpSystem::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &XpSystem::Event_OnGameDataSaveRequest);
}

float XpSystem::GetProgressForLevel(int currentXP, int currentLevel) {
    const XpLevelMetaData* level = GetLevelMetaData(currentLevel);
    if (!level || currentLevel >= GetMaxLevel()) return 1;
    return float(currentXP - GetAbsoluteThresholdForLevel(currentLevel)) / float(level->xpToNextLevel);
}

std::string XpSystem::GetProgressStringForLevelAndXP(int currentLevel, int currentXP) {
    const XpLevelMetaData* level = GetLevelMetaData(currentLevel);
    if (!level || currentLevel >= GetMaxLevel()) return StringTable::GetString("MULTIPLIER_MAX"_text);
    return fmt::format("{}/{}", LanguageUtils::FormatNumber(currentXP - GetAbsoluteThresholdForLevel(currentLevel)),
                       LanguageUtils::FormatNumber(level->xpToNextLevel));
}

void XpSystem::AwardXp(int xpToAward, std::string_view reason, bool saveData, bool skipLevelUpSequence) {
    if (IsNull()) return;
    XpSystem& system = *Instance();
    const int oldLevel = GetCurrentLevel();
    system.ConditionalLog("{} for {}", xpToAward, reason);
    system.m_xpAmount = int(std::clamp<std::int64_t>(std::int64_t(system.m_xpAmount) + xpToAward, 0, INT32_MAX));
    const int newLevel = GetCurrentLevel();

    if (newLevel != oldLevel) EventDispatch::GenerateEvent("OnXpLevelIncreased", newLevel);
    if (newLevel > oldLevel && !skipLevelUpSequence) {
        const std::vector<LevelUpData> levelUps = GetLevelUps(oldLevel, newLevel);
        system.m_onLevelUp(levelUps);
        for (const LevelUpData& levelUp : levelUps) Give(levelUp);
    }
    AppsFlyerAnalyticsCollector::AfLevelAchievedEvent(std::to_string(newLevel), int(GetProgress() * 100));
    GameAnalyticsCollector::ResourceGivenEvent(ResourceName::XP, "Currency", reason, "", XpAmount(), xpToAward);
    if (saveData) PropertyStore::SaveDelayed();
}

// Returns the rewards for the new levels: the sum of all rings, the sum of all star rings, and the zone that the last
// level unlocks. If the last level unlocks a zone, it gives no rings.
std::vector<XpSystem::LevelUpData> XpSystem::GetLevelUps(int oldLevel, int newLevel) {
    const TrackZone zone = GetZoneOfLevel(newLevel);
    const int lastPaidLevel = zone == TrackZone::Invalid ? newLevel : newLevel - 1;
    LevelUpData rings{.level = lastPaidLevel}, starRings{.level = lastPaidLevel, .isKorvex = true};
    for (int level = oldLevel + 1; level <= lastPaidLevel; ++level) {
        const XpLevelMetaData& prize = *GetLevelMetaData(level);
        (prize.rewardType == RewardType::Rings ? rings : starRings).rewardAmount += prize.rewardAmount;
    }

    std::vector<LevelUpData> levelUps;
    for (const LevelUpData& prize : {rings, starRings})
        if (prize.rewardAmount > 0) levelUps.push_back(prize);
    if (zone != TrackZone::Invalid) levelUps.push_back({.level = newLevel, .zone = zone});
    return levelUps;
}

// Adds the prize to the wallet at once, so that it is saved together with the experience. The top bar shows it later.
void XpSystem::Give(const LevelUpData& levelUp) {
    if (levelUp.zone != TrackZone::Invalid) return EventDispatch::GenerateEvent("OnSetRevealZone", levelUp.zone);
    StorePurchases::RequestReward(levelUp.isKorvex ? "xp_level_up_reward_korvex" : "xp_level_up_reward_rings",
                                  levelUp.rewardAmount, RewardReason::XpLevelUp, StorePurchases::ShowDialog::No,
                                  StoreReason::LevelUpXP);
}

void XpSystem::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_xpAmount = std::max(properties.GetInt(xpProperty), GetAbsoluteThresholdForLevel(startLevel()));
}

void XpSystem::Event_OnGameDataSaveRequest() { PropertyStore::Store(xpProperty, m_xpAmount); }
