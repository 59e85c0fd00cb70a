#pragma once
#include "common/messages/PowerUpType.h"
#include "core/systems/MonoSingleton.h"
#include "progress/stats/EnemyKill.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "run/track/zones/TrackPieceType.h"

class Enemy;

// Counts what happens in a run, and stores the numbers in the PlayerStats on the same object.
class PlayerStatsTracking : public MonoSingleton<PlayerStatsTracking> {
public:
    // Counts a visit to this zone.
    static void EnterZone(int zoneIndex);
    static void EnterSetPiece(TrackPieceType type);
    static void JumpOverObstacle(const Object& obstacle);
    static void VriskThroughObstacle(const Object& obstacle);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void CountAirTime();
    void CountDistance(float metres);
    void CountScore();
    int CountBankedRings(); // returns how many rings have been banked since the last call
    void CountDay();
    void Event_OnNewGameAboutToStart();
    void Event_OnContinueGameOk(bool /*freeRevive*/);
    void Event_OnGameFinished();
    void Event_RunCancelled();
    void Event_OnZoltStumble();
    void Event_OnRingExplosion();
    void Event_OnJump();
    void Event_OnStrafe();
    void Event_OnBossDefeated();
    void Event_OnRingStreakCompleted(int /*length*/, float /*first*/, float /*last*/);
    void Event_OnRingBankRequest();
    void Event_OnRingsAwarded(const RingStorage::RingsParams& award);
    void Event_OnVriskMeterFilled() { PlayerStats::SetVriskMeterFilled(true); }
    void Event_OnEnemyKilled(const Enemy& enemy, EnemyKill kill);
    void Event_PowerUpLeveledUp(PowerUpType powerUp);

    // The names of plant pots and totems begin with these texts.
    std::vector<std::string> m_plantpotObjectNames, m_totemObjectNames;

    // Values from the previous update, for detecting changes.
    int m_previousRingsBanked = 0, m_previousLane = 0;
    float m_previousDistance = 0, m_partialTime = 0;
    std::int64_t m_previousScore = 0;

    DESCRIBE(PlayerStatsTracking, MonoSingleton<PlayerStatsTracking>, m_plantpotObjectNames, m_totemObjectNames)
};
