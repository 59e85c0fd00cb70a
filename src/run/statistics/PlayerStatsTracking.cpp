#include "run/statistics/PlayerStatsTracking.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/CharacterCounters.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/BossState.h"
#include "run/content/BossContentManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/player/states/air/MotionGlideState.h"
#include "run/player/states/endings/MotionFallState.h"
#include "run/powerups/Boosters.h"
#include "run/score/ScoreTracker.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(PlayerStatsTracking);

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;
using enum PlayerStats::DistanceNames;
using enum PlayerStats::DateNames;
using DistanceNames = PlayerStats::DistanceNames;
using Kind = TrackEntity::Kind;
using Deed = CharacterCounters::Deed;

constexpr std::pair<Enemy::Name, PlayerStats::StatNames> defeatedStats[] = {
    {Enemy::Name::Snapfin, SnapfinsDefeated_Run}, {Enemy::Name::Kreblo, CrabsDefeated_Run},
    {Enemy::Name::Spikes, SpikesDefeated_Run},    {Enemy::Name::Wispa, WispasDefeated_Run},
    {Enemy::Name::Drubo, DrubosDefeated_Run},     {Enemy::Name::Glomp, GlompsDefeated_Run},
    {Enemy::Name::Fizzet, FizzetsDefeated_Run},
};

void Count(auto... stats) { (PlayerStats::IncreaseStat(stats, 1), ...); }

bool IsPastTheTutorialRun() { return PlayerStats::GetStat(NumberOfRuns_Total) > 1; }

bool IsInTheAir(const ZoltSplineTracker& runner) {
    const Ref<MotionState> state = runner.CurrentState();
    return runner.IsJumping() || runner.IsSpringJumping() || (runner.IsAttacking() && runner.JumpHeight() > 0) ||
           state.As<MotionDiveState>() || state.As<MotionFallState>() || state.As<MotionGlideState>();
}

bool NameBeginsWithAny(const Object& object, std::span<const std::string> beginnings) {
    return std::ranges::any_of(beginnings,
                               [&](const std::string& beginning) { return object.Name().starts_with(beginning); });
}

void CountKillByManner(const Enemy& enemy, Enemy::Kill kill) {
    switch (kill) {
    case Enemy::Kill::Rolling:
        Count(EnemiesRolling_Total);
        PlayerStats::ApplyStatsList(enemy.RollKillStats());
        break;
    case Enemy::Kill::Diving:
        Count(EnemiesDiving_Total, EnemiesAir_Total);
        PlayerStats::ApplyStatsList(enemy.DiveKillStats());
        break;
    case Enemy::Kill::Homing:
        Count(EnemiesHoming_Total);
        PlayerStats::ApplyStatsList(enemy.HomingKillStats());
        break;
    default: return;
    }
    Count(Enemies_Total, Enemies_Session, Enemies_Run);
}

void CountKillByKind(const Enemy& enemy) {
    const Kind kinds = enemy.Kind() | enemy.KindAliases();
    if (HasFlag(kinds, Kind::Snapfin)) Count(EnemiesAir_Total, EnemiesSnapfins_Total);
    if (HasFlag(kinds, Kind::Spikes)) Count(EnemiesSpikes_Total);
    if (HasFlag(kinds, Kind::Kreblo)) Count(EnemiesKreblo_Total);
}

void CountKillByName(const Enemy& enemy) {
    const Enemy::Name name = enemy.EnemyName();
    if (name == Enemy::Name::Invalid)
        return QVOutput::LogError("PlayerStats - Did you create a new Enemy with EnemyModel {} which has not a Name "
                                  "assigned? Did you change this property without rebuilding the asset bundles?",
                                  enemy.EnemyModel() ? enemy.EnemyModel()->Name() : "missing");
    const auto row = std::ranges::find(defeatedStats, name, [](const auto& entry) { return entry.first; });
    if (row != std::end(defeatedStats)) Count(row->second);
    else QVOutput::LogError("PlayerStats - The current EnemyType {} has not a StatName to track it!", NameOf(name));
    PlayerStats::IncreaseEnemyDefeatedStat(int(name), 1);
}

}

