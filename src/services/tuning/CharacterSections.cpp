#include "services/tuning/CharacterSections.h"
#include "common/messages/NetworkMessageUtils.h"
#include "common/messages/schema/CharacterMessages.h"
#include "core/logging/QVOutput.h"

using NetworkMessageUtils::CopyNetworkDataToObjectInstance;

PaymentMethod GameData_PowerUpLevel::GetPaymentMethod() const {
    if (costKorvex > 0) return PaymentMethod::StarRings;
    return costGoldRings > 0 ? PaymentMethod::Rings : PaymentMethod::CharacterCards;
}

int GameData_PowerUpLevel::GetUpgradeCost() const {
    if (costKorvex > 0) return costKorvex;
    return costGoldRings > 0 ? costGoldRings : costCharacterCards;
}

const GameData_PowerUpCollection* GameData_PowerUps::GetPowerUpCollection(PowerUpType type) const {
    const auto found = std::ranges::find(powerUpCollections, type, &GameData_PowerUpCollection::powerUpType);
    return found == powerUpCollections.end() ? nullptr : &*found;
}

int GameData_PowerUps::GetLevelsPowerUpType(PowerUpType type) const {
    const GameData_PowerUpCollection* collection = GetPowerUpCollection(type);
    return collection ? int(collection->powerUpLevels.size()) : 0;
}

const GameData_PowerUpLevel* GameData_PowerUps::GetPowerUpLevel(PowerUpType type, int level) const {
    const int index = std::min(level, GetLevelsPowerUpType(type) - 1);
    return index < 0 ? nullptr : &GetPowerUpCollection(type)->powerUpLevels[index];
}

int GameData_Character::GetCharacterCardUnlockCost() const {
    return overrideCardUnlockCost ? overrideCardUnlockCost->unlockCost : defaultRaritySettings->characterCardUnlockCost;
}

const GameData_PowerUps* GameData_Character::GetPowerUpData() const {
    const std::optional<GameData_PowerUps>& table =
        overridePowerUps ? overridePowerUps : defaultRaritySettings->powerUps;
    return table ? &*table : nullptr;
}

// If there are two records for one power-up, the last counts.
GameData_CharacterPowerUpLimits GameData_Character::LimitsOf(PowerUpType type) const {
    for (const GameData_CharacterPowerUpLimits& limits : std::views::reverse(powerUpLimits))
        if (limits.powerUpType == type) return limits;
    return {};
}

const GameData_Character* GameData_Characters::GetCharacterData(std::string_view id) const {
    const GameData_Character* character = FindCharacterData(id);
    if (!character) QVOutput::LogError("Unable to find character data for ID {}.", id);
    return character;
}

const GameData_Character* GameData_Characters::FindCharacterData(std::string_view id) const {
    const auto found = m_charactersById.find(id);
    return found == m_charactersById.end() ? nullptr : &found->second;
}

namespace {

using SettingsByRarity = std::map<CharacterCardRarity, std::shared_ptr<GameData_CharacterCardRaritySettings>>;

SettingsByRarity ReadRaritySettings(const GameServerAPI::GameDataCharacters& message) {
    SettingsByRarity settings;
    for (const auto* sent : PresentIn(message.defaultRaritySettings)) {
        settings[sent->rarity] = std::make_shared<GameData_CharacterCardRaritySettings>();
        CopyNetworkDataToObjectInstance(*settings[sent->rarity], *sent);
    }
    return settings;
}

}

void GameData_Characters::Derive(const GameServerAPI::GameDataCharacters& message) {
    const SettingsByRarity settings = ReadRaritySettings(message);
    m_characterIDs.clear();
    m_charactersById.clear();
    for (const auto* sent : PresentIn(message.characters)) {
        if (!sent->uniqueId || !settings.contains(sent->cardRarity)) {
            QVOutput::LogError(
                "Character \"{}\" of rarity {} is left out: it needs an id, and its rarity needs settings.",
                sent->uniqueId.value_or(""), ToText(sent->cardRarity));
            continue;
        }
        GameData_Character character{.defaultRaritySettings = settings.at(sent->cardRarity)};
        CopyNetworkDataToObjectInstance(character, *sent);
        m_characterIDs.push_back(*sent->uniqueId);
        m_charactersById.insert_or_assign(*sent->uniqueId, std::move(character));
    }
}
