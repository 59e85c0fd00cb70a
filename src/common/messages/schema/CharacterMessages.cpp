/*
 * Defines the field tables for character, card and power-up settings. They form a tree:
 * GameDataCharacters holds the settings for each rarity and the characters, and both of these can
 * hold a GameDataPowerUps, which leads through collections to single levels. The names must keep
 * matching the receivers' fields, as NetworkMessageUtils copies by name.
 */
#include "common/messages/schema/CharacterMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType GameDataPowerUpLevel::s_type(0xF9A009E0, MessageFields<GameDataPowerUpLevel>{
    {0, "CostRewardedVideo", &GameDataPowerUpLevel::costRewardedVideo},
    {1, "CostKorvex", &GameDataPowerUpLevel::costKorvex},
    {2, "CostGoldRings", &GameDataPowerUpLevel::costGoldRings},
    {3, "CostCharacterCards", &GameDataPowerUpLevel::costCharacterCards},
    {4, "RewardXP", &GameDataPowerUpLevel::rewardXP},
    {5, "RewardGems", &GameDataPowerUpLevel::rewardGems},
    {6, "RewardKorvex", &GameDataPowerUpLevel::rewardKorvex},
    {7, "DurationSeconds", &GameDataPowerUpLevel::durationSeconds},
});

// The type and its levels belong together: a level does not say which power-up it is for, so it
// loses its meaning outside its collection.
const MessageType GameDataPowerUpCollection::s_type(0x7589D9C2, MessageFields<GameDataPowerUpCollection>{
    {0, "PowerUpType", &GameDataPowerUpCollection::powerUpType},
    {1, "PowerUpLevels", &GameDataPowerUpCollection::powerUpLevels, required},
});

const MessageType GameDataPowerUps::s_type(0x6CCBFCEF, MessageFields<GameDataPowerUps>{
    {0, "PowerUpCollections", &GameDataPowerUps::powerUpCollections, required},
});

// Uses the same GameDataPowerUps message as OverridePowerUps in GameDataCharacter, so a change to
// the power-up tables affects both the rarity settings and the characters.
const MessageType GameDataDefaultRaritySetting::s_type(0x12BDFA60, MessageFields<GameDataDefaultRaritySetting>{
    {0, "Rarity", &GameDataDefaultRaritySetting::rarity},
    {1, "PowerUps", &GameDataDefaultRaritySetting::powerUps, required},
    {2, "CharacterCardUnlockCost", &GameDataDefaultRaritySetting::characterCardUnlockCost},
});

// Links to a GameDataPowerUpCollection by PowerUpType alone. Nothing in the tables checks that a
// collection for that type exists or has as many levels as MaxLevel.
const MessageType GameDataCharacterPowerUpLimits::s_type(0x1E49E80B, MessageFields<GameDataCharacterPowerUpLimits>{
    {0, "PowerUpType", &GameDataCharacterPowerUpLimits::powerUpType},
    {1, "MaxLevel", &GameDataCharacterPowerUpLimits::maxLevel},
    {2, "StartingLevel", &GameDataCharacterPowerUpLimits::startingLevel},
});

const MessageType GameDataCharacterOverrideUnlockCost::s_type(0xEB02FCAA, MessageFields<GameDataCharacterOverrideUnlockCost>{
    {0, "UnlockCost", &GameDataCharacterOverrideUnlockCost::unlockCost},
});

// Both override rows lack the required rule, because a character without its own values is normal.
// CardRarity is what connects such a character to an entry of DefaultRaritySettings.
const MessageType GameDataCharacter::s_type(0x578E87AD, MessageFields<GameDataCharacter>{
    {0, "UniqueId", &GameDataCharacter::uniqueId, required},
    {1, "CardRarity", &GameDataCharacter::cardRarity},
    {2, "PowerUpLimits", &GameDataCharacter::powerUpLimits, required},
    {3, "OverridePowerUps", &GameDataCharacter::overridePowerUps},
    {4, "OverrideCardUnlockCost", &GameDataCharacter::overrideCardUnlockCost},
    {5, "LimitedEdition", &GameDataCharacter::limitedEdition},
    {6, "DisableCardDrops", &GameDataCharacter::disableCardDrops},
    {7, "ForceShow", &GameDataCharacter::forceShow},
});

// Characters refer to the rarity settings by value and not by position, so the order of the two
// lists need not correspond.
const MessageType GameDataCharacters::s_type(0x9A426E66, MessageFields<GameDataCharacters>{
    {0, "DefaultRaritySettings", &GameDataCharacters::defaultRaritySettings, required},
    {1, "Characters", &GameDataCharacters::characters, required},
});

// The first two fields work as a pair: AllowedUsesInTimeWindow counts uses within a window of
// TimeWindowLengthHours. AllowedPerCharacter is a separate number.
const MessageType GameDataCharacterUpgrades::s_type(0x8B0B98A4, MessageFields<GameDataCharacterUpgrades>{
    {0, "TimeWindowLengthHours", &GameDataCharacterUpgrades::timeWindowLengthHours},
    {1, "AllowedUsesInTimeWindow", &GameDataCharacterUpgrades::allowedUsesInTimeWindow},
    {2, "AllowedPerCharacter", &GameDataCharacterUpgrades::allowedPerCharacter},
});
// clang-format on

}
