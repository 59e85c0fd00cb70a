#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/enemies/EnemyKill.h"
#include "run/track/zones/TrackDatabase.h"

class ActiveProperties;
class Enemy;

// The counters of all that the player does. A name's ending tells its life: "_Run" is zeroed when a run starts and
// never saved, "_Session" is zeroed by a load. Lives in the global scene.
// Stand-in: it keeps what others count, but itself counts only runs, distances and kills; there are no scores or dates.
class PlayerStats : public MonoSingleton<PlayerStats> {
public:
    ENUMERATION(
        StatNames, NumberOfRuns_Total, NumberOfRuns_Session, Enemies_Total, Enemies_Session, Enemies_Run,
        EnemiesHoming_Total, EnemiesRolling_Total, EnemiesDiving_Total, EnemiesAir_Total, EnemyStreaks_Total,
        EnemyStreaks_Run, GoldenSnapfinsKilled_Total, RingsCollected_Total, RingsCollected_Session, RingsCollected_Run,
        RingsBanked_Total, RingsBanked_Session, RingsBanked_Run, RingsHeld, RingStreaks_Total, RingStreaks_Run,
        RingsPurchased_Total, RingsSpent_Total, TimesDropRings_Total, RingsDropped_Total, VasesDestroyed_Total,
        MinesTriped_Total, MinesTriped_Run, Rolls_Total, RollsMiddle_Total, BridgesRolled_Total, BridgesRolled_Run,
        CorkscrewsRan_Total, LoopsBoosted_Total, SetPiece_Total, VriskUses_Total, VriskUses_Session, VriskUses_Run,
        TempleVisits_Total, GrassVisits_Total, BeachVisits_Total, TempleVisits_Run, GrassVisits_Run, BeachVisits_Run,
        PowerMagnetsPicked_Total, PowerMagnetsPicked_Session, PowerMagnetsPicked_Run, PowerShieldPicked_Total,
        PowerShieldPicked_Session, PowerShieldPicked_Run, PowerupsPicked_Total, PowerupsPicked_Session,
        PowerupsPicked_Run, MaxedPowerUps_Total, MaxedPowerUpsOnAnyCharacter_Max, RevivesUsed_Total,
        RevivesUsed_Session, RevivesUsed_Run, RevivesFreeUsed_Run, RevivesPaidCurrencyTotal_Run, Deaths_Run,
        HeadstartsUsed_Total, HeadstartsUsed_Session, HeadstartsUsed_Run, SuperHeadstartsUsed_Total,
        SuperHeadstartsUsed_Session, SuperHeadstartsUsed_Run, RingsBanked_Run_Best, RingStreaks_Run_Best,
        Enemies_Run_Best, EnemyStreaks_Run_Best, RegisteredFacebook, RingsAsPomell_Total, MissionsCompleted_Total,
        GreaterMissionCompleted_NotUsed, MissionsReplaced_Total, MissionsVexilSkip_Total_NotUsed, TimePlayed_Total,
        TimePlayed_Session, TimePlayed_Run, TimePlayedLastRevive_Run, MaxMultiplier_Total, MaxMultiplier_Session,
        MaxMultiplier_Run, StarRingsEarned_Total, StarRingsEarned_Run, StarRingsAtStart_Run, ShopPurchases_Total,
        ShopPurchases_Session, ShopPurchases_Run, InAppPurchases_Total, InAppPurchases_Session, InAppPurchases_Run,
        NumberOfGamingSessions_Total, TimesBragged_Total, FirstLeaderboardRewarded, NumberOfSessions_Total,
        HighScoreRewarded, DCsCompleted_Total, DCsCompletedConsecutive_Total, KrebloJumpedOver_Run,
        KrebloJumpedOver_Total, SpikysJumpedOver_Total, PlantPotsJumpedOver_Total, TotemsVriskedThrough_Total,
        TotemsVriskedThrough_Run, TimeAirbourne_Total, TimeAirbourne_Run, SpringsPassed_Run, BossBattles_Total,
        BossBattlesEasy_Total, BossBattlesHard_Total, BoosterSpringSprings_Total, RingsAsPyrra_Total,
        BoostersUsed_Total, BoostersUsed_Run, MaxBoostersUsed_Total, RegisteredGooglePlay,
        GoldenEnemiesKilledAsTallix_Total, RingStreaksBoosterBonusesAsRusalt_Total, SpringsBoosterBonusesAsRusalt_Total,
        GoldenSnapfinsKilledAsLumsy_Total, BoostersUsedAsLumsy_Total, LeaderBoard_Size, LeaderBoard_Rank, Jumps_Total,
        Jumps_Run, SwitchLanes_Total, SwitchLanes_Run, DefeatBoss_Total, DefeatBoss_Run, BossScore_Run,
        LoopsOrCorkscrew_Max, PowerupsUsed_Total, PowerupsUsed_Session, PowerupsUsed_Run, EventRuns_Total,
        EventRuns_Session, VerdmoorZoneVisits_Total, VerdmoorZoneVisits_Run, VideoRevives_Run, BossBattles_Run,
        StarterPackSeen, StorePromoRun, PowerX2Picked_Total, PowerX2Picked_Session, PowerX2Picked_Run, Upgrades_Total,
        EnemiesSpikes_Total, EnemiesKreblo_Total, EnemiesSnapfins_Total, DCsPiecesCollected_Total,
        DCsPiecesCollected_Run, SkyVisits_Total, SkyVisits_Run, SnowVisits_Total, SnowVisits_Run, MushroomVisits_Total,
        MushroomVisits_Run, SnapfinsDefeated_Run, CrabsDefeated_Run, SpikesDefeated_Run, WispasDefeated_Run,
        DrubosDefeated_Run, GlompsDefeated_Run, FizzetsDefeated_Run, DailyCollectiblesCompleted_Total)

    static int GetStat(StatNames stat) { return Counter(stat); }
    static void SetStat(StatNames stat, int value) { Counter(stat) = value; }
    static void IncreaseStat(StatNames stat, int amount) { Counter(stat) += amount; }
    static void EnterSetPiece(TrackDatabase::PieceType) {}
    static void JumpOverObstacle(const Object&) {}
    static void VriskThroughObstacle(const Object&) {}
    static void ApplyStatsList(std::span<const StatNames> stats) {
        for (const StatNames stat : stats) IncreaseStat(stat, 1);
    }

    ENUMERATION(DistanceNames, DistanceRun_Total, DistanceLastPickedRing, Distance_Run_Best, DistanceRun_Run)
    static void UpdateDistanceToCurrent(DistanceNames name) { Metres(name) = Metres(DistanceNames::DistanceRun_Run); }
    static void SetVriskMeterFilled(bool) {}
    static void UpdataQelboSDKEventData() {}
    static float GetDistance(DistanceNames name) { return Metres(name); }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Counters {
        std::vector<int> values = std::vector<int>(EnumerationOf<StatNames>().Members().size());
        std::vector<float> distances = std::vector<float>(EnumerationOf<DistanceNames>().Members().size());
    };
    static int& Counter(StatNames stat) { return Shared<Counters>().values[int(stat)]; }
    static float& Metres(DistanceNames name) { return Shared<Counters>().distances[int(name)]; }

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();
    void Event_OnNewGameStarted();
    void Event_OnEnemyKilled(const Enemy&, EnemyKill kill);
    void Event_RunEnded();

    DESCRIBE(PlayerStats, MonoSingleton<PlayerStats>)
};
