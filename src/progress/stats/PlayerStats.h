#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

class ActiveProperties;

// Keeps and saves the player's statistics, such as the number of jumps. Other classes increase them, for example
// PlayerStatsTracking. Lives in the global scene.
class PlayerStats : public MonoSingleton<PlayerStats> {
public:
    ENUMERATION(StatTypes, Int, Long, Float, Date)
    // Int counters. Those with "_Run" in their names are reset when a run starts, those with "_Session" when a save is
    // loaded. Times are in tenths of a second.
    // Saves contain these names, so they can't change. This is why nine heroes have statistics named after characters
    // that aren't in the game: Truffa, for example, increases DistanceAsGrombo_Total (see CharacterCounters).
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
    // All these counters are saved, even those with "_Run" in the name. A new run sets only Score to 0.
    ENUMERATION(LongStatNames, Score, ScoreTotal, ScoreStartOfRun, ScoreLastDroppedRings, ScoreLastJump, Score_Run_Best,
                Score_BoosterEndRunBonus_Total, Score_BoosterEnemyCombos_Total, Score_BoosterRingStreaks_Total,
                ScoreAsNocten_Total, ScoreAsPyrra_Run, Score_BoosterEnemyCombosAsSkivo_Total)
    // Distances in metres. Some mark a moment: DistanceLastPickedRing is the value that DistanceRun_Total had when the
    // runner last picked up a ring.
    ENUMERATION(DistanceNames, DistanceRun_Total, DistanceLastMissedRing, DistanceLastPickedRing, DistanceLastBanked,
                Distance_Run_Best, DistanceAsGrombo_Total, DistanceRun_Session, DistanceRun_Run,
                DistanceRunLastRevive_Run, DistanceChangedLane, DistanceVriskMeterFilled, DistanceAsNocten_Total,
                DistanceAsFrell_Total, DistanceAsFrell_Run, DistanceAsTallix_Run, DistanceAsSkivo_Total,
                DistanceAsZolt_Total, DistanceAsPomell_Total, DistanceAsPyrra_Total, DistanceAsLumsy_Total,
                DistanceAsRusalt_Total, DistanceAsTallix_Total, RingsAsGrubb_Total, DistanceAsGrubb_Total,
                DistanceAsGrubb_Run, DistanceRunMap_Total, DistanceRunMap_Session, DistanceRunMap_Today,
                DistanceRunMap_Run, DistanceInZone_Beach, DistanceInZone_Grass, DistanceInZone_Temple,
                DistanceInZone_Hexmor, DistanceInZone_Vorzo, DistanceInZone_Verdmoor_Zone, DistanceInZone_Sky,
                DistanceInZone_Snow, DistanceInZone_Mushroom)
    ENUMERATION(DateNames, LastDayPlayed, LastDayNotPlayed, StarterPackDate, StorePromoDay)

    struct Stats {
        template <class Names, class T>
        using Table = std::array<T, sizeof(typename MembersRecord<Names>::Values) / sizeof(Counted)>;

        Table<StatNames, int> m_trackedStats{};
        Table<LongStatNames, std::int64_t> m_trackedLongStats{};
        // Uses double, because a float can't add the short distance of one frame to a long total.
        Table<DistanceNames, double> m_trackedDistances{};
        Table<DateNames, DateTime> m_trackedDates{};
        std::map<int, int> EnemiesDefeatedInRun; // keyed by EnemyName

        Stats();
        int GetZonesVisitedRunCount() const;
    };

    static constexpr std::string_view PropertyStore_FirstInstallDate = "FirstInstallDate",
                                      PropertyStore_VersionID = "VersionID";

    static Stats& GetCurrentStats() { return Shared<Stats>(); }
    static void Reset() { GetCurrentStats() = {}; }

    static int GetStat(StatNames stat) { return Counter(stat); }
    static void SetStat(StatNames stat, int value) { Counter(stat) = value; }
    // Stops at the limits of int instead of overflowing.
    static void IncreaseStat(StatNames stat, int amount);
    static void ApplyStatsList(std::span<const StatNames> stats); // adds 1 to each

