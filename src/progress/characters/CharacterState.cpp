#include "progress/characters/CharacterState.h"
#include "common/Edition.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "core/systems/ProcessManager.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/tuning/GameData.h"

REGISTER_TYPE(CharacterState);

namespace {

const LogCategory<CharacterState> logCategory;

void HideInStore(std::string_view characterID) {
    if (StoreEntry* entry = StoreContent::GetStoreEntry(characterID)) entry->Set(StoreEntry::State::Hidden, true);
}

}

void CharacterState::OnStart() {
    LoadEvent::RegisterRoot(this, &CharacterState::Event_OnGameDataLoaded,
                            After<CharacterSaveDataManager, StoreContent>());
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &CharacterState::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("OnStoreInitialised", this, &CharacterState::Event_OnStoreInitialised);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &CharacterState::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("MainMenuActive", this, &CharacterState::Event_MainMenuActive,
                                    EventDispatch::Priority::High);
}

CharacterSaveDataManager& CharacterState::GetCharacterSaveDataManager() {
    return *ProcessManager::GetSystem<CharacterSaveDataManager>();
}

bool CharacterState::IsCharacterAvailableOnPlatform(std::string_view characterID) {
    return !IsBlank(characterID) && std::ranges::count(Edition::charactersOfOtherPlatforms, characterID) == 0;
}

bool CharacterState::CharacterUnlocked(std::string_view characterID) {
    return NotNull() && IsCharacterAvailableOnPlatform(characterID) &&
           GetCharacterSaveDataManager().GetCharacterUnlockState(characterID);
}

void CharacterState::UnlockCharacter(std::string_view characterID, std::string_view reason) {
    CharacterSaveDataManager& records = GetCharacterSaveDataManager();
    if (records.GetCharacterUnlockState(characterID)) return;
    records.SetCharacterUnlockState(characterID, true);
    GameAnalyticsCollector::UnlockCharacterEvent(characterID, CharacterCardSystem::GetRarityString(characterID),
                                                 reason);
    EventDispatch::GenerateEvent("RefreshCarousel");
}

void CharacterState::SyncCharacterState() {
    if (!StoreContent::StoreInitialised()) return;
    CharacterSaveDataManager& records = GetCharacterSaveDataManager();
    for (const std::string_view id : Characters::LegacyCharacterValues()) {
        if (records.ForcedUnlockState(id) || records.GetCharacterUnlockState(id)) continue;
        if (StoreEntry* entry = StoreContent::GetStoreEntryForCharacter(id))
            records.SetCharacterUnlockState(id, StoreContent::OneShot_IsPurchased(entry));
    }
}

void CharacterState::UpdateCharacterVisibility() {
    if (!StoreContent::StoreInitialised()) return;
    std::ranges::for_each(Edition::charactersOfOtherPlatforms, HideInStore);
    std::ranges::for_each(Edition::guestCharacters, HideInStore);
}

void CharacterState::Event_OnStoreInitialised() {
    SyncCharacterState();
    UpdateCharacterVisibility();
}

void CharacterState::Refresh() {
    Event_OnStoreInitialised();
    EventDispatch::GenerateEvent("RefreshCarousel");
}

void CharacterState::Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated) {
    if (typeUpdated == GameDataTypes::Server) Refresh();
}

void CharacterState::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result) {
    if (entry && result != StorePurchases::Result::Fail && entry->m_type == StoreEntryType::Character)
        CharacterContentManager::Instance()->RequestContent(*entry);
}

void CharacterState::LoadCharacter(std::string characterID) {
    SetCurrentCharacter(characterID);
    DownloadStateEntry& entry = m_downloadingCharacters[characterID];
    if (!entry.m_isDone) return; // already loading
    entry = {.m_isDone = IsInScene(characterID), .m_downloadProgress = entry.m_downloadProgress, .m_error = {}};
    if (!entry.m_isDone) StartRoutine(Load(std::move(characterID)));
}

void CharacterState::SetCurrentCharacter(std::string_view characterID) {
    m_currentCharacter = characterID;
    CharacterContentManager::Instance()->SetWaitingCharacter(characterID);
}

bool CharacterState::IsInScene(std::string_view characterID) const {
    return characterID == m_activeCharacterID && CharacterContentManager::GetIsInMemory(characterID) &&
           characterID == CharacterContentManager::Instance()->CurrentlyLoadedCharacter();
}

Routine CharacterState::Load(std::string characterID) {
    ConditionalLog("Loads {}", characterID);
    CharacterContentManager& content = *CharacterContentManager::Instance();
    DownloadStateEntry& entry = m_downloadingCharacters[characterID];
    const Finally end([&] { entry.m_isDone = true; });

    const auto isWaitedFor = [this, characterID] { return m_currentCharacter == characterID; };
    const auto onProgress = [self = Ref(this), characterID](float share) {
        if (self) self->m_downloadingCharacters[characterID].m_downloadProgress = share;
    };
    const Result<> loaded = co_await content.LoadCharacter(characterID, onProgress);
    if (!loaded) entry.m_error = loaded.error();
    if (!isWaitedFor()) co_return;

    if (!loaded) {
        characterID = Characters::TitleCharacterID;
        if (!IsInScene(characterID) && (!co_await content.LoadCharacter(characterID) || !isWaitedFor())) co_return;
    }
    m_activeCharacterID = characterID;
    EventDispatch::GenerateEvent("CharacterLoaded");
    co_await NextFrame(); // IsDone() becomes true one frame after the event
}

const CharacterState::DownloadStateEntry& CharacterState::CurrentEntry() const {
    static const DownloadStateEntry nothingToWaitFor;
    const auto found = m_downloadingCharacters.find(m_currentCharacter);
    return found == m_downloadingCharacters.end() ? nothingToWaitFor : found->second;
}
