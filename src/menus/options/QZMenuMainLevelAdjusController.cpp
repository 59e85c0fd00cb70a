#include "menus/options/QZMenuMainLevelAdjusController.h"
#include "common/bundles/Hosts.h"
#include "common/saves/PropertyStore.h"
#include "core/json/JSONSerializer.h"
#include "core/logging/QVOutput.h"
#include "engine/io/HttpRequest.h"
#include "engine/io/Preferences.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/Characters.h"
#include "progress/levels/XpSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"
#include "run/tutorial/TutorialSystem.h"
#include "services/platform/PublisherSdk.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(QZMenuMainLevelAdjusController);

void QZMenuMainLevelAdjusController::ShowLevelAdJus() {
    m_isShowLevelAdJus = !m_isShowLevelAdJus;
    for (const Ref<Object> button : m_presetButtons) button->SetActive(m_isShowLevelAdJus);
}

void QZMenuMainLevelAdjusController::Choose(LevelAdjusType type) {
    ShowLevelAdJus();
    DialogStack::ShowDialog(QZLevelAdjusDialogs::QZIdentifier, type);
}

Routine QZMenuMainLevelAdjusController::StartCheckSuperAccount() {
    const HttpRequest request = HttpRequest::Get(Hosts::contentNetwork() + "zoltVrisk/ZoltSuperAccount.json");
    co_await request;
    if (request.Response().Failed()) co_return QVOutput::Log("Error: " + request.Response().error);

    const JSONTree<JSONHashtable> list = JSONSerializer::DecodeObject(request.Response().Text());
    const JSONHashtable* marks = list ? list->GetObject("openIds") : nullptr;
    if (marks && marks->GetInt(PublisherSdk::OpenId()) == 1) GrantEverything();
}

void QZMenuMainLevelAdjusController::GrantEverything() {
    Preferences::SetInt("SuperAccountKey", 1);
    ClearTutorial();
    UnLockCharacters(int(Characters::LegacyCharacterValues().size()) - 1, /*upgrades=*/0);
    UnLockZoneInfo();
    XpSystem::AwardXp(64835, "Debug", /*saveData=*/true, /*skipLevelUpSequence=*/false);
    AddAnimalFriendStorageElement(10000);
    RingStorage::AwardRings(99999, {});
    RingStorage::AwardStarRings(9999, {});
    GemStorage::AwardGems(9999, {});
}

void QZMenuMainLevelAdjusController::ClearTutorial() {
    using enum FTUEPhase;
    for (const FTUEPhase phase : {FirstPostTutorialRun, FirstBuild, PlayedAfterFirstBuild, PressBackInBuilder})
        FTUEManager::QZMarkPhaseComplete(phase, /*performSave=*/true);
    TutorialSystem::SetAutoskip(true);
    TutorialSystem::Disable();
    Preferences::SetInt(QZLevelAdjusDialogs::QZLevelAdjusTypeTag, 0);
}

// Unlocks the characters up to this position in Characters::LegacyCharacterValues(), and raises all their power-ups by
// `upgrades` levels.
void QZMenuMainLevelAdjusController::UnLockCharacters(int lastLegacyPosition, int upgrades) {
    for (int position = 1; position <= lastLegacyPosition; ++position) {
        const std::string_view character = Characters::AtLegacyPosition(position);
        if (!Characters::Find(character)) continue;
        CharacterState::UnlockCharacter(character, "DevOnly");
        PowerUpsInventoryUpgrade(character, upgrades);
    }
    PowerUpsInventoryUpgrade(Characters::TitleCharacterID, upgrades);
    PropertyStore::SaveDelayed();
}

void QZMenuMainLevelAdjusController::PowerUpsInventoryUpgrade(std::string_view characterID, int quantity) {
    for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps)
        PowerUpsInventory::QZUpgrade(type, characterID, quantity);
}

void QZMenuMainLevelAdjusController::AddAnimalFriendStorageElement(int count) {
    for (int type = 0; type <= int(AnimalFriendType::Sealo); ++type)
        AnimalFriendManager::Instance()->Storage().AlterAnimalCount(AnimalFriendType(type), count);
}

void QZMenuMainLevelAdjusController::UnLockZoneInfo() {
    for (int zone = int(TrackZone::Temple); zone < int(TrackZone::Deprecated1); ++zone)
        if (auto* info = TrackDatabaseAccessor::Instance()->Database().GetUnlockableZoneInfo(TrackZone(zone)))
            info->Unlock();
}