void PlayerStatsTracking::OnStart() {
    using enum EventDispatch::Priority;
    const auto listen = [this](EventName name, auto handler, EventDispatch::Priority priority = Normal) {
        EventDispatch::RegisterInterest(name, this, handler, priority);
    };
    listen("OnNewGameAboutToStart", &PlayerStatsTracking::Event_OnNewGameAboutToStart, High);
    // Low priority: the ScoreTracker must first add the booster's bonus to the score.
    listen("OnGameFinished", &PlayerStatsTracking::Event_OnGameFinished, Low);
    listen("OnContinueGameOk", &PlayerStatsTracking::Event_OnContinueGameOk);
    listen("RunCancelled", &PlayerStatsTracking::Event_RunCancelled);
    listen("OnZoltStumble", &PlayerStatsTracking::Event_OnZoltStumble, Highest);
    // Highest priority: count the held rings before the runner loses them.
    listen("OnRingExplosion", &PlayerStatsTracking::Event_OnRingExplosion, Highest);
    listen("OnJump", &PlayerStatsTracking::Event_OnJump);
    listen("OnStrafe", &PlayerStatsTracking::Event_OnStrafe);
    listen("OnBossDefeated", &PlayerStatsTracking::Event_OnBossDefeated);
    listen("OnRingStreakCompleted", &PlayerStatsTracking::Event_OnRingStreakCompleted);
    listen("OnRingBankRequest", &PlayerStatsTracking::Event_OnRingBankRequest, Lowest); // after the banking
    listen("OnRingsAwarded", &PlayerStatsTracking::Event_OnRingsAwarded);
    listen("OnVriskMeterFilled", &PlayerStatsTracking::Event_OnVriskMeterFilled);
    listen("OnEnemyKilled", &PlayerStatsTracking::Event_OnEnemyKilled);
    listen("PowerUpLeveledUp", &PlayerStatsTracking::Event_PowerUpLeveledUp);
}

void PlayerStatsTracking::OnUpdate() {
    if (!AppModes::IsAvailable() || AppModes::InMenu()) return;

    PlayerStats::Instance()->AddRunTime(Clock::FrameTime());
    if (const Ref<ZoltSplineTracker> runner = Zolt::Tracker()) {
        if (IsInTheAir(*runner)) CountAirTime();
        const float metres = runner->DistanceTravelled() - m_previousDistance;
        m_previousDistance = runner->DistanceTravelled();
        if (metres > 0) CountDistance(metres);
        if (runner->IsTrackerAvailable() && int(runner->GetLane()) != m_previousLane) {
            m_previousLane = int(runner->GetLane());
            PlayerStats::UpdateDistanceToCurrent(DistanceChangedLane);
        }
    }
    PlayerStats::SetStat(RingsHeld, RingStorage::HeldRings());
    CountScore();
}

void PlayerStatsTracking::CountAirTime() {
    m_partialTime += Clock::FrameTime();
    const int tenths = FloorToInt(m_partialTime * 10);
    m_partialTime -= float(tenths) / 10;
    PlayerStats::IncreaseStat(TimeAirbourne_Total, tenths);
    PlayerStats::IncreaseStat(TimeAirbourne_Run, tenths);
}

void PlayerStatsTracking::CountDistance(float metres) {
    const auto add = [metres](auto... distances) { (PlayerStats::IncreaseDistance(distances, metres), ...); };
    add(DistanceRun_Total, DistanceRun_Session, DistanceRun_Run);
    StatListener::InvokeStat(StatListener::StatType::RunDistance, metres);

    if (IsPastTheTutorialRun()) {
        add(DistanceRunMap_Total, DistanceRunMap_Session, DistanceRunMap_Today, DistanceRunMap_Run);
        const DistanceNames zone = PlayerStats::GetStatForZone(int(TrackGenerator::Instance()->CurrentZoneID()));
        if (zone != DistanceRun_Total) add(zone);
        const auto boss = BossBattleSystem::IsEnabled()
                              ? BossContentManager::GetDistanceName(BossState::CurrentBossName())
                              : std::nullopt;
        if (boss == DistanceInZone_Hexmor || boss == DistanceInZone_Vorzo) add(*boss);
    }
    if (PlayerStats::VriskMeterFilled()) add(DistanceVriskMeterFilled);
    CharacterCounters::Count(Deed::Run, metres);
}

