#include "progress/characters/CharacterSaveDataManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "core/systems/ProcessManager.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "services/tuning/GameData.h"

namespace {

constexpr std::string_view propertyPrefix = "CharID_", legacyUnlocksProperty = "CharacterState";

// The saved property in which older versions of the game kept the cards of all characters.
struct LegacyCardRecord {
    struct Inventory {
        // One number for each character. High 32 bits: index in Characters::LegacyCharacterValues. Low 32 bits: number
        // of cards.
        std::vector<std::int64_t> m_valuesToSerialize;

        DESCRIBE(Inventory, void, m_valuesToSerialize)
    };

    Inventory m_cardInventory;

    DESCRIBE(LegacyCardRecord, void, m_cardInventory)
};

}

std::optional<bool> CharacterSaveDataManager::ForcedUnlockState(std::string_view characterID) {
    for (const ForcedState& forced : ForcedCharacterUnlockStates)
        if (forced.characterID == characterID) return forced.unlocked;
    return {};
}

std::optional<std::string> CharacterSaveDataManager::GetPropertyStoreIDForCharacterID(std::string_view characterID) {
    if (IsBlank(characterID)) return {};
    return fmt::format("{}{}", propertyPrefix, characterID);
}

std::optional<std::string> CharacterSaveDataManager::GetCharacterIDFromProperty(std::string_view propertyName) {
    if (!propertyName.starts_with(propertyPrefix)) return {};
    propertyName.remove_prefix(propertyPrefix.size());
    if (IsBlank(propertyName)) return {};
    return std::string(propertyName);
}

std::optional<CharacterSaveData> CharacterSaveDataManager::GetCharacterSaveDataFromJSON(std::string_view text) {
    Result<CharacterSaveData> record = JSONRecord::Read<CharacterSaveData>(text);
    if (!record) return {};
    return std::move(*record);
}

CharacterSaveDataManager::CharacterSaveDataManager() {
    using Self = CharacterSaveDataManager;
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Self::InitialiseSystem>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Self::ShutdownSystem>(this));
}

void CharacterSaveDataManager::InitialiseSystem() {
    using Self = CharacterSaveDataManager;
    LoadEvent::RegisterRoot(this, &Self::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Self::Event_GameDataUpdated);
}

void CharacterSaveDataManager::ShutdownSystem() {
    LoadEvent::UnregisterInterest(this);
    EventDispatch::UnregisterAllInterest(this);
}

void CharacterSaveDataManager::SetCharacterUnlockState(std::string_view id, bool unlocked) {
    if (ForcedUnlockState(id).value_or(unlocked) == unlocked) Modify(id).SetUnlockState(unlocked);
}

CharacterSaveData& CharacterSaveDataManager::RecordOf(std::string_view characterID) {
    if (const auto found = m_records.find(characterID); found != m_records.end()) return found->second;
    CharacterSaveData& record = m_records[std::string(characterID)];
    record.CharacterID = characterID;
    return record;
}

CharacterSaveData& CharacterSaveDataManager::Modify(std::string_view characterID) {
    if (!m_modifiedIDs.contains(characterID)) m_modifiedIDs.emplace(characterID);
    return RecordOf(characterID);
}

// Reads the saved record of each character. Then adds data that older versions of the game saved in other properties.
void CharacterSaveDataManager::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    LoadRecords(properties);
    LoadLegacyUnlocks(properties.GetString(legacyUnlocksProperty));

    m_pendingLegacyLevels.clear();
    for (const auto& [name, type] : EnumerationOf<PowerUpType>().Members())
        if (type >= 0) LoadLegacyPowerUp(PowerUpType(type), properties.GetString(name));
    ApplyPendingLegacyLevels();

    LoadLegacyCards(properties.GetString(CharacterCardSystem::PropertyStoreCharacterCardSystemSaveData));
    for (const auto& [id, unlocked] : ForcedCharacterUnlockStates) SetCharacterUnlockState(id, unlocked);
}

void CharacterSaveDataManager::LoadRecords(const ActiveProperties& properties) {
    m_records.clear();
    for (const PropertyList::Property& property : properties.properties) {
        const std::optional<std::string> id = GetCharacterIDFromProperty(property.name);
        std::optional<CharacterSaveData> record = id ? GetCharacterSaveDataFromJSON(property.value) : std::nullopt;
        if (!record) continue;
        record->CharacterID = *id;
        m_records.insert_or_assign(*id, std::move(*record));
    }
}

// `text` has one digit for each character, in the order of LegacyCharacterValues. The digit is '1' if the character is
// unlocked.
void CharacterSaveDataManager::LoadLegacyUnlocks(std::string_view text) {
    for (std::size_t position = 0; position < text.size(); ++position)
        if (const std::string_view id = Characters::AtLegacyPosition(position); text[position] == '1' && !id.empty())
            SetCharacterUnlockState(id, true);
}

// Reads power-ups from an old save. `text` contains two numbers for each playable character: how many power-ups of this
// type the character has, and their level.
void CharacterSaveDataManager::LoadLegacyPowerUp(PowerUpType type, std::string_view text) {
    const bool hasCount = !PowerUpsInventory::IsPowerUpForAllCharacters(type);
    const bool hasLevel = PowerUpsInventory::CanPowerUpBeUpgraded(type);
    const std::vector<std::string> fields = Split(text, ',');
    for (std::size_t position = 0; 2 * position + 1 < fields.size(); ++position) {
        const std::string_view id = Characters::AtLegacyPosition(position);
        if (id.empty()) continue;
        const auto count = ParseNumber<int>(fields[2 * position]), level = ParseNumber<int>(fields[2 * position + 1]);
        if (hasCount && count) SetPowerUpCount(id, type, *count);
        if (hasLevel && level && GetCharacterUnlockState(id)) m_pendingLegacyLevels[{id, type}] = *level;
    }
}

void CharacterSaveDataManager::LoadLegacyCards(std::string_view text) {
    const LegacyCardRecord record = JSONRecord::Read<LegacyCardRecord>(text).value_or(LegacyCardRecord());
    for (const std::int64_t packed : record.m_cardInventory.m_valuesToSerialize)
        if (const std::string_view id = Characters::AtLegacyPosition(packed >> 32); !id.empty())
            SetsCardsCollected(id, std::int32_t(packed));
}

void CharacterSaveDataManager::ApplyPendingLegacyLevels() {
    if (!m_gameData || !m_gameData->IsInitialised()) return;
    for (const auto& [key, level] : std::exchange(m_pendingLegacyLevels, {})) {
        const auto [id, type] = key;
        const int reached = std::max(GetPowerUpLevel(id, type), PowerUpsInventory::GetMinimumPowerUpLevel(type, id));
        if (level > reached) IncreasePowerUpLevel(id, type, level - reached);
    }
}

void CharacterSaveDataManager::Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated) {
    m_gameData = gameData;
    if (typeUpdated == GameDataTypes::Server) ApplyPendingLegacyLevels();
}

void CharacterSaveDataManager::Event_OnGameDataSaveRequest() {
    for (const std::string& id : std::exchange(m_modifiedIDs, {})) {
        const auto record = m_records.find(id);
        const std::optional<std::string> property = GetPropertyStoreIDForCharacterID(id);
        if (record == m_records.end() || !property) continue;
        if (record->second.AreValuesDefault()) PropertyStore::Remove(*property);
        else StoreRecord(*property, record->second);
    }
}
