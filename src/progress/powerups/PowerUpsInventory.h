#pragma once
#include "core/collections/OrderedMap.h"
#include "core/systems/MonoSingleton.h"
#include "progress/powerups/PowerUpValues.h"

class ActiveProperties;

// Knows which power-ups the player owns and how far they are upgraded, and is the only way to change either. It keeps
// the counts that all characters share; the others, and all levels, are in the characters' records. What an upgrade
// costs and brings is in the tuning: the lists at the top of content/resources/GameData/BundledServerData.yaml. One for
// the whole game; lives in the game scene, and the save is not loaded without it.
class PowerUpsInventory : public MonoSingleton<PowerUpsInventory> {
public:
    using enum PowerUpType;
    static constexpr std::array UpgradeablePowerUps{HeadStart, X2Multiplier, Shield, Magnet, VriskLength};
    static constexpr std::array CollectablePowerUps{Respawn,
                                                    Magnet,
                                                    HeadStart,
                                                    X2Multiplier,
                                                    DoubleRing,
                                                    SuperHeadStart,
                                                    Shield,
                                                    FreeRevive,
                                                    Booster_SpringBonus,
                                                    Booster_EnemyComboBonus,
                                                    Booster_RingStreakBonus,
                                                    Booster_ScoreMultiplier,
                                                    Booster_GoldenEnemy,
                                                    Powerpill};
    static constexpr std::array SharedPowerUps{Respawn,
                                               HeadStart,
                                               DoubleRing,
                                               SuperHeadStart,
                                               FreeRevive,
                                               Booster_SpringBonus,
                                               Booster_EnemyComboBonus,
                                               Booster_RingStreakBonus,
                                               Booster_ScoreMultiplier,
                                               Booster_GoldenEnemy};
    static constexpr int DefaultUpgradeSlots = 13;
    static constexpr int NumberOfUpgradables = UpgradeablePowerUps.size();
    static constexpr std::string_view SharedPowerUpsSaveData = "SharedPowerUpCount";

    static bool CanPowerUpBeCollected(PowerUpType type);
    static bool CanPowerUpBeUpgraded(PowerUpType type);
    static bool IsPowerUpForAllCharacters(PowerUpType type);

    static int GetPowerUpCount(PowerUpType type, std::string_view characterID);
    static void ModifyPowerUpCount(PowerUpType type, std::string_view characterID, int change, std::string_view reason,
                                   std::string_view storeID, bool isBooster);

    static int GetPowerUpLevel(PowerUpType type, std::string_view characterID);
    // Both are 0 for a character that the game's tuning does not know.
    static int GetMinimumPowerUpLevel(PowerUpType type, std::string_view characterID);
    static int GetMaximumPowerUpLevel(PowerUpType type, std::string_view characterID);
    // An upgrade that the player has paid for, with its rewards.
    static void ModifyPowerUpLevel(PowerUpType type, std::string_view characterID, int increase,
                                   std::string_view currency, int price, int cardPrice);
    // Without rewards or reports. False if the level has not risen.
    static bool QZUpgrade(PowerUpType type, std::string_view characterID, int increase);

    // Seconds that it lasts for the running character, at his own level or at the last one; 1 where the tuning is
    // silent.
    static float Duration(PowerUpType type);
    static float LongestDuration(PowerUpType type);

    // A random capsule holds rings with this weight; then 10, 20, 50 or 100 of them.
    static float RingPickupChance() { return Instance()->m_ringPickupChance; }
    static int GetRingsForRingsPickup();

protected:
    void OnStart() override;

private:
    struct Account {
        PowerUpValues counts;
        bool dirty = false;
    };

    static void LoadOlderSave(const ActiveProperties& properties);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    float m_ringPickupChance = 30;
    float m_ringPickupChance10 = 25, m_ringPickupChance20 = 25, m_ringPickupChance50 = 25, m_ringPickupChance100 = 25;

    OrderedMap<int, float> m_ringDropChanceWeightings;

    DESCRIBE(PowerUpsInventory, MonoSingleton<PowerUpsInventory>, m_ringPickupChance, m_ringPickupChance10,
             m_ringPickupChance20, m_ringPickupChance50, m_ringPickupChance100)
};