    static std::int64_t GetLongStat(LongStatNames stat) { return Counter(stat); }
    // Stops at the limits of int64_t instead of overflowing.
    static void IncreaseLongStat(LongStatNames stat, std::int64_t amount);

    static float GetDistance(DistanceNames name) { return float(Counter(name)); }
    static void IncreaseDistance(DistanceNames name, float metres) { Counter(name) += std::max(0.0f, metres); }
    static void DecreaseDistance(DistanceNames name, float negative) { Counter(name) += std::min(0.0f, negative); }
    static void SetDistanceToValue(DistanceNames name, float metres) { Counter(name) = metres; }
    static void ResetDistance(DistanceNames name) { Counter(name) = 0; }
    static void UpdateDistanceToCurrent(DistanceNames marker) {
        Counter(marker) = Counter(DistanceNames::DistanceRun_Total);
    }
    static DistanceNames GetStatForZone(int zone); // DistanceRun_Total for a zone without its own counter
    static void CountZoneVisit(int zone);

    static DateTime GetDate(DateNames name) { return Counter(name); }
    static void SetDate(DateNames name, DateTime date) { Counter(name) = date; }

    static void IncreaseEnemyDefeatedStat(int enemyName, int amount) {
        GetCurrentStats().EnemiesDefeatedInRun[enemyName] += amount;
    }
    static void UpdateMultiplier(int multiplier);
    static void UpdateFinalScore(std::int64_t score);
    // Returns the highest mark that the score has reached, such as "Score_20K" from 20,000 to 49,999 points. Returns an
    // empty text for 10,000 points or fewer.
    static std::string_view ScoreToTrackEvent(std::int64_t score);

    // Seconds since the start of the run.
    static int GetCurrentRunTime() { return NotNull() ? int(Instance()->m_runTime) : 0; }
    static int GetTimePlayedTotal_Seconds();
    static float GetSecondsFromLastSaved();

    static bool VriskMeterFilled() { return Shared<Flags>().vriskMeterFilled; }
    static void SetVriskMeterFilled(bool filled) { Shared<Flags>().vriskMeterFilled = filled; }
    static bool Airbourne() { return Shared<Flags>().airbourne; }
    static void SetAirbourne(bool airbourne) { Shared<Flags>().airbourne = airbourne; }

    static int& Counter(StatNames stat) { return GetCurrentStats().m_trackedStats[int(stat)]; }
    static std::int64_t& Counter(LongStatNames stat) { return GetCurrentStats().m_trackedLongStats[int(stat)]; }
    static double& Counter(DistanceNames name) { return GetCurrentStats().m_trackedDistances[int(name)]; }
    static DateTime& Counter(DateNames name) { return GetCurrentStats().m_trackedDates[int(name)]; }

    // Resets the counters of a single run. Call this when a run starts.
    void ResetRun();
    void AddRunTime(float seconds) { m_runTime += seconds; }
    double RunTime() const { return m_runTime; }

    // Call this after a sign-in to Google Play. The player gets a star ring for the first sign-in.
    void OnGooglePlayLogin() { m_pendingGooglePlayReward = true; }
    void CheckPendingGooglePlayReward();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Flags {
        bool vriskMeterFilled = false, airbourne = false;
    };

    void UpdateTimeTracking();
    void LoadCounters(const ActiveProperties& properties);
    void LoadDates(const ActiveProperties& properties);
    void LoadInstallation(const ActiveProperties& properties);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    void Event_MainMenuActive();
    void Event_TrustedTimeChanged();

    double m_sessionTime = 0, m_runTime = 0;
    int m_lastSessionTimeSaved = 0;
    bool m_needsSave = false;
    bool m_pendingGooglePlayReward = false, m_displayGooglePlayReward = false;

    DESCRIBE(PlayerStats, MonoSingleton<PlayerStats>)
};
