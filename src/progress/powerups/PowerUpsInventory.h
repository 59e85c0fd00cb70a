#pragma once
#include "core/collections/OrderedMap.h"
#include "core/systems/MonoSingleton.h"
#include "progress/powerups/PowerUpValues.h"

class ActiveProperties;

// Keeps the number and the level of the player's power-ups. The tuning data sets the costs of upgrades: see
// content/resources/GameData/BundledServerData.yaml. Lives in the game scene.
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
    // 0 if the tuning data doesn't contain the character.
    static int GetMinimumPowerUpLevel(PowerUpType type, std::string_view characterID);
    // 0 if the tuning data doesn't contain the character.
    static int GetMaximumPowerUpLevel(PowerUpType type, std::string_view characterID);
    // Applies an upgrade that the player has paid for, and gives the rewards for it.
    static void ModifyPowerUpLevel(PowerUpType type, std::string_view characterID, int increase,
                                   std::string_view currency, int price, int cardPrice);
    // Raises the level of a power-up, without rewards and analytics. Returns false if the level was already the
    // highest.
    static bool QZUpgrade(PowerUpType type, std::string_view characterID, int increase);

    // Duration in seconds for the running character, at the level that this power-up has now. 1 if the tuning data has
    // no value.
    static float Duration(PowerUpType type);
    // Duration in seconds for the running character, at the highest level of this power-up. 1 if the tuning data has no
    // value.
    static float LongestDuration(PowerUpType type);

    // Weight of rings when the content of a capsule is chosen at random.
    static float RingPickupChance() { return Instance()->m_ringPickupChance; }
    // Chooses at random how many rings a capsule holds: 10, 20, 50 or 100.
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
