// What PlayerStats counts by itself: the frames and the events of a run.
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "menus/revive/MenuReviveScreen.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/CharacterCounters.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "progress/store/StorePurchases.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/BossState.h"
#include "run/content/BossContentManager.h"
#include "run/hud/score/ScoreTracker.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/player/states/air/MotionGlideState.h"
#include "run/player/states/endings/MotionFallState.h"
#include "run/powerups/Boosters.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/QelboSDKEvent.h"

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;
using enum PlayerStats::DistanceNames;
using enum PlayerStats::DateNames;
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
    if (!runner.HasJumpCurve() && !runner.IsFalling() && !runner.IsSpringJumping()) return false;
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

void PlayerStats::ListenToRuns() {
    using enum EventDispatch::Priority;
    const auto listen = [this](EventName name, auto handler, EventDispatch::Priority priority = Normal) {
        EventDispatch::RegisterInterest(name, this, handler, priority);
    };
    listen("OnNewGameAboutToStart", &PlayerStats::Event_OnNewGameAboutToStart, High);
    listen("OnGameFinished", &PlayerStats::Event_OnGameFinished, Low); // after the score's last bonus
    listen("OnContinueGameOk", &PlayerStats::Event_OnContinueGameOk);
    listen("RunCancelled", &PlayerStats::Event_RunCancelled);
    listen("OnZoltStumble", &PlayerStats::Event_OnZoltStumble, Highest); // while he still holds the rings
    listen("OnJump", &PlayerStats::Event_OnJump);
    listen("OnStrafe", &PlayerStats::Event_OnStrafe);
    listen("OnBossDefeated", &PlayerStats::Event_OnBossDefeated);
    listen("OnRingStreakCompleted", &PlayerStats::Event_OnRingStreakCompleted);
    listen("OnRingBankRequest", &PlayerStats::Event_OnRingBankRequest, Lowest); // once they are banked
    listen("OnRingsAwarded", &PlayerStats::Event_OnRingsAwarded);
    listen("OnVriskMeterFilled", &PlayerStats::Event_OnVriskMeterFilled);
    listen("OnEnemyKilled", &PlayerStats::Event_OnEnemyKilled);
    listen("PowerUpLeveledUp", &PlayerStats::Event_PowerUpLeveledUp);
}

// Frames

void PlayerStats::OnUpdate() {
    if (std::exchange(m_displayGooglePlayReward, false))
        StorePurchases::RequestReward("single_star_reward", 1, RewardReason::GooglePlayLogin,
                                      StorePurchases::ShowDialog::Yes, "Google+ Reward");
    m_sessionTime += Clock::UnscaledFrameTime();
    if (!AppModes::IsAvailable() || AppModes::InMenu()) return;

    m_runTime += Clock::FrameTime();
    if (const Ref<ZoltSplineTracker> runner = Zolt::Tracker()) {
        if (IsInTheAir(*runner)) CountAirTime();
        const float metres = runner->DistanceTravelled() - m_previousDistance;
        m_previousDistance = runner->DistanceTravelled();
        if (metres > 0) CountDistance(metres);
        if (runner->IsTrackerAvailable() && int(runner->GetLane()) != m_previousLane) {
            m_previousLane = int(runner->GetLane());
            UpdateDistanceToCurrent(DistanceChangedLane);
        }
    }
    SetStat(RingsHeld, RingStorage::HeldRings());
    CountScore();
}

void PlayerStats::CountAirTime() {
    m_partialTime += Clock::FrameTime();
    const int tenths = FloorToInt(m_partialTime * 10);
    m_partialTime -= float(tenths) / 10;
    IncreaseStat(TimeAirbourne_Total, tenths);
    IncreaseStat(TimeAirbourne_Run, tenths);
}

void PlayerStats::CountDistance(float metres) {
    const auto add = [metres](auto... distances) { (IncreaseDistance(distances, metres), ...); };
    add(DistanceRun_Total, DistanceRun_Session, DistanceRun_Run);
    StatListener::InvokeStat(StatListener::StatType::RunDistance, metres);

    if (IsPastTheTutorialRun()) {
        add(DistanceRunMap_Total, DistanceRunMap_Session, DistanceRunMap_Today, DistanceRunMap_Run);
        const DistanceNames zone = GetStatForZone(int(TrackGenerator::Instance()->CurrentZoneID()));
        if (zone != DistanceRun_Total) add(zone);
        const auto boss = BossBattleSystem::IsEnabled()
                              ? BossContentManager::GetDistanceName(BossState::CurrentBossName())
                              : std::nullopt;
        if (boss == DistanceInZone_Hexmor || boss == DistanceInZone_Vorzo) add(*boss);
    }
    if (VriskMeterFilled()) add(DistanceVriskMeterFilled);
    CharacterCounters::Count(Deed::Run, metres);
}

