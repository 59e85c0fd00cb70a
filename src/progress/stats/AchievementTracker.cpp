#include "progress/stats/AchievementTracker.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "progress/stats/AchievementValuesOverride.h"
#include "progress/stats/PlayerStats.h"
#include "services/social/Community.h"
#include <variant>

REGISTER_TYPE(AchievementTracker);

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;
using enum PlayerStats::DistanceNames;
using State = AchievementTracker::Achievement::State;
using enum State;

constexpr double c_achieveCheckPeriod = 2;
constexpr int toFloatDivision = 10000;

// The statistic that each achievement watches, in the order of Achievements::Types.
constexpr struct {
    std::variant<PlayerStats::StatNames, PlayerStats::LongStatNames, PlayerStats::DistanceNames> counter;
    State flags{};
} watched[Achievements::Count] = {
    {DistanceRun_Total},                       // FirstSteps
    {RingsCollected_Total},                    // RingKeeper
    {MaxedPowerUpsOnAnyCharacter_Max},         // FullyTuned
    {DistanceAsGrombo_Total},                  // GrombosStomp
    {RingsAsPomell_Total},                     // PomellsPurse
    {Score, ResetEachRun},                     // HighFlyer
    {RingsCollected_Total, ResetEachRun},      // PocketsFull
    {DistanceRun_Total, ResetEachRun},         // GoodStretch
    {MissionsCompleted_Total},                 // Volunteer
    {MissionsCompleted_Total},                 // Reliable
    {MissionsCompleted_Total},                 // Legend
    {DistanceRun_Total, ResetEachRun},         // LongHaul
    {RegisteredFacebook, SpecialCheck},        // OneOfUs
    {RingsCollected_Total, ResetEachRun},      // Hoarder
    {DistanceRun_Total, ResetEachRun},         // Marathon
    {GoldenSnapfinsKilled_Total},              // GoldenCatch
    {Score_BoosterEndRunBonus_Total},          // GrandFinale
    {BoosterSpringSprings_Total},              // SpringFever
    {Score_BoosterEnemyCombos_Total},          // ChainReaction
    {Score_BoosterRingStreaks_Total},          // OnARoll
    {DistanceAsNocten_Total},                  // NightWalker
    {ScoreAsNocten_Total, ResetEachRun},       // NoctensNight
    {RingsAsPyrra_Total},                      // PyrrasTreasure
    {ScoreAsPyrra_Run, ResetEachRun},          // PyrrasBlaze
    {DistanceAsFrell_Total},                   // FrellsJourney
    {DistanceAsFrell_Run, ResetEachRun},       // FrellsSprint
    {BoostersUsed_Total},                      // WellPacked
    {BoostersUsed_Total},                      // BoosterFan
    {DistanceRun_Total},                       // Globetrotter
    {Score, ResetEachRun},                     // SkyHigh
    {DistanceRun_Total},                       // NeverTired
    {TempleVisits_Total},                      // Pilgrim
    {BeachVisits_Total},                       // Beachcomber
    {GoldenEnemiesKilledAsTallix_Total},       // TallixsGold
    {DistanceAsTallix_Run, ResetEachRun},      // TallixsStride
    {RingStreaksBoosterBonusesAsRusalt_Total}, // RusaltsStreak
    {SpringsBoosterBonusesAsRusalt_Total},     // RusaltsBounce
    {GoldenSnapfinsKilledAsLumsy_Total},       // LumsysCatch
    {BoostersUsedAsLumsy_Total},               // LumsysKit
    {DistanceAsSkivo_Total},                   // SkivosTrail
    {Score_BoosterEnemyCombosAsSkivo_Total},   // SkivosChain
};

std::int64_t AmountOf(PlayerStats::StatNames stat) { return PlayerStats::GetStat(stat); }
std::int64_t AmountOf(PlayerStats::LongStatNames stat) { return PlayerStats::GetLongStat(stat); }
std::int64_t AmountOf(PlayerStats::DistanceNames name) {
    return TruncateToInt<std::int64_t>(double(PlayerStats::GetDistance(name)) * toFloatDivision);
}
std::int64_t AmountOf(Achievements::Types id) {
    return std::visit([](auto counter) { return AmountOf(counter); }, watched[int(id)].counter);
}

int UnitsOf(Achievements::Types id) {
    return std::holds_alternative<PlayerStats::DistanceNames>(watched[int(id)].counter) ? toFloatDivision : 1;
}

}

