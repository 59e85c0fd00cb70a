#include "play/OpenScreen.h"
#include "common/bundles/AssetManager.h"
#include "common/events/EventDispatch.h"
#include "engine/device/Device.h"
#include "menus/account/Dialog_CloudConflict.h"
#include "menus/account/Dialog_CloudConflictConfirmation.h"
#include "menus/account/Dialog_NetworlkConnection.h"
#include "menus/characters/dialogs/Dialog_CharacterDownload.h"
#include "menus/characters/dialogs/Dialog_CharacterUnlock.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/giftcodes/GiftCodeRecords.h"
#include "menus/giftcodes/QZDialogGiftReward.h"
#include "menus/liveevents/Dialog_CharacterEventSwitchWait.h"
#include "menus/liveevents/Dialog_EventFailure.h"
#include "menus/liveevents/Dialog_ServerInterstitial.h"
#include "menus/liveevents/Dialog_TakeoverEvent.h"
#include "menus/newsletter/Dialog_ButtonList.h"
#include "menus/newsletter/Dialog_DetailedError.h"
#include "menus/promotions/Dialog_OneOffPromo.h"
#include "menus/rewards/Dialog_LevelUp.h"
#include "menus/store/purchases/Dialog_BundlePurchaseComplete.h"
#include "menus/store/purchases/Dialog_PurchaseComplete.h"
#include "menus/wheel/Dialog_WOFReward.h"
#include "menus/zones/MenuLockedZone.h"
#include "progress/levels/LevelUpData.h"
#include "progress/liveevents/dialogs/Dialog_ServerEventPrefab.h"
#include "progress/rewards/RewardAnnouncement.h"
#include "progress/rewards/StarRingsRewards.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/ServicePanel.h"
#include "services/server/cloudsave/CloudSave.h"
#include "shell/dialogs/Dialog_GeneralInfo.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/OverlayRoot.h"
#include "shell/stacks/OverlaySystem.h"
#include "support/LiveEvents.h"

