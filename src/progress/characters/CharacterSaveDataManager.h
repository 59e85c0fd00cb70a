#pragma once
#include "core/systems/ISystem.h"
#include "progress/characters/CharacterSaveData.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Saves for each character whether it is unlocked, its cards and its power-ups. Application-wide system.
class CharacterSaveDataManager : public PlainSystem {
public:
    struct ForcedState {
        std::string_view characterID;
        bool unlocked;
    };
    static constexpr ForcedState ForcedCharacterUnlockStates[] = {{"Zolt", true}, {"Android", false}};
    static std::optional<bool> ForcedUnlockState(std::string_view characterID);

    // Returns the name under which the character is saved: "CharID_Zolt" for the id "Zolt". Returns nullopt for a blank
    // id.
    static std::optional<std::string> GetPropertyStoreIDForCharacterID(std::string_view characterID);
    // Returns nullopt if the property doesn't belong to a character.
    static std::optional<std::string> GetCharacterIDFromProperty(std::string_view propertyName);
    // Returns nullopt if the text isn't a valid record.
    static std::optional<CharacterSaveData> GetCharacterSaveDataFromJSON(std::string_view text);

    CharacterSaveDataManager();

    const CharacterSaveData& GetCharacterSaveData(std::string_view characterID) { return RecordOf(characterID); }

    bool GetCharacterUnlockState(std::string_view id) { return RecordOf(id).GetUnlockState(); }
    // Does nothing if ForcedUnlockState demands the opposite.
    void SetCharacterUnlockState(std::string_view id, bool unlocked);
    int GetCardsCollected(std::string_view id) { return RecordOf(id).GetCardsCollected(); }
    void SetsCardsCollected(std::string_view id, int total) { Modify(id).SetsCardsCollected(total); }
    int GetPowerUpCount(std::string_view id, PowerUpType type) { return RecordOf(id).GetPowerUpCount(type); }
    void SetPowerUpCount(std::string_view id, PowerUpType type, int count) { Modify(id).SetPowerUpCount(type, count); }
    int GetPowerUpLevel(std::string_view id, PowerUpType type) { return RecordOf(id).GetPowerUpLevel(type); }
    void IncreasePowerUpLevel(std::string_view id, PowerUpType type, int increase) {
        Modify(id).IncreasePowerUpLevel(type, increase);
    }

private:
    void InitialiseSystem();
    void ShutdownSystem();

    CharacterSaveData& RecordOf(std::string_view characterID);
    CharacterSaveData& Modify(std::string_view characterID);

    void LoadRecords(const ActiveProperties& properties);
    void LoadLegacyUnlocks(std::string_view text);
    void LoadLegacyPowerUp(PowerUpType type, std::string_view text);
    void LoadLegacyCards(std::string_view text);
    void ApplyPendingLegacyLevels();

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();
    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated);

    std::map<std::string, CharacterSaveData, std::less<>> m_records;
    std::set<std::string, std::less<>, Memory::Allocator<std::string>> m_modifiedIDs; // changed since the last save
    // Power-up levels from an older save. They are applied after the tuning data has loaded, because it sets the level
    // at which each character starts.
    std::map<std::pair<std::string_view, PowerUpType>, int> m_pendingLegacyLevels;
    Ref<const GameData> m_gameData;
};
