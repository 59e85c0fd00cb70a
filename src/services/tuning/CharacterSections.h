#pragma once
#include "common/PaymentMethod.h"
#include "common/messages/schema/CharacterMessages.h"
#include "services/tuning/PayloadNetworkMessage.h"
#include <map>
#include <memory>

// The sections of GameData that tune characters, their cards and their power-ups.

// One level of a power-up: how long it lasts, and what the upgrade from it costs and gives.
struct GameData_PowerUpLevel {
    // Both go by the first price that is set: star rings, gold rings, cards.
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

// A price table. Of two collections of one type the first counts.
struct GameData_PowerUps {
    const GameData_PowerUpCollection* GetPowerUpCollection(PowerUpType type) const;
    int GetLevelsPowerUpType(PowerUpType type) const;
    // Levels count from 0, and the last record serves all above it. None below 0, and without records.
    const GameData_PowerUpLevel* GetPowerUpLevel(PowerUpType type, int level) const;

    std::vector<GameData_PowerUpCollection> powerUpCollections;

    DESCRIBE(GameData_PowerUps, void, powerUpCollections)
};

using GameData_CharacterPowerUpLimits = GameServerAPI::GameDataCharacterPowerUpLimits;

// What the characters of one rarity have, unless they override it.
struct GameData_CharacterCardRaritySettings {
    CharacterCardRarity rarity = CharacterCardRarity::Common;
    int characterCardUnlockCost = 0;
    std::optional<GameData_PowerUps> powerUps;

    DESCRIBE(GameData_CharacterCardRaritySettings, void, rarity, characterCardUnlockCost, powerUps)
};

struct GameData_Character {
    using CardUnlockCost = GameServerAPI::GameDataCharacterOverrideUnlockCost;

    // Both are 0 for a power-up without limits.
    int GetMaximumLevelForPowerUp(PowerUpType type) const { return LimitsOf(type).maxLevel; }
    int GetStartingLevelForPowerup(PowerUpType type) const { return LimitsOf(type).startingLevel; }
    int GetCharacterCardUnlockCost() const;
    const GameData_PowerUps* GetPowerUpData() const; // may be none
    // Whether the power-up lasts longer with this character than with others of the same rarity.
    bool ExcelsAt(PowerUpType type) const;

    std::string uniqueId;
    CharacterCardRarity cardRarity = CharacterCardRarity::Common;
    bool limitedEdition = false, disableCardDrops = false;
    bool forceShow = false; // on the carousel even while locked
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
    // In the server's order.
    const std::vector<std::string>& CharacterIDs() const { return m_characterIDs; }
    // None for an unknown id, which the first of the two logs as an error. A record lasts until the next update.
    const GameData_Character* GetCharacterData(std::string_view id) const;
    const GameData_Character* FindCharacterData(std::string_view id) const;

    void Derive(const GameServerAPI::GameDataCharacters& message);

private:
    std::vector<std::string> m_characterIDs;
    std::map<std::string, GameData_Character, std::less<>> m_charactersById;

    DESCRIBE(GameData_Characters, void)
};

// How often the store sells character upgrades.
struct GameData_CharacterUpgrades : PlainSection<GameServerAPI::GameDataCharacterUpgrades, GameData_CharacterUpgrades> {
    GameData_CharacterUpgrades()
        : PlainSection({.timeWindowLengthHours = 3, .allowedUsesInTimeWindow = 5, .allowedPerCharacter = 2}) {}
};
