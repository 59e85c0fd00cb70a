#include "progress/levels/XpSystem.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/store/StorePurchases.h"
#include "progress/zones/ZoneState.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(XpSystem);

namespace {

const LogCategory<XpSystem> logCategory;

Setting<int> startLevel("start-level", 1, "the least level at which the player starts");
constexpr std::string_view xpProperty = "xpAmount", paidLevelProperty = "PaidLevel";
}

void XpSystem::OnCreate() {
    MonoSingleton::OnCreate();
    LoadEvent::RegisterRoot(this, &XpSystem::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &XpSystem::Event_OnGameDataSaveRequest);
    // Check for level-ups whenever the main menu opens: an update of the game may have lowered the XP that a level
    // requires.
    EventDispatch::RegisterInterest("MainMenuActive", this, &XpSystem::PayNewLevels);
}

float XpSystem::GetProgressForLevel(int currentXP, int currentLevel) {
    const XpLevelMetaData* level = GetLevelMetaData(currentLevel);
    if (!level || currentLevel >= GetMaxLevel()) return 1;
    return float(currentXP - GetAbsoluteThresholdForLevel(currentLevel)) / float(level->xpToNextLevel);
}

std::string XpSystem::GetProgressStringForLevelAndXP(int currentLevel, int currentXP) {
    const XpLevelMetaData* level = GetLevelMetaData(currentLevel);
    if (!level || currentLevel >= GetMaxLevel()) return StringTable::GetString("MULTIPLIER_MAX"_text);
    return fmt::format("{0}/{1}", currentXP - GetAbsoluteThresholdForLevel(currentLevel), level->xpToNextLevel);
}

TrackZone XpSystem::GetZoneOfLevel(int level) {
    const ProgressionData* entry = ProgressionManager::GetAvailableProgressionDataFromLevel(level);
    if (!entry) return TrackZone::Invalid;
    return ZoneState::Of(entry->UnlockedZone()).trackAvailable ? entry->UnlockedZone() : TrackZone::Invalid;
}

void XpSystem::AwardXp(int xpToAward, std::string_view reason, bool saveData, bool skipLevelUpSequence) {
    if (IsNull()) return;
    XpSystem& system = *Instance();
    const int oldLevel = GetCurrentLevel();
    system.ConditionalLog("{} for {}", xpToAward, reason);
    system.m_xpAmount = int(std::clamp<std::int64_t>(std::int64_t(system.m_xpAmount) + xpToAward, 0, INT32_MAX));
    const int newLevel = GetCurrentLevel();

    if (newLevel != oldLevel) EventDispatch::GenerateEvent("OnXpLevelIncreased", newLevel);
    if (skipLevelUpSequence) system.m_paidLevel = std::max(system.m_paidLevel, newLevel);
    system.PayNewLevels();
    AppsFlyerAnalyticsCollector::AfLevelAchievedEvent(std::to_string(newLevel), int(GetProgress() * 100));
    GameAnalyticsCollector::ResourceGivenEvent(ResourceName::XP, "Currency", reason, "", XpAmount(), xpToAward);
    if (saveData) PropertyStore::SaveDelayed();
}

// Gives the rewards of all levels that the player has reached since the last call.
void XpSystem::PayNewLevels() {
    if (GetCurrentLevel() <= m_paidLevel) return;
    const std::vector<LevelUpData> levelUps = GetLevelUps(m_paidLevel, GetCurrentLevel());
    m_paidLevel = GetCurrentLevel();
    m_onLevelUp(levelUps);
    for (const LevelUpData& levelUp : levelUps) Give(levelUp);
}

// Returns what the player gets for the new levels: first the unlocked zones, then the sum of all rings and the sum of
// all star rings.
std::vector<XpSystem::LevelUpData> XpSystem::GetLevelUps(int oldLevel, int newLevel) {
    std::vector<LevelUpData> levelUps;
    LevelUpData rings, starRings{.isKorvex = true};
    for (int level = oldLevel + 1; level <= newLevel; ++level) {
        if (const TrackZone zone = GetZoneOfLevel(level); zone != TrackZone::Invalid) {
            levelUps.push_back({.level = level, .zone = zone});
            continue;
        }
        const XpLevelMetaData& prize = *GetLevelMetaData(level);
        (prize.rewardType == RewardType::Rings ? rings : starRings).rewardAmount += prize.rewardAmount;
        rings.level = starRings.level = level;
    }
    for (const LevelUpData& prize : {rings, starRings})
        if (prize.rewardAmount > 0) levelUps.push_back(prize);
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
    // Older saves don't contain m_paidLevel: assume that the player has already received the rewards up to the current
    // level.
    m_paidLevel = std::max(properties.GetIntWithDefault(paidLevelProperty, GetCurrentLevel()), startLevel());
}

void XpSystem::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(xpProperty, m_xpAmount);
    PropertyStore::Store(paidLevelProperty, m_paidLevel);
}