void PlayerStats::CountScore() {
    const std::int64_t score = ScoreTracker::CurrentScore();
    const std::int64_t gained = score - std::exchange(m_previousScore, score);
    Counter(Score) = score;
    Counter(ScoreTotal) = Counter(ScoreStartOfRun);
    IncreaseLongStat(ScoreTotal, score);
    CharacterCounters::Count(Deed::GainPoints, gained);
}

// The course of a run

void PlayerStats::Event_OnNewGameAboutToStart() {
    // However often the tutorial is begun, it is one run.
    if (!TutorialProgress::IsTrackTutorialEnabled() || GetStat(NumberOfRuns_Total) == 0)
        Count(NumberOfRuns_Total, NumberOfRuns_Session);
    CountDay();
    ResetRun();

    const int boosters = Boosters::GetNumberOfActiveBoosters();
    IncreaseStat(BoostersUsed_Total, boosters);
    IncreaseStat(BoostersUsed_Run, boosters);
    CharacterCounters::Count(Deed::TakeBoosters, boosters);
    if (boosters == Boosters::BoostersSlots) Count(MaxBoostersUsed_Total);
    SetStat(StarRingsAtStart_Run, RingStorage::TotalStarRings());

    GameAnalyticsCollector::RunStartEvent();
    if (GetStat(NumberOfRuns_Total) == 2)
        GameAnalyticsCollector::FtueEvent("Second run started", "310", "Second run", 0, /*useRaceID=*/true);
    if (GetStat(NumberOfRuns_Total) == 3)
        GameAnalyticsCollector::FtueEvent("Third run started", "510", "Third run", 0, /*useRaceID=*/true);
    if (IsPastTheTutorialRun()) QelboSDKEvent::TaskStarted();
    m_RunClick = m_Runing = true;
}

void PlayerStats::CountDay() {
    const DateTime today = DateTime::LocalNow().Date(), yesterday = today.AddDays(-1);
    const DateTime lastPlayed = GetDate(LastDayPlayed).Date();
    if (lastPlayed == today) return;
    if (lastPlayed != yesterday) SetDate(LastDayNotPlayed, yesterday);
    SetDate(LastDayPlayed, today);
    ResetDistance(DistanceRunMap_Today);
}

void PlayerStats::Event_OnContinueGameOk(bool freeRevive) {
    SetStat(TimePlayedLastRevive_Run, GetCurrentRunTime() * 10);
    SetDistanceToValue(DistanceRunLastRevive_Run, GetDistance(DistanceRun_Run));
    if (!freeRevive) IncreaseStat(RevivesPaidCurrencyTotal_Run, MenuReviveScreen::PreviousKorvexCost());
    ++m_reviveCount;
}

void PlayerStats::Event_OnGameFinished() {
    CountScore();
    SetStat(RingsHeld, RingStorage::HeldRings());
    IncreaseStat(RingsBanked_Session, RingStorage::RunBankedRings() - m_previousRingsBanked);
    SetStat(RingsBanked_Run, RingStorage::RunBankedRings());
    SetStat(TimePlayed_Run, TruncateToInt(m_runTime * 10));

    const auto keepBest = [](auto best, auto run) { Counter(best) = std::max(Counter(best), Counter(run)); };
    keepBest(Distance_Run_Best, DistanceRun_Run);
    keepBest(Score_Run_Best, Score);
    keepBest(RingsBanked_Run_Best, RingsBanked_Run);
    keepBest(RingStreaks_Run_Best, RingStreaks_Run);
    keepBest(Enemies_Run_Best, Enemies_Run);
    keepBest(EnemyStreaks_Run_Best, EnemyStreaks_Run);
    EndTask(/*cancelled=*/false);
}

// The map forgets a run that was given up.
void PlayerStats::Event_RunCancelled() {
    for (const DistanceNames distance : {DistanceRunMap_Total, DistanceRunMap_Session, DistanceRunMap_Today})
        DecreaseDistance(distance, -GetDistance(DistanceRunMap_Run));
    ResetDistance(DistanceRunMap_Run);
    EndTask(/*cancelled=*/true);
}

