#pragma once
#include "common/messages/AnimalFriendType.h"
#include "core/systems/ISystem.h"
#include "progress/stats/EnemyKill.h"
#include "progress/stats/TrackEntityKind.h"
#include <variant>

// Tells the missions what the runner does, such as a jump or a defeated enemy. Stores nothing. Application-wide system.
class StatListener : public PlainSystem {
public:
    ENUMERATION(StatType, Invalid = -1, RunDistance, DestroyEnemies, Roll, Jump, SpringJump, ScorePoints, Vrisk,
                DefeatBoss, RescueAnimals, JumpObstacles, CollectRings, CollectPowerUps, Count)

    // A StatCallback gets a list of these values. The first value is always an amount (int or float). Further values
    // give details, such as the kind of a defeated enemy.
    using StatData = std::variant<int, float, std::string_view, TrackEntityKind, EnemyKill, AnimalFriendType>;
    using Payload = std::span<const StatData>;
    using StatCallback = Callback<void(Payload)>;

    // The newest callback is called first.
    void RegisterForStat(StatType type, StatCallback callback);
    // Takes effect at once, even while the callbacks are being called.
    void UnregisterForStat(StatType type, StatCallback callback);

    static void InvokeStat(StatType type, int amount = 1) { Send(type, amount); }
    static void InvokeStat(StatType type, float amount) { Send(type, amount); }
    static void InvokeStat(StatType type, std::string_view text) { Send(type, 1, text); }
    static void InvokeStat(StatType type, TrackEntityKind kind) { Send(type, 1, kind); }
    static void InvokeStat(StatType type, AnimalFriendType animal) { Send(type, 1, animal); }
    static void InvokeStat(StatType type, TrackEntityKind enemy, EnemyKill kill) { Send(type, 1, kill, enemy); }

    // Returns false and logs an error if `type` isn't one of the `supported` types.
    static bool ValidateStatType(StatType type, std::span<const StatType> supported);
    // Returns false and logs an error if the payload contains neither an int nor a float.
    static bool ValidateData(StatType type, Payload payload);

private:
    static void Send(StatType type, auto... data) { CommonInvokeStatCallback(type, std::array{StatData(data)...}); }
    static void CommonInvokeStatCallback(StatType type, Payload payload);

    std::array<std::optional<std::vector<StatCallback>>, int(StatType::Count)> m_statCallbacks;
    int m_deliveries = 0; // number of reports that are being delivered; until it is 0, no callback may be erased
};
