#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "progress/store/StorePurchases.h"

class ActiveProperties;
class CharacterSaveDataManager;
class GameData;
enum class GameDataTypes : int;
struct StoreEntry;

// Knows which characters the player has, and loads the chosen one into the game scene. Raises "CharacterLoaded" once
// the character is in place. Lives in the game scene.
class CharacterState : public MonoSingleton<CharacterState>, public IConditionalLogger {
public:
    static bool IsCharacterAvailableOnPlatform(std::string_view characterID);
    static bool CharacterUnlocked(std::string_view characterID);
    static void UnlockCharacter(std::string_view characterID, std::string_view reason);
    static CharacterSaveDataManager& GetCharacterSaveDataManager();

    void SyncCharacterState();               // unlocks characters bought in the store
    static void UpdateCharacterVisibility(); // hides characters that this Edition doesn't have

    // The character in the game scene. The player's choice for the next run is Carousel::FrontCharacterID.
    const std::string& ActiveCharacterID() const { return m_activeCharacterID; }

    // If loading fails, Characters::TitleCharacterID is loaded instead.
    void LoadCharacter(std::string characterID);
    // Sets the character that the game scene will show as soon as the character has loaded. IsDone and DownloadProgress
    // refer to this character.
    void SetCurrentCharacter(std::string_view characterID);
    // Stops waiting for the current character. Its bundle goes on loading, but the character isn't put into the game
    // scene.
    void BackgroundLoadCurrentCharacter() { SetCurrentCharacter({}); }

    // True once the current character has loaded or failed to load.
    bool IsDone() const { return CurrentEntry().m_isDone; }
    bool IsDownloadRequired() const { return CurrentEntry().m_isDownloadRequired; }
    float DownloadProgress() const { return CurrentEntry().m_downloadProgress; }
    const std::string& Error() const { return CurrentEntry().m_error; } // empty after a success

protected:
    void OnStart() override;

private:
    struct DownloadStateEntry {
        bool m_isDone = true, m_isDownloadRequired = false;
        float m_downloadProgress = 0;
        std::string m_error;
    };

    const DownloadStateEntry& CurrentEntry() const;
    bool IsInScene(std::string_view characterID) const;
    Routine Load(std::string characterID);
    void Refresh();

    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_OnStoreInitialised();
    void Event_OnGameDataLoaded(const ActiveProperties&) { Refresh(); }
    void Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated);
    void Event_MainMenuActive() { UpdateCharacterVisibility(); }

    std::string m_activeCharacterID, m_currentCharacter;
    std::map<std::string, DownloadStateEntry, std::less<>> m_downloadingCharacters;

    DESCRIBE(CharacterState, MonoSingleton<CharacterState>)
};
