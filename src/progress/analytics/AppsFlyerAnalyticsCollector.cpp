#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "common/VersionIdentifiers.h"
#include "common/localisation/QVLanguageState.h"
#include "common/saves/PropertyStore.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Device.h"
#include "engine/text/Unicode.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/missions/MissionSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreEntry.h"
#include "progress/store/StoreQuote.h"
#include "progress/wallets/RingStorage.h"
#include "progress/wheel/WheelofFortuneAnalytics.h"
#include "services/analytics/AttributionSdk.h"
#include "services/analytics/Guarded.h"
#include "services/analytics/Sessions.h"
#include "services/consent/AgeGateController.h"
#include "services/platform/identity/UserIdentification.h"

namespace {

using Text = std::string_view;
using AdPosition = AppsFlyerAnalyticsCollector::AdPosition;
using AttributionSdk::SendEvent;
using Values = std::vector<std::pair<std::string, std::string>>;
using enum PlayerStats::StatNames;
using enum PlayerStats::DistanceNames;

// Counts the interstitials and banners that were shown in this session. Rewarded videos aren't counted.
struct AdViews {
    static constexpr std::array<Text, 3> kinds{"interstitial", "incent", "banner"};

    int* CountOf(Text adTypeName) {
        const auto kind = std::ranges::find_if(kinds, [&](Text name) { return adTypeName.contains(name); });
        return kind == kinds.end() ? nullptr : &counts[kind - kinds.begin()];
    }

    AdPosition position = AdPosition::MainMenu;
    std::array<int, kinds.size()> counts{};
};

void SendContentView(Text providerName, Text adTypeName, Text lastKey, Text lastValue) {
    AdViews& views = Shared<AdViews>();
    const int* count = views.CountOf(adTypeName);
    SendEvent("af_content_view", {{"adProvider", providerName},
                                  {"adType", adTypeName},
                                  {"adLocation", ToLower(NameOf(views.position))},
                                  {"sessionViewCount", ToText(count ? *count : 0)},
                                  {lastKey, lastValue}});
}

std::string Stat(PlayerStats::StatNames stat) { return ToText(PlayerStats::GetStat(stat)); }

std::string Difference(PlayerStats::StatNames all, PlayerStats::StatNames part) {
    return ToText(PlayerStats::GetStat(all) - PlayerStats::GetStat(part));
}

int Owned(PowerUpType type) { return PowerUpsInventory::GetPowerUpCount(type, Carousel::FrontCharacterID()); }

bool IsPlayerKnown() { return AgeGateController::UserHasEnteredAValidAge() && UserIdentification::IsPlayerIDReady(); }

std::string EndState(Text runStatus, std::optional<Text> deathReason) {
    if (deathReason) return ToLower(*deathReason);
    return std::string(runStatus == "retry" ? "cancelled" : runStatus);
}

Routine SendLogin(Values values) {
    co_await Until(&IsPlayerKnown);
    values.emplace_back("playerID", UserIdentification::PlayerID());
    values.emplace_back("playerAge", ToText(AgeGateController::UserAge()));
    SendEvent("af_login", values);
}

Routine SendPlayerState(int loadingSeconds) {
    co_await Until([] { return IsPlayerKnown() && PropertyStore::IsSaveGameLoaded(); });
    SendEvent("zq_player_state",
              {{"createdAt", ToText(DateTime::UtcNow())},
               {"deviceOS", Device::system()},
               {"gameVersion", VersionIdentifiers::Version},
               {"playerID", UserIdentification::PlayerID()},
               {"playerAge", ToText(AgeGateController::UserAge())},
               {"goldRingsBalance", ToText(RingStorage::TotalBankedRings())},
               {"vexilsBalance", ToText(RingStorage::TotalStarRings())},
               {"pveRunCount", Stat(NumberOfRuns_Total)},
               {"leaderboardPosition", Stat(LeaderBoard_Rank) + "|" + Stat(LeaderBoard_Size)},
               {"shopPurchasesTotal", Stat(ShopPurchases_Total)},
               {"totalIAPs", Stat(InAppPurchases_Total)},
               {"missionsCompletedTotal", Stat(MissionsCompleted_Total)},
               {"timePlayedTotal", ToText(PlayerStats::GetTimePlayedTotal_Seconds())},
               {"distanceTravelledTotal", ToText(std::floor(double(PlayerStats::GetDistance(DistanceRun_Total))))},
               {"loadingTime", ToText(loadingSeconds)},
               {"springBonus", ToText(Owned(PowerUpType::Booster_SpringBonus))},
               {"enemyCombo", ToText(Owned(PowerUpType::Booster_EnemyComboBonus))},
               {"ringStreak", ToText(Owned(PowerUpType::Booster_RingStreakBonus))},
               {"finalScoreBonus", ToText(Owned(PowerUpType::Booster_ScoreMultiplier))},
               {"goldenGrizmek", ToText(Owned(PowerUpType::Booster_GoldenEnemy))}});
}

Values RunEndValues(Text runStatus, std::optional<Text> deathReason) {
    using enum PlayerStats::LongStatNames;
    Values values{
        {"runStatsDistance", ToText(PlayerStats::GetDistance(DistanceRun_Run))},
        {"runStatsDuration", ToText(PlayerStats::GetCurrentRunTime())},
        {"endState", EndState(runStatus, deathReason)},
        {"characterUsed", CharacterState::Instance()->ActiveCharacterID()},
        {"bestScore", PlayerStats::GetLongStat(Score) >= PlayerStats::GetLongStat(Score_Run_Best) ? "1" : "0"},
        {"enemyKillCount", Stat(Enemies_Run)},
        {"goldRingsCollected", Stat(RingsCollected_Run)},
        {"goldRingsBanked", Stat(RingsBanked_Run)},
        {"vexilsCollected", Stat(StarRingsEarned_Run)},
        {"shieldPickup", Stat(PowerShieldPicked_Run)},
        {"magnetPickup", Stat(PowerMagnetsPicked_Run)},
        {"highestMultiplier", Stat(MaxMultiplier_Run)},
        {"revivesFree", Stat(RevivesFreeUsed_Run)},
        {"revivesPaidCount", Difference(RevivesUsed_Run, RevivesFreeUsed_Run)},
        {"reivesVexilsSpent", Stat(RevivesPaidCurrencyTotal_Run)},
        {"scoreBonus", ToText(PlayerStats::GetLongStat(Score_BoosterEndRunBonus_Total))},
        {"ringDoublerActive", Owned(PowerUpType::DoubleRing) > 0 ? "true" : "false"},
        {"bossesEncountered", Stat(BossBattles_Run)},
        {"bossesSuccesses", Stat(DefeatBoss_Run)},
        {"bossesFailures", Difference(BossBattles_Run, DefeatBoss_Run)},
        {"bossScore", Stat(BossScore_Run)}};
    std::erase_if(values, [](const auto& value) { return value.first.ends_with("Pickup") && value.second == "0"; });
    return values;
}

}