void PlayerStatsTracking::CountScore() {
    const std::int64_t score = ScoreTracker::CurrentScore();
    const std::int64_t gained = score - std::exchange(m_previousScore, score);
    PlayerStats::Counter(Score) = score;
    PlayerStats::Counter(ScoreTotal) = PlayerStats::Counter(ScoreStartOfRun);
    PlayerStats::IncreaseLongStat(ScoreTotal, score);
    CharacterCounters::Count(Deed::GainPoints, gained);
}

void PlayerStatsTracking::Event_OnNewGameAboutToStart() {
    // Don't count repeated attempts at the tutorial as runs.
    if (!TutorialProgress::IsTrackTutorialEnabled() || PlayerStats::GetStat(NumberOfRuns_Total) == 0)
        Count(NumberOfRuns_Total, NumberOfRuns_Session);
    CountDay();
    PlayerStats::Instance()->ResetRun();
    m_previousRingsBanked = 0;
    m_previousScore = 0;
    m_previousDistance = m_partialTime = 0;

    const int boosters = Boosters::GetNumberOfActiveBoosters();
    PlayerStats::IncreaseStat(BoostersUsed_Total, boosters);
    PlayerStats::IncreaseStat(BoostersUsed_Run, boosters);
    CharacterCounters::Count(Deed::TakeBoosters, boosters);
    if (boosters == Boosters::BoostersSlots) Count(MaxBoostersUsed_Total);
    PlayerStats::SetStat(StarRingsAtStart_Run, RingStorage::TotalStarRings());

    GameAnalyticsCollector::RunStartEvent();
    if (PlayerStats::GetStat(NumberOfRuns_Total) == 2)
        GameAnalyticsCollector::FtueEvent("Second run started", "310", "Second run", 0, /*useRaceID=*/true);
    if (PlayerStats::GetStat(NumberOfRuns_Total) == 3)
        GameAnalyticsCollector::FtueEvent("Third run started", "510", "Third run", 0, /*useRaceID=*/true);
}

void PlayerStatsTracking::CountDay() {
    const DateTime today = DateTime::LocalNow().Date(), yesterday = today.AddDays(-1);
    const DateTime lastPlayed = PlayerStats::GetDate(LastDayPlayed).Date();
    if (lastPlayed == today) return;
    if (lastPlayed != yesterday) PlayerStats::SetDate(LastDayNotPlayed, yesterday);
    PlayerStats::SetDate(LastDayPlayed, today);
    PlayerStats::ResetDistance(DistanceRunMap_Today);
}

void PlayerStatsTracking::Event_OnContinueGameOk(bool) {
    PlayerStats::SetStat(TimePlayedLastRevive_Run, PlayerStats::GetCurrentRunTime() * 10);
    PlayerStats::SetDistanceToValue(DistanceRunLastRevive_Run, PlayerStats::GetDistance(DistanceRun_Run));
}

void PlayerStatsTracking::Event_OnGameFinished() {
    CountScore();
    PlayerStats::SetStat(RingsHeld, RingStorage::HeldRings());
    CountBankedRings(); // counts rings that the power-up DoubleRing has just added; RingsBanked_Total leaves them out
    PlayerStats::SetStat(TimePlayed_Run, TruncateToInt(PlayerStats::Instance()->RunTime() * 10));

    const auto keepBest = [](auto best, auto run) {
        PlayerStats::Counter(best) = std::max(PlayerStats::Counter(best), PlayerStats::Counter(run));
    };
    keepBest(Distance_Run_Best, DistanceRun_Run);
    keepBest(Score_Run_Best, Score);
    keepBest(RingsBanked_Run_Best, RingsBanked_Run);
    keepBest(RingStreaks_Run_Best, RingStreaks_Run);
    keepBest(Enemies_Run_Best, Enemies_Run);
    keepBest(EnemyStreaks_Run_Best, EnemyStreaks_Run);
}

// Subtracts the distance of a cancelled run from the DistanceRunMap statistics.
void PlayerStatsTracking::Event_RunCancelled() {
    for (const DistanceNames distance : {DistanceRunMap_Total, DistanceRunMap_Session, DistanceRunMap_Today})
        PlayerStats::DecreaseDistance(distance, -PlayerStats::GetDistance(DistanceRunMap_Run));
    PlayerStats::ResetDistance(DistanceRunMap_Run);
}

void PlayerStatsTracking::Event_OnZoltStumble() {
    Count(TimesDropRings_Total);
    PlayerStats::Counter(ScoreLastDroppedRings) = PlayerStats::Counter(ScoreTotal);
}

