#pragma once
#include "progress/characters/Characters.h"
#include "progress/characters/ContentManager.h"

struct StoreEntry;

struct CharacterItem : ContentItem {
    SerialisedCharacter m_character;
    std::string m_localisedNameID;
    std::string m_storeID;      // empty for one who is not sold
    std::string m_contentSetID; // empty for one who brings no enemies and sounds of his own

    DESCRIBE(CharacterItem, ContentItem, m_character, m_localisedNameID, m_storeID, m_contentSetID)
};

// Knows every playable character's name and bundle, and swaps one's scene for another's. Only the bundle of the one who
// is in stays loaded. It raises "CharacterUnloadStart" and "CharacterUnloaded" around the going of the old one.
class CharacterContentManager : public ContentManager<CharacterContentManager, CharacterItem> {
public:
    static constexpr std::string_view CHARACTER_CONTAINER_TAG = "TopLevelZolt",
                                      LOADED_CHARACTER_TAG = "CharacterImportRoot";

    static void Editor_AddCharacterItem(const CharacterItem&) {} // the list is authored as text

    // A character without an item has empty names.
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
    void RequestContent(const StoreEntry& entry); // of a character who has just been bought

    // His scene hangs below its holder; or has gone.
    struct SceneListeners {
        Listeners<> onPlaced, onRemoved;
    };
    static SceneListeners& OnScene() { return Shared<SceneListeners>(); }

    const std::string& CurrentlyLoadedCharacter() const { return m_currentlyLoadedCharacter; }
    // Loads his bundle and, if he is still waited for by then, puts him in the place of the present one.
    RoutineOf<Result<>> LoadCharacter(std::string characterID, std::function<bool()> isWaitedFor,
                                      OnProgress onProgress = {});
    Routine UnloadCharacter();

private:
    RoutineOf<Result<>> SwapIn(CharacterItem item);
    Result<> ConfigureCharacter();
    void UnloadOtherBundles(std::string_view kept);

    std::string m_currentlyLoadedCharacter; // an id
    bool m_swapping = false;

    DESCRIBE(CharacterContentManager, ContentManager, m_contentList)
};