void AppsFlyerAnalyticsCollector::AfLoginEvent() {
    Shared<AdViews>().counts = {};
    QVCoroutine::Start(SendLogin({{"sessionID", Sessions::SessionID()},
                                  {"deviceOS", Device::system()},
                                  {"countryID", QVLanguageState::GetISOLocaleStringLowerCase()},
                                  {"gameVersion", std::string(VersionIdentifiers::Version)}}));
}

void AppsFlyerAnalyticsCollector::ZqPlayerStateEvent(int loadingSeconds) {
    QVCoroutine::Start(SendPlayerState(loadingSeconds));
}

void AppsFlyerAnalyticsCollector::ZqSessionEndEvent(int totalSeconds) {
    SendEvent("zq_session_end", {{"sessionID", Sessions::SessionID()},
                                 {"sessionDuration", ToText(totalSeconds)},
                                 {"goldRingsBalance", ToText(RingStorage::TotalBankedRings())},
                                 {"vexilsBalance", ToText(RingStorage::TotalStarRings())},
                                 {"pveRunCount", Stat(NumberOfRuns_Total)}});
}

void AppsFlyerAnalyticsCollector::AfTutorialCompletionEvent(Text step, Text order) {
    SendEvent("af_tutorial_completion", {{"af_content_id", fmt::format("{0}. {1}", order, ToLower(step))}});
}

void AppsFlyerAnalyticsCollector::ZqPveRunEndEvent(Text runStatus, std::optional<Text> deathReason) {
    Guarded([&] { SendEvent("zq_pve_runend", RunEndValues(runStatus, deathReason)); });
}

void AppsFlyerAnalyticsCollector::AfAchievementUnlockedEvent(Text achievementID, Text rewards) {
    Guarded([&] {
        SendEvent("af_achievement_unlocked",
                  {{"af_description", ToLower(achievementID)},
                   {"rewards", rewards},
                   {"totalMissionsCompleted", ToText(MissionSystem::Instance().GetTotalCompletedMissionCount())}});
    });
}

void AppsFlyerAnalyticsCollector::AfLevelAchievedEvent(Text level, int percentage) {
    SendEvent("af_level_achieved", {{"af_level", level}, {"af_score", ToText(percentage)}});
}

void AppsFlyerAnalyticsCollector::ZqDailySpinEvent(const StoreEntry& prize, int cost) {
    Guarded([&] {
        SendEvent("zq_daily_spin",
                  {{"vexilSpent", ToText(WheelofFortuneAnalytics::Instance()->WasLastSpinFree() ? 0 : cost)},
                   {"af_content_type", ToLower(prize.m_title)},
                   {"af_content_id", ""}});
    });
}

void AppsFlyerAnalyticsCollector::AfSpentCreditsEvent(const StoreEntry& entry, const StoreQuote& paid) {
    Guarded([&] {
        SendEvent("af_spent_credits", {{"af_price", ToText(paid.price)},
                                       {"af_content_type", entry.TypeName()},
                                       {"af_content_id", entry.m_identifier},
                                       {"af_currency", ToLower(NameOf(paid.payment))}});
    });
}

void AppsFlyerAnalyticsCollector::SetAdPosition(AdPosition position) { Shared<AdViews>().position = position; }

void AppsFlyerAnalyticsCollector::AdStartedEvent(Text providerName, Text adTypeName) {
    if (int* count = Shared<AdViews>().CountOf(adTypeName)) ++*count;
    SendContentView(providerName, adTypeName, "adInitialize", "true");
}

void AppsFlyerAnalyticsCollector::AdEndEvent(Text providerName, Text adTypeName, Text success) {
    SendContentView(providerName, adTypeName, "af_success", success);
}