void AchievementTracker::OnStart() {
    using Self = AchievementTracker;
    // Listeners with this priority are called after the player's statistics have been updated.
    constexpr auto last = EventDispatch::Priority::Lowest;
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnGameFinished", this, &Self::ReportAllProgress, last);
    EventDispatch::RegisterInterest("PowerUpLeveledUp", this, &Self::Event_PowerUpLeveledUp, last);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);

    m_achivementeNeededValues.resize(Achievements::Count);
    const Ref<AchievementValuesOverride> overrides = GetObject().Find<AchievementValuesOverride>();
    for (int i = 0; i < Achievements::Count; ++i) {
        Achievement& achievement = m_achievements[i];
        achievement.m_id = Achievements::Types(i);
        achievement.m_saveKey = fmt::format("{}{}", AchievementStatePropertyPrefix, NameOf(achievement.m_id));
        achievement.m_state |= watched[i].flags;
        std::int64_t needed = m_achivementeNeededValues[i];
        if (overrides)
            needed = overrides->GetNewNeededValue(achievement.m_id, AchievementValuesOverride::Platform::Google)
                         .value_or(needed);
        achievement.m_amountNeeded = needed * UnitsOf(achievement.m_id);
        if (!achievement.Is(ResetEachRun)) achievement.m_amountTarget = achievement.m_amountNeeded;
    }
    StartRoutine(CheckNowAndThen());
}

void AchievementTracker::OnPause(bool paused) {
    if (!paused && PropertyStore::IsSaveGameLoaded()) CheckAllAchievements(/*skipCompleted=*/false);
}

Routine AchievementTracker::CheckNowAndThen() {
    using enum Achievements::Types;
    while (true) {
        co_await RealSeconds(c_achieveCheckPeriod);
        if (!Community::IsAuthenticated()) continue;
        // Check these achievements in the menus too, because the player can complete them without a run.
        for (const Achievements::Types id : {OneOfUs, FullyTuned, Legend, Reliable, Volunteer})
            if (!Get(id).Is(Completed)) CheckAchievement(Get(id));
        if (!AppModes::InMenu()) CheckAllAchievements(/*skipCompleted=*/true);
    }
}

void AchievementTracker::CheckAllAchievements(bool skipCompleted) {
    for (Achievement& achievement : m_achievements)
        if (!skipCompleted || !achievement.Is(Completed)) CheckAchievement(achievement);
}

void AchievementTracker::ReportAllProgress() {
    for (Achievement& achievement : m_achievements) CheckAndReportProgress(achievement);
}

std::int64_t AchievementTracker::AmountNeeded(Achievements::Types id) const {
    return m_achievements[int(id)].m_amountNeeded / UnitsOf(id);
}

void AchievementTracker::SetTarget(Achievement& achievement) {
    achievement.m_amountStart = achievement.m_amountCurrent = AmountOf(achievement.m_id);
    achievement.m_amountTarget =
        TruncateToInt<std::int64_t>(double(achievement.m_amountStart) + double(achievement.m_amountNeeded));
}

void AchievementTracker::CheckAchievement(Achievement& achievement) {
    if (!achievement.Is(ValidOnPlatform)) return;
    if (!achievement.Is(Pending) && achievement.m_amountTarget) {
        achievement.m_amountCurrent = AmountOf(achievement.m_id);
        if (achievement.m_amountCurrent >= *achievement.m_amountTarget) achievement.m_state |= Pending;
    }
    if (achievement.Is(Pending)) Report(achievement, 100);
}

void AchievementTracker::CheckAndReportProgress(Achievement& achievement) {
    CheckAchievement(achievement);
    if (achievement.Is(Pending) || !achievement.m_amountTarget) return;
    const double share =
        double(achievement.m_amountCurrent - achievement.m_amountStart) / double(achievement.m_amountNeeded);
    // Keep the value below 100, so that rounding never awards the achievement.
    Report(achievement, std::min(float(share * 100), std::nextafter(100.0f, 0.0f)));
}

void AchievementTracker::Report(Achievement& achievement, float percent) {
    if (Achievements::TryAwardAchievement(achievement.m_id, percent)) achievement.m_state |= Completed;
}

void AchievementTracker::Event_OnNewGameStarted() {
    for (Achievement& achievement : m_achievements)
        if (achievement.Is(ResetEachRun) && !achievement.Is(Completed)) SetTarget(achievement);
}

// Reads only Completed and Pending from the save. The other flags come from the table `watched`.
void AchievementTracker::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    constexpr State saved = Completed | Pending;
    for (Achievement& achievement : m_achievements) {
        achievement.m_state &= ~saved; // forget the flags from the previous save
        achievement.m_state |= State(std::max(properties.GetInt(achievement.m_saveKey), 0)) & saved;
        if (achievement.Is(ResetEachRun)) achievement.m_amountTarget.reset(); // set again when a run starts
    }
}

void AchievementTracker::Event_OnGameDataSaveRequest() {
    for (const Achievement& achievement : m_achievements)
        PropertyStore::Store(achievement.m_saveKey, int(achievement.m_state));
}