// What happens in it

void PlayerStats::Event_OnZoltStumble() {
    Count(TimesDropRings_Total);
    IncreaseStat(RingsDropped_Total, RingStorage::HeldRings());
    Counter(ScoreLastDroppedRings) = Counter(ScoreTotal);
}

void PlayerStats::Event_OnJump() {
    Count(Jumps_Run, Jumps_Total);
    Counter(ScoreLastJump) = Counter(ScoreTotal);
}

void PlayerStats::Event_OnStrafe() { Count(SwitchLanes_Run, SwitchLanes_Total); }

void PlayerStats::Event_OnBossDefeated() { Count(DefeatBoss_Run, DefeatBoss_Total); }

void PlayerStats::Event_OnRingStreakCompleted(int, float, float) {
    Count(RingStreaks_Total, RingStreaks_Run);
    if (Boosters::IsBoosterActive(PowerUpType::Booster_RingStreakBonus))
        CharacterCounters::Count(Deed::EarnStreakBonus);
}

void PlayerStats::Event_OnRingBankRequest() {
    UpdateDistanceToCurrent(DistanceLastBanked);
    const int banked = RingStorage::RunBankedRings();
    IncreaseStat(RingsBanked_Total, banked - m_previousRingsBanked);
    IncreaseStat(RingsBanked_Session, banked - m_previousRingsBanked);
    SetStat(RingsBanked_Run, banked);
    m_previousRingsBanked = banked;
}

void PlayerStats::Event_OnRingsAwarded(const RingStorage::RingsParams& award) {
    IncreaseStat(award.amount > 0 ? RingsPurchased_Total : RingsSpent_Total,
                 TruncateToInt(std::abs(double(award.amount))));
}

void PlayerStats::Event_OnEnemyKilled(const Enemy& enemy, Enemy::Kill kill) {
    CountKillByManner(enemy, kill);
    if (HasFlag(enemy.Kind(), Kind::Snapfin)) Count(EnemiesAir_Total, EnemiesSnapfins_Total);
    else if (HasFlag(enemy.Kind(), Kind::Spikes)) Count(EnemiesSpikes_Total);
    else if (HasFlag(enemy.Kind(), Kind::Kreblo)) Count(EnemiesKreblo_Total);
    if (enemy.Golden()) {
        ApplyStatsList(enemy.GoldenKillStats());
        ApplyStatsList(enemy.GoldenKillStats_Character(CharacterCounters::Running()));
    }
    if (kill != Enemy::Kill::Other) CountKillByName(enemy);
}

void PlayerStats::Event_PowerUpLeveledUp(PowerUpType powerUp) {
    const std::string character = Carousel::FrontCharacterID();
    const auto isMaxed = [&](PowerUpType type) {
        return PowerUpsInventory::GetPowerUpLevel(type, character) >=
               PowerUpsInventory::GetMaximumPowerUpLevel(type, character);
    };
    Count(Upgrades_Total);
    if (!isMaxed(powerUp)) return;
    Count(MaxedPowerUps_Total);
    const int maxed = int(std::ranges::count_if(PowerUpsInventory::UpgradeablePowerUps, isMaxed));
    SetStat(MaxedPowerUpsOnAnyCharacter_Max, std::max(GetStat(MaxedPowerUpsOnAnyCharacter_Max), maxed));
}

void PlayerStats::EnterSetPiece(TrackDatabase::PieceType type) {
    using enum TrackDatabase::PieceType;
    Count(SetPiece_Total);
    if (type == SetPieceLoop) Count(LoopsBoosted_Total, LoopsOrCorkscrew_Max);
    if (type == SetPieceCorkscrew || type == SetPieceBend) Count(CorkscrewsRan_Total, LoopsOrCorkscrew_Max);
}

void PlayerStats::JumpOverObstacle(const Object& obstacle) {
    if (NotNull() && NameBeginsWithAny(obstacle, Instance()->m_plantpotObjectNames)) Count(PlantPotsJumpedOver_Total);
}

void PlayerStats::VriskThroughObstacle(const Object& obstacle) {
    if (NotNull() && NameBeginsWithAny(obstacle, Instance()->m_totemObjectNames))
        Count(TotemsVriskedThrough_Run, TotemsVriskedThrough_Total);
}
