#pragma once
#include "progress/characters/Characters.h"
#include "progress/characters/ContentManager.h"

struct StoreEntry;

struct CharacterItem : ContentItem {
    SerialisedCharacter m_character;
    std::string m_localisedNameID;
    std::string m_storeID;      // empty if the character isn't sold
    std::string m_contentSetID; // empty if runs with this character have the usual enemies and sounds

    DESCRIBE(CharacterItem, ContentItem, m_character, m_localisedNameID, m_storeID, m_contentSetID)
};

// Knows the names and bundles of all playable characters, and replaces the character in the game scene. Raises
// "CharacterUnloadStart" and "CharacterUnloaded" when the old character is removed.
class CharacterContentManager : public ContentManager<CharacterContentManager, CharacterItem> {
public:
    static constexpr std::string_view CHARACTER_CONTAINER_TAG = "TopLevelZolt",
                                      LOADED_CHARACTER_TAG = "CharacterImportRoot";

    static void Editor_AddCharacterItem(const CharacterItem&) {} // does nothing: the list is set in the content files

    static const CharacterItem* GetCharacterItemById(std::string_view characterID);
    static std::string_view GetReferenceNameByID(std::string_view characterID);
    static std::string_view GetBundleNameByID(std::string_view characterID);
    static std::string_view GetLocalisedNameID(std::string_view characterID);
    static std::string GetLocalisedName(std::string_view characterID);
    static std::string_view GetStoreIDForCharacter(std::string_view characterID);
    static std::string_view GetCharacterIDFromStoreID(std::string_view storeID);
    static bool GetIsInMemory(std::string_view characterID);
    static bool IsBird(std::string_view characterID);

    using ContentManager::RequestContent;
    void RequestContent(const StoreEntry& entry); // loads a newly bought character

    // Functions that are called after a character has been placed in the game scene, or removed from it.
    struct SceneListeners {
        Listeners<> onPlaced, onRemoved;
    };
    static SceneListeners& OnScene() { return Shared<SceneListeners>(); }

    const std::string& CurrentlyLoadedCharacter() const { return m_currentlyLoadedCharacter; }
    // Loads the character's bundle, and then replaces the character in the game scene. If SetWaitingCharacter has
    // meanwhile been called with another id, the scene stays as it is.
    RoutineOf<Result<>> LoadCharacter(std::string characterID, OnProgress onProgress = {});
    void SetWaitingCharacter(std::string_view characterID) { m_waitingToLoadCharacter = characterID; }
    Routine UnloadCharacter();

private:
    RoutineOf<Result<>> SwapIn(CharacterItem item);
    Result<> ConfigureCharacter();
    void UnloadOtherBundles(std::string_view kept);

    std::string m_currentlyLoadedCharacter, m_waitingToLoadCharacter; // character ids
    bool m_swapping = false;

    DESCRIBE(CharacterContentManager, ContentManager, m_contentList)
};
