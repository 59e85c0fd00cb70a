#include "progress/powerups/ReviveConverter.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/RingStorage.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"

REGISTER_TYPE(ReviveConverter);

void ReviveConverter::OnCreate() {
    EventDispatch::RegisterInterest("OnStoreInitialised", this, &ReviveConverter::RemoveReviveStoreEntries);
    EventDispatch::RegisterInterest("OnWOFInitialised", this, &ReviveConverter::WOFReplaceReward);
    EventDispatch::RegisterInterest("MainMenuActive", this, &ReviveConverter::Event_MainMenuActive);
}

void ReviveConverter::RemoveReviveStoreEntries() {
    for (const char* entry : {"Respawn", "Respawn Multiple", "Respawn Multiple 25", "Respawn Multiple 40"})
        StoreUtils::HideStoreEntry(entry, true);
}

void ReviveConverter::WOFReplaceReward() {
    WheelOfFortuneRewards::ReplaceReward("WOF Reward1", "WOF Reward1 (Revive Replacement)");
}

void ReviveConverter::Event_MainMenuActive() {
    const std::string character = Carousel::FrontCharacterID();
    const int tokens = PowerUpsInventory::GetPowerUpCount(PowerUpType::Respawn, character);
    if (tokens == 0) return;

    constexpr const char* reason = "ReviveConversion";
    PowerUpsInventory::ModifyPowerUpCount(PowerUpType::Respawn, character, -tokens, reason, {}, false);
    RingStorage::AwardStarRings(tokens, reason);
    DialogContent_GeneralInfo::Display(DialogContent_GeneralInfo::Type::ReviveConversion);
}
