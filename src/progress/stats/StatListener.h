#pragma once
#include "common/messages/Enumerations.h"
#include "core/systems/ISystem.h"
#include "progress/stats/EnemyKill.h"
#include "progress/stats/TrackEntityKind.h"
#include <variant>

// Carries what happens in a run to the missions, at once and without a history. A system of the application; what is
// sent while there is none is dropped.
class StatListener : public PlainSystem {
public:
    ENUMERATION(StatType, Invalid = -1, RunDistance, DestroyEnemies, Roll, Jump, SpringJump, ScorePoints, Vrisk,
                DefeatBoss, RescueAnimals, JumpObstacles, CollectRings, CollectPowerUps, Count)

    // A payload begins with its amount, an int or a float, and lasts as long as the call.
    using StatData = std::variant<int, float, std::string_view, TrackEntityKind, EnemyKill, AnimalFriendType>;
    using Payload = std::span<const StatData>;
    using StatCallback = Callback<void(Payload)>;

    // The last to register hears first. One that is removed during a delivery is not called any more.
    void RegisterForStat(StatType type, StatCallback callback);
    void UnregisterForStat(StatType type, StatCallback callback);

    static void InvokeStat(StatType type, int amount = 1) { Send(type, amount); }
    static void InvokeStat(StatType type, float amount) { Send(type, amount); }
    static void InvokeStat(StatType type, std::string_view text) { Send(type, 1, text); }
    static void InvokeStat(StatType type, TrackEntityKind kind) { Send(type, 1, kind); }
    static void InvokeStat(StatType type, AnimalFriendType animal) { Send(type, 1, animal); }
    static void InvokeStat(StatType type, TrackEntityKind enemy, EnemyKill kill) { Send(type, 1, kill, enemy); }

    // For developers: each logs what is wrong.
    static bool ValidateStatType(StatType type, std::span<const StatType> supported);
    static bool ValidateData(StatType type, Payload payload);

private:
    static void Send(StatType type, auto... data) { CommonInvokeStatCallback(type, std::array{StatData(data)...}); }
    static void CommonInvokeStatCallback(StatType type, Payload payload);

    std::array<std::optional<std::vector<StatCallback>>, int(StatType::Count)> m_statCallbacks;
    int m_deliveries = 0; // under way; the lists keep their order meanwhile
};