namespace {

// Returns a conflict between two saves in which the dialog has to list every kind of progress.
PropertyStoreComparison SampleConflict() {
    using Quantity = PropertyStoreComparison::PropertyComparisonType;
    PropertyStoreComparison conflict{.benefitsSource2 = {{Quantity::Prismors, 2, 400},
                                                         {Quantity::CharacterCardsCommon, 7, 280},
                                                         {Quantity::CharacterCardsEpic, 2, 800}},
                                     .recommendedSource = PropertyStoreComparison::RecommendedSource::Source1};
    for (const auto& member : EnumerationOf<Quantity>().Members())
        conflict.benefitsSource1.push_back({Quantity(member.value), 12'500'000, 0});
    return conflict;
}

// Opens a dialog that gives or sells something. Returns false for any other screen.
bool OpenWithPrize(std::string_view dialog) {
    const auto entry = [](std::string_view id) -> const StoreEntry& { return *StoreContent::GetStoreEntry(id); };
    if (dialog == "Rewards Dialog")
        RewardAnnouncement::Display(RewardReason::DoubleDailyRewardConfirmation, entry("Daily Reward 6"), 1,
                                    RewardDialogType::DoubleRewardConfirmation, "");
    else if (dialog == "Level Up Dialog") {
        XpSystem::Instance()->OnLevelUp()({{.level = 15, .zone = TrackZone::Cloudspire}});
        TopRingBarOverlay::Instance()->SetIsLevelingUp(false); // the dialog waits for the top bar's animation
    } else if (dialog == "Daily Spin Dialog") Dialog_WOFReward::Display({&entry("wof_reward7"), 2});
    else if (dialog == "Jackpot Dialog") Dialog_WOFJackpot::Display({&entry("WOF Jackpot Rings"), 5000});
    else if (dialog == "s_dialog_probability") {
        WheelOfFortuneRewards::Instance()->LayOut(1);
        DialogStack::ShowDialog(dialog);
    } else if (dialog == "Star Ring Reward") StarRingsRewards::OnReward()(StarRingsRewards::Reason::FirstLeaderboard);
    else if (dialog == "Purchase Complete Dialog") Dialog_PurchaseComplete::Display(entry("Super Head Start"));
    else if (dialog == "s_dialog_one_off_promo") DialogStack::ShowDialog(dialog, OneOffPromo::Offer{.Amount = 1500});
    else if (dialog == "Bundle Purchase Complete") Dialog_BundlePurchaseComplete::Display(entry("Starter Bundle"));
    else if (dialog == "Require Purchase Dialog")
        StorePurchases::RequestPurchase("Head Start", StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem, "");
    else return false;
    return true;
}

// Opens a dialog of a live event, with texts as long as they may be. Returns false for any other screen.
bool OpenWithEvent(Ref<KanvuRoot> screen) {
    const std::string title = "The Lantern Festival", headline = "Win Truffa for your team!";
    const std::string words = "Lanterns have blown all over the track. Bring back twenty before the festival is over!";
    if (screen.As<Dialog_EventFailure>()) Dialog_EventFailure::ShowEventDialog({title, words});
    else if (screen.As<Dialog_ServerInterstitial>())
        DialogStack::ShowDialog(
            screen->Identifier(),
            Dialog_ServerInterstitial::Parameters{AssetManager::Instance()->LoadObject<Object>("festival_notice")});
    else if (screen.As<Dialog_TakeoverEvent>()) {
        const Ref<Event> event = HandMadeEvent({.id = "lanterns", .endsIn = 200'000}).Start();
        Dialog_TakeoverEvent::ShowEventDialog({.m_eventId = event->UniqueId(),
                                               .m_stateToDisplay = Dialog_TakeoverEvent::State::InProgress,
                                               .m_titleText = title,
                                               .m_winCharacterText = headline,
                                               .m_introText = words,
                                               .m_progressValue = 0.35f,
                                               .m_progressString = "7/20"});
    } else if (screen.As<Dialog_ServerEventPrefab>()) {
        const bool isTakeover = screen->Identifier() == Dialog_ServerEventPrefab::ServerTakeoverEvent;
        const EventDialogContext context{.StateToDisplay =
                                             isTakeover ? EventDialogState::Completed : EventDialogState::ComingSoon,
                                         .ComingSoonText = words,
                                         .CompletedText = words,
                                         .EventTitle = title};
        const Ref<Object> sheet = AssetManager::Instance()->LoadObject<Object>("event_sheet_link");
        DialogStack::ShowDialog(screen->Identifier(), DialogContent_ServerEventPrefab::DialogContentData{
                                                          context, sheet->Find<DialogContent_ServerEventPrefab>()});
    } else return false;
    return true;
}

}

std::vector<Ref<KanvuRoot>> AllScreens() {
    std::vector<Ref<KanvuRoot>> screens;
    for (const auto& id : EnumerationOf<MenuEnums>().Members())
        if (const Ref<MenuRoot> page = MenuSceneRegistrar::GetMenuRootFromEnum(MenuEnums(id.value)))
            screens.push_back(page);
    for (const std::string& id : OverlaySystem::Instance().OverlayPageIDs())
        screens.push_back(OverlaySystem::Instance().FindOverlayRoot(id));
    for (const std::string& id : DialogStack::DialogPageIDs())
        screens.push_back(DialogStack::Instance()->FindDialog(id));
    return screens;
}

// Add a case here for a new screen that is empty without parameters.
void OpenScreen(Ref<KanvuRoot> screen) {
    if (OpenWithPrize(screen->Identifier()) || OpenWithEvent(screen)) return;
    if (screen.As<Dialog_GeneralInfo>())
        DialogContent_GeneralInfo::Display(DialogContent_GeneralInfo::Type::CharacterDownloadFailed);
    else if (screen.As<Dialog_CharacterUnlock>())
        DialogStack::ShowDialog(screen->Identifier(), CharacterUnlockParameters{"Ottel"});
    else if (screen.As<Dialog_CloudConflict>()) DialogStack::ShowDialog(CloudSave::ConflictDialog, SampleConflict());
    else if (screen.As<Dialog_CloudConflictConfirmation>()) Dialog_CloudConflictConfirmation::Display(SampleConflict());
    else if (screen.As<Dialog_CharacterDownload>()) Dialog_CharacterDownload::Display("Ottel", {});
    else if (screen.As<Dialog_ButtonList>())
        DialogStack::ShowDialog(
            screen->Identifier(),
            DialogButtonListParameters{
                "Country", std::vector<ButtonListParameters>(12, {"", "Peru", "", "Papua New Guinea", {}})});
    else if (screen.As<Dialog_DetailedError>())
        DialogStack::ShowDialog(screen->Identifier(),
                                DialogDetailedErrorParameters{"NEWSLETTER_ERROR_NETWORK"_text, true, 335246142});
    else if (screen.As<Dialog_CharacterEventSwitchWait>())
        Dialog_CharacterEventSwitchWait::Display(StoreContent::GetStoreEntry("Head Start"));
    else if (screen.As<ServicePanel>())
        ServicePanel::Display({"DOCUMENT_PRIVACY_POLICY_TITLE"_text, "DOCUMENT_PRIVACY_POLICY_BODY"_text});
    else if (screen.As<Dialog_NetworlkConnection>()) {
        Device::networkReachable.Set(false);
        DialogStack::ShowDialog(screen->Identifier());
        Device::networkReachable.Set(true);
    } else if (screen.As<QZDialogGiftReward>())
        DialogStack::ShowDialog(screen->Identifier(),
                                GiftCodeActivityCallbackClassList{{50001, 500, "RESULTS_RINGS"},
                                                                  {60002, 2, "DAILY_REWARD_SUPER_HEADSTARTS"}});
    else if (screen->Identifier() == VriskLegalPlugin::PlayerOptOutConsentDialog)
        DialogStack::ShowDialog(screen->Identifier(), ConsentPage::AdStackSelection);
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
