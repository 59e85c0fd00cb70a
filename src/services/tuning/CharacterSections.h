#pragma once
#include "common/PaymentMethod.h"
#include "common/messages/schema/CharacterMessages.h"
#include "services/tuning/PayloadNetworkMessage.h"
#include <map>
#include <memory>

// One level of a power-up: its duration, and the price and the rewards of the upgrade to the next level.
struct GameData_PowerUpLevel {
    // Returns the currency of the upgrade's price. If several prices are set, star rings come before gold rings, and
    // gold rings before character cards.
    PaymentMethod GetPaymentMethod() const;
    int GetUpgradeCost() const;

    bool costRewardedVideo = false;
    int costKorvex = 0, costGoldRings = 0, costCharacterCards = 0;
    int rewardXP = 0, rewardGems = 0, rewardKorvex = 0;
    float durationSeconds = 0;

    DESCRIBE(GameData_PowerUpLevel, void, costRewardedVideo, costKorvex, costGoldRings, costCharacterCards, rewardXP,
             rewardGems, rewardKorvex, durationSeconds)
};

struct GameData_PowerUpCollection {
    PowerUpType powerUpType = PowerUpType::None;
    std::vector<GameData_PowerUpLevel> powerUpLevels;

    DESCRIBE(GameData_PowerUpCollection, void, powerUpType, powerUpLevels)
};

// Levels and prices of all power-ups. If a type of power-up is listed twice, the first entry counts.
struct GameData_PowerUps {
    const GameData_PowerUpCollection* GetPowerUpCollection(PowerUpType type) const;
    int GetLevelsPowerUpType(PowerUpType type) const;
    // Levels count from 0. Levels above the last record use the last record. Returns null for a negative level, or if
    // there are no records.
    const GameData_PowerUpLevel* GetPowerUpLevel(PowerUpType type, int level) const;

    std::vector<GameData_PowerUpCollection> powerUpCollections;

    DESCRIBE(GameData_PowerUps, void, powerUpCollections)
};

struct GameData_CharacterPowerUpLimits {
    PowerUpType powerUpType = PowerUpType::None;
    int maxLevel = 0, startingLevel = 0;

    DESCRIBE(GameData_CharacterPowerUpLimits, void, powerUpType, maxLevel, startingLevel)
};

// Settings for all characters of one rarity. A character can override them.
struct GameData_CharacterCardRaritySettings {
    CharacterCardRarity rarity = CharacterCardRarity::Common;
    int characterCardUnlockCost = 0;
    std::optional<GameData_PowerUps> powerUps;

    DESCRIBE(GameData_CharacterCardRaritySettings, void, rarity, characterCardUnlockCost, powerUps)
};

struct GameData_Character {
    using CardUnlockCost = GameServerAPI::GameDataCharacterOverrideUnlockCost;

    // If `powerUpLimits` has no entry for the power-up, the maximum level and the starting level are 0.
    int GetMaximumLevelForPowerUp(PowerUpType type) const { return LimitsOf(type).maxLevel; }
    int GetStartingLevelForPowerup(PowerUpType type) const { return LimitsOf(type).startingLevel; }
    int GetCharacterCardUnlockCost() const;
    const GameData_PowerUps* GetPowerUpData() const; // null if neither the character nor its rarity has power-up data

    std::string uniqueId;
    CharacterCardRarity cardRarity = CharacterCardRarity::Common;
    bool limitedEdition = false, disableCardDrops = false;
    bool forceShow = false; // shown on the character carousel even while locked
    std::optional<GameData_PowerUps> overridePowerUps;
    std::optional<CardUnlockCost> overrideCardUnlockCost;
    std::vector<GameData_CharacterPowerUpLimits> powerUpLimits;
    std::shared_ptr<const GameData_CharacterCardRaritySettings> defaultRaritySettings;

private:
    GameData_CharacterPowerUpLimits LimitsOf(PowerUpType type) const;

    DESCRIBE(GameData_Character, void, uniqueId, cardRarity, limitedEdition, disableCardDrops, forceShow,
             overridePowerUps, overrideCardUnlockCost, powerUpLimits)
};

class GameData_Characters : public PayloadNetworkMessage<GameServerAPI::GameDataCharacters, GameData_Characters> {
public:
    // Ids of all characters, in the server's order.
    const std::vector<std::string>& CharacterIDs() const { return m_characterIDs; }
    // Returns null and logs an error for an unknown id. The record is valid until GameData changes.
    const GameData_Character* GetCharacterData(std::string_view id) const;
    // Returns null for an unknown id. The record is valid until GameData changes.
    const GameData_Character* FindCharacterData(std::string_view id) const;

    void Derive(const GameServerAPI::GameDataCharacters& message);

private:
    std::vector<std::string> m_characterIDs;
    std::map<std::string, GameData_Character, std::less<>> m_charactersById;

    DESCRIBE(GameData_Characters, void)
};

// Limits how often the store sells character upgrades.
struct GameData_CharacterUpgrades : PlainSection<GameServerAPI::GameDataCharacterUpgrades, GameData_CharacterUpgrades> {
    GameData_CharacterUpgrades()
        : PlainSection({.timeWindowLengthHours = 3, .allowedUsesInTimeWindow = 5, .allowedPerCharacter = 2}) {}
};
