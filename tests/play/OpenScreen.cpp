#include "play/OpenScreen.h"

#include "app/stacks/DialogRoot.h"
#include "app/stacks/DialogStack.h"
#include "app/stacks/MenuRoot.h"
#include "app/stacks/MenuStack.h"
#include "app/stacks/OverlayRoot.h"
#include "app/stacks/OverlaySystem.h"
#include "common/events/EventDispatch.h"
#include "meta/characters/dialogs/Dialog_CharacterDownload.h"
#include "meta/characters/dialogs/Dialog_CharacterUnlock.h"
#include "meta/frontend/Dialog_GeneralInfo.h"
#include "meta/frontend/ZoneTransitionOverlay.h"
#include "meta/frontend/pages/MenuLockedZone.h"
#include "meta/progression/levels/Dialog_LevelUp.h"
#include "meta/progression/rewards/DialogContent_PlayerReward.h"
#include "meta/progression/rewards/dialogs/Dialog_BundlePurchaseComplete.h"
#include "meta/progression/rewards/dialogs/Dialog_PurchaseComplete.h"
#include "meta/progression/rewards/dialogs/Dialog_StarRingReward.h"
#include "meta/progression/wheel/Dialog_WOFReward.h"
#include "meta/progression/wheel/WheelOfFortuneRewards.h"
#include "meta/store/StoreContent.h"
#include "meta/store/StorePurchases.h"
#include "online/platform/newsletter/Dialog_ButtonList.h"
#include "online/platform/newsletter/Dialog_DetailedError.h"

namespace {

// The dialogs that give or sell something. False for any other screen.
bool OpenWithPrize(std::string_view dialog) {
    const auto entry = [](std::string_view id) -> const StoreEntry& { return *StoreContent::GetStoreEntry(id); };
    if (dialog == "Rewards Dialog")
        DialogContent_PlayerReward::Display(RewardReason::DoubleDailyRewardConfirmation, entry("Daily Reward 6"), 1,
                                            RewardDialogType::DoubleRewardConfirmation, "");
    else if (dialog == "Level Up Dialog") {
        DialogStack::Instance()->FindDialog(dialog).As<Dialog_LevelUp>()->SetRewardAmount(
            {.level = 15, .zone = TrackZone::Cloudspire});
        DialogStack::ShowDialog(dialog);
    } else if (dialog == "Daily Spin Dialog") Dialog_WOFReward::Display({&entry("wof_reward7"), 2});
    else if (dialog == "Jackpot Dialog") Dialog_WOFJackpot::Display({&entry("WOF Jackpot Rings"), 5000});
    else if (dialog == "s_dialog_probability") {
        WheelOfFortuneRewards::Instance()->LayOut(1);
        DialogStack::ShowDialog(dialog);
    } else if (dialog == "Star Ring Reward") Dialog_StarRingReward::Display(StarRingsRewards::Reason::FirstLeaderboard);
    else if (dialog == "Purchase Complete Dialog") Dialog_PurchaseComplete::Display(entry("Super Head Start"));
    else if (dialog == "Bundle Purchase Complete") Dialog_BundlePurchaseComplete::Display(entry("Starter Bundle"));
    else if (dialog == "Require Purchase Dialog")
        StorePurchases::RequestPurchase("Head Start", StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem, "");
    else return false;
    return true;
}

}

// A screen that is empty without parameters gets a case here.
void OpenScreen(Ref<KanvuRoot> screen) {
    if (OpenWithPrize(screen->Identifier())) return;
    if (screen.As<Dialog_GeneralInfo>())
        DialogContent_GeneralInfo::Display(DialogContent_GeneralInfo::Type::CharacterDownloadFailed);
    else if (screen.As<Dialog_CharacterUnlock>())
        DialogStack::ShowDialog(screen->Identifier(), Dialog_CharacterUnlock::CharacterUnlockParameters{"Ottel"});
    else if (screen.As<Dialog_CharacterDownload>()) Dialog_CharacterDownload::Display("Ottel", {});
    else if (screen.As<Dialog_ButtonList>())
        DialogStack::ShowDialog(
            screen->Identifier(),
            DialogButtonListParameters{
                "Country", std::vector<ButtonListParameters>(12, {"", "Peru", "", "Papua New Guinea", {}})});
    else if (screen.As<Dialog_DetailedError>())
        DialogStack::ShowDialog(screen->Identifier(),
                                DialogDetailedErrorParameters{"NEWSLETTER_ERROR_NETWORK"_text, true, 335246142});
    else if (screen.As<MenuLockedZone>()) {
        ZoneTransitionOverlay::TransitionIn();
        MenuStack::MoveToPage(MenuEnums::menu_locked_zone);
        EventDispatch::GenerateEvent("UpdateLockedZone", TrackZone::Cloudspire);
    } else if (screen.As<DialogRoot>()) DialogStack::ShowDialog(screen->Identifier());
    else if (const Ref<MenuRoot> page = screen.As<MenuRoot>()) {
        if (!page->IsShowing()) MenuStack::MoveToPage(page->EnumIdentifier());
    } else {
        MenuStack::Instance().CloseMenuSystem();
        if (screen.As<ZoneTransitionOverlay>()) ZoneTransitionOverlay::TransitionIn();
        else OverlaySystem::Instance().ShowOverlay(screen.As<OverlayRoot>());
    }
}
