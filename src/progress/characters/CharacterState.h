#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "progress/store/StorePurchases.h"

class ActiveProperties;
class CharacterSaveDataManager;
class GameData;
enum class GameDataTypes : int;
struct StoreEntry;

// Knows which characters the player has, and puts the chosen one into the game scene; "CharacterLoaded" tells when he
// is in. One that fails to load is replaced by the title character. Lives in the game scene.
class CharacterState : public MonoSingleton<CharacterState>, public IConditionalLogger {
public:
    static bool IsCharacterAvailableOnPlatform(std::string_view characterID);
    static bool CharacterUnlocked(std::string_view characterID);
    static void UnlockCharacter(std::string_view characterID, std::string_view reason);
    static CharacterSaveDataManager& GetCharacterSaveDataManager();

    void SyncCharacterState();               // unlocks those that were bought in the store
    static void UpdateCharacterVisibility(); // hides in the store those that the Edition leaves out

    // The one whose scene is in. The player's choice is the Carousel's.
    const std::string& ActiveCharacterID() const { return m_activeCharacterID; }

    void LoadCharacter(std::string characterID);
    void SetCurrentCharacter(std::string_view characterID) { m_currentCharacter = characterID; } // who is waited for
    // Stops waiting: his bundle goes on loading, and the scene stays as it is.
    void BackgroundLoadCurrentCharacter() { SetCurrentCharacter({}); }

    // Of the one who is waited for.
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