void PlayerStatsTracking::Event_OnRingExplosion() {
    PlayerStats::IncreaseStat(RingsDropped_Total, RingStorage::HeldRings());
}

void PlayerStatsTracking::Event_OnJump() {
    Count(Jumps_Run, Jumps_Total);
    PlayerStats::Counter(ScoreLastJump) = PlayerStats::Counter(ScoreTotal);
}

void PlayerStatsTracking::Event_OnStrafe() { Count(SwitchLanes_Run, SwitchLanes_Total); }

void PlayerStatsTracking::Event_OnBossDefeated() { Count(DefeatBoss_Run, DefeatBoss_Total); }

void PlayerStatsTracking::Event_OnRingStreakCompleted(int, float, float) {
    Count(RingStreaks_Total, RingStreaks_Run);
    if (Boosters::IsBoosterActive(PowerUpType::Booster_RingStreakBonus))
        CharacterCounters::Count(Deed::EarnStreakBonus);
}

void PlayerStatsTracking::Event_OnRingBankRequest() {
    PlayerStats::UpdateDistanceToCurrent(DistanceLastBanked);
    PlayerStats::IncreaseStat(RingsBanked_Total, CountBankedRings());
}

int PlayerStatsTracking::CountBankedRings() {
    const int banked = RingStorage::RunBankedRings(), gain = banked - m_previousRingsBanked;
    m_previousRingsBanked = banked;
    PlayerStats::IncreaseStat(RingsBanked_Session, gain);
    PlayerStats::SetStat(RingsBanked_Run, banked);
    return gain;
}

void PlayerStatsTracking::Event_OnRingsAwarded(const RingStorage::RingsParams& award) {
    PlayerStats::IncreaseStat(award.amount > 0 ? RingsPurchased_Total : RingsSpent_Total,
                              TruncateToInt(std::abs(double(award.amount))));
}

void PlayerStatsTracking::Event_OnEnemyKilled(const Enemy& enemy, Enemy::Kill kill) {
    CountKillByManner(enemy, kill);
    CountKillByKind(enemy);
    if (enemy.Golden()) {
        PlayerStats::ApplyStatsList(enemy.GoldenKillStats());
        PlayerStats::ApplyStatsList(enemy.GoldenKillStats_Character(CharacterCounters::Running()));
    }
    if (kill != Enemy::Kill::Other) CountKillByName(enemy);
}

void PlayerStatsTracking::Event_PowerUpLeveledUp(PowerUpType powerUp) {
    const std::string character = Carousel::FrontCharacterID();
    const auto isMaxed = [&](PowerUpType type) {
        return PowerUpsInventory::GetPowerUpLevel(type, character) >=
               PowerUpsInventory::GetMaximumPowerUpLevel(type, character);
    };
    Count(Upgrades_Total);
    if (!isMaxed(powerUp)) return;
    Count(MaxedPowerUps_Total);
    const int maxed = int(std::ranges::count_if(PowerUpsInventory::UpgradeablePowerUps, isMaxed));
    PlayerStats::SetStat(MaxedPowerUpsOnAnyCharacter_Max,
                         std::max(PlayerStats::GetStat(MaxedPowerUpsOnAnyCharacter_Max), maxed));
}

void PlayerStatsTracking::EnterZone(int zoneIndex) { PlayerStats::CountZoneVisit(zoneIndex); }

void PlayerStatsTracking::EnterSetPiece(TrackDatabase::PieceType type) {
    using enum TrackDatabase::PieceType;
    Count(SetPiece_Total);
    if (type == SetPieceLoop) Count(LoopsBoosted_Total, LoopsOrCorkscrew_Max);
    if (type == SetPieceCorkscrew || type == SetPieceBend) Count(CorkscrewsRan_Total, LoopsOrCorkscrew_Max);
}

void PlayerStatsTracking::JumpOverObstacle(const Object& obstacle) {
    if (NotNull() && NameBeginsWithAny(obstacle, Instance()->m_plantpotObjectNames)) Count(PlantPotsJumpedOver_Total);
}

void PlayerStatsTracking::VriskThroughObstacle(const Object& obstacle) {
    if (NotNull() && NameBeginsWithAny(obstacle, Instance()->m_totemObjectNames))
        Count(TotemsVriskedThrough_Run, TotemsVriskedThrough_Total);
}
