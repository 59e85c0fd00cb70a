/*
 * Holds the decoded character settings as plain structs whose members start at zero, false or
 * empty. Single nested messages are optionals, so code must test them before use, and repeated
 * ones are lists. Each struct's s_type is the table that connects its members to the message
 * fields, so a new member also needs a row there.
 */
#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "common/messages/Message.h"
#include "common/messages/PowerUpType.h"

// Messages that configure characters, their cards and their power-ups.
namespace GameServerAPI {

// No member tells the number of the level. Only the position in powerUpLevels does, so the order
// of that list must be kept.
struct GameDataPowerUpLevel {
    bool costRewardedVideo = false;
    int costKorvex = 0;
    int costGoldRings = 0;
    int costCharacterCards = 0;
    int rewardXP = 0;
    int rewardGems = 0;
    int rewardKorvex = 0;
    float durationSeconds = 0;
    static const MessageType s_type;
};

struct GameDataPowerUpCollection {
    // Starts at zero, which is Respawn and not None, since None is -1. A value that was never set
    // therefore looks like a real power-up.
    PowerUpType powerUpType{};
    MessageList<GameDataPowerUpLevel> powerUpLevels;
    static const MessageType s_type;
};

struct GameDataPowerUps {
    MessageList<GameDataPowerUpCollection> powerUpCollections;
    static const MessageType s_type;
};

struct GameDataDefaultRaritySetting {
    CharacterCardRarity rarity{};
    std::optional<GameDataPowerUps> powerUps;
    int characterCardUnlockCost = 0;
    static const MessageType s_type;
};

struct GameDataCharacterPowerUpLimits {
    PowerUpType powerUpType{};
    int maxLevel = 0;
    int startingLevel = 0;
    static const MessageType s_type;
};

// As a message of its own, the cost can be absent. An override of 0 thus differs from having no
// override, which a plain int could not express.
struct GameDataCharacterOverrideUnlockCost {
    int unlockCost = 0;
    static const MessageType s_type;
};

struct GameDataCharacter {
    // Can be empty in this type although its row is marked required, so test it before use.
    std::optional<std::string> uniqueId;
    CharacterCardRarity cardRarity{};
    MessageList<GameDataCharacterPowerUpLimits> powerUpLimits;
    std::optional<GameDataPowerUps> overridePowerUps;
    std::optional<GameDataCharacterOverrideUnlockCost> overrideCardUnlockCost;
    bool limitedEdition = false;
    bool disableCardDrops = false;
    bool forceShow = false;
    static const MessageType s_type;
};

struct GameDataCharacters {
    MessageList<GameDataDefaultRaritySetting> defaultRaritySettings;
    MessageList<GameDataCharacter> characters;
    static const MessageType s_type;
};

struct GameDataCharacterUpgrades {
    float timeWindowLengthHours = 0;
    int allowedUsesInTimeWindow = 0;
    int allowedPerCharacter = 0;
    static const MessageType s_type;
};

}
