#include "meta/characters/CharacterState.h"
#include "common/bundles/AssetManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "engine/assets/SceneLoading.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(CharacterState);

namespace {

constexpr std::string_view bundleAndScene = "character_zolt";

}

void CharacterState::OnStart() {
    LoadEvent::RegisterInterest(this, &CharacterState::Event_OnGameDataLoaded, LoadEvent::Dependency::StoreContent,
                                {LoadEvent::Dependency::CharacterSaveDataManager});
}

void CharacterState::LoadCharacter(std::string characterID) {
    m_error.clear();
    if (IsDone() && characterID != m_activeCharacterID) m_loading = StartRoutine(Load(std::move(characterID)));
}

Routine CharacterState::Load(std::string characterID) {
    const Ref<AssetManager> assets = AssetManager::Instance();
    if (assets->GetBundleAvailability(bundleAndScene) != AssetManager::BundleAssetLocations::None) {
        assets->LoadBundle(bundleAndScene);
        co_await assets->WaitForAllBundlesToLoad();
    }
    if (!SceneExists(bundleAndScene)) {
        m_error = fmt::format("There is no scene {}", bundleAndScene);
        co_return;
    }

    EventDispatch::GenerateEvent("CharacterUnloadStart");
    Zolt::Clear();
    EventDispatch::GenerateEvent("CharacterUnloaded");
    co_await LoadScene(bundleAndScene);
    co_await NextFrame();
    if (const Result<> configured = ConfigureCharacter(); !configured) {
        m_error = configured.error();
        co_return;
    }
    m_activeCharacterID = std::move(characterID);
    EventDispatch::GenerateEvent("CharacterLoaded");
    co_await NextFrame();
}

Result<> CharacterState::ConfigureCharacter() {
    const Ref<Object> holder = Scene::FindByTag("TopLevelZolt"), character = Scene::FindByTag("CharacterImportRoot");
    if (!holder || !character) return Failure("Configuration error: No character to configure.");
    character->SetParent(holder);
    character->SetLocalPosition({});
    Zolt::FixupZolt();
    return {};
}
