#include "progress/characters/CharacterContentManager.h"
#include "common/bundles/AssetManager.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "core/logging/QVOutput.h"
#include "engine/assets/SceneLoading.h"
#include "progress/store/StoreContent.h"

REGISTER_TYPE(CharacterContentManager);

namespace {

constexpr std::string_view birds[] = {"Brinza", "Zippet", "Kaboo"};
constexpr std::string_view brokenScene = "Character scene didn't load properly!";

std::string_view FieldOf(std::string_view characterID, std::string CharacterItem::* field) {
    const CharacterItem* item = CharacterContentManager::GetCharacterItemById(characterID);
    return item ? item->*field : std::string_view();
}

}

const CharacterItem* CharacterContentManager::GetCharacterItemById(std::string_view characterID) {
    return FindItem([&](const CharacterItem& item) { return item.m_character.ID() == characterID; });
}

std::string_view CharacterContentManager::GetReferenceNameByID(std::string_view characterID) {
    return FieldOf(characterID, &CharacterItem::m_referenceName);
}

std::string_view CharacterContentManager::GetBundleNameByID(std::string_view characterID) {
    return FieldOf(characterID, &CharacterItem::m_bundleName);
}

std::string_view CharacterContentManager::GetLocalisedNameID(std::string_view characterID) {
    return FieldOf(characterID, &CharacterItem::m_localisedNameID);
}

std::string_view CharacterContentManager::GetStoreIDForCharacter(std::string_view characterID) {
    return FieldOf(characterID, &CharacterItem::m_storeID);
}

std::string CharacterContentManager::GetLocalisedName(std::string_view characterID) {
    const std::string_view nameID = GetLocalisedNameID(characterID);
    return nameID.empty() ? std::string() : std::string(StringTable::GetString(TextId(nameID)));
}

std::string_view CharacterContentManager::GetCharacterIDFromStoreID(std::string_view storeID) {
    const std::string wanted = StoreContent::FormatIdentifier(storeID);
    const CharacterItem* item = FindItem([&](const CharacterItem& item) {
        return !item.m_storeID.empty() && StoreContent::FormatIdentifier(item.m_storeID) == wanted;
    });
    return item ? item->m_character.ID() : std::string_view();
}

bool CharacterContentManager::GetIsInMemory(std::string_view characterID) {
    return IsLoaded(GetBundleNameByID(characterID));
}

bool CharacterContentManager::IsBird(std::string_view characterID) { return std::ranges::count(birds, characterID); }

void CharacterContentManager::RequestContent(const StoreEntry& entry) {
    if (const CharacterItem* item = GetCharacterItemById(GetCharacterIDFromStoreID(entry.m_identifier)))
        RequestContent(Names{item->m_referenceName});
}

RoutineOf<Result<>> CharacterContentManager::LoadCharacter(std::string characterID, OnProgress onProgress) {
    const CharacterItem* item = GetCharacterItemById(characterID);
    if (!item || item->m_referenceName.empty())
        co_return Failure("Could not match ID " + characterID + ". Character scene not loaded.");
    const std::string& name = item->m_referenceName;
    SetWaitingCharacter(characterID);
    // Don't load this character's bundle during a swap to another character: the end of the swap would unload the
    // bundle.
    co_await Until([this] { return !m_swapping; });
    Result<> loaded = co_await AwaitContent({name}, std::move(onProgress));
    if (loaded && m_waitingToLoadCharacter == characterID) loaded = co_await SwapIn(*item);
    if (!loaded) QVOutput::LogWarning("Failed to load character {0}: {1}", name, loaded.error());
    co_return loaded;
}

RoutineOf<Result<>> CharacterContentManager::SwapIn(CharacterItem item) {
    if (!SceneExists(item.m_bundleName)) co_return Failure(std::string(brokenScene));
    m_waitingToLoadCharacter.clear();
    m_swapping = true;
    const Finally end([this] { m_swapping = false; });

    EventDispatch::GenerateEvent("CharacterUnloadStart");
    co_await UnloadCharacter();
    EventDispatch::GenerateEvent("CharacterUnloaded");
    co_await LoadScene(item.m_bundleName);
    co_await NextFrame();

    if (const Result<> configured = ConfigureCharacter(); !configured) {
        QVOutput::LogWarning(configured.error());
        UnloadScene(item.m_bundleName);
        co_return Failure(std::string(brokenScene));
    }
    m_currentlyLoadedCharacter = item.m_character.ID();
    UnloadOtherBundles(item.m_bundleName);
    co_return {};
}

Routine CharacterContentManager::UnloadCharacter() {
    if (!m_currentlyLoadedCharacter.empty()) {
        const Ref<Object> holder = Scene::FindByTag(CHARACTER_CONTAINER_TAG);
        if (holder) holder->SetParent({});
        co_await NextFrame();
        if (holder)
            for (const Ref<Object>& child : holder->Children()) child->Destroy();
        if (const Ref<Object> character = Scene::FindByTag(LOADED_CHARACTER_TAG)) character->Destroy();
        co_await NextFrame();
    }
    OnScene().onRemoved();
    m_currentlyLoadedCharacter.clear();
}

Result<> CharacterContentManager::ConfigureCharacter() {
    const Ref<Object> holder = Scene::FindByTag(CHARACTER_CONTAINER_TAG);
    const Ref<Object> character = Scene::FindByTag(LOADED_CHARACTER_TAG);
    if (!holder || !character) return Failure("Configuration error: No character to configure.");
    character->SetParent(holder);
    character->SetLocalPosition({});
    OnScene().onPlaced();
    return {};
}

void CharacterContentManager::UnloadOtherBundles(std::string_view kept) {
    for (const CharacterItem& item : m_contentList)
        if (item.m_bundleName != kept && IsLoaded(item.m_bundleName))
            AssetManager::Instance()->UnloadBundle(item.m_bundleName);
}
