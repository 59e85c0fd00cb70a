#include "menus/mainmenu/MenuMainMenu.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/mainmenu/CallToActionController.h"
#include "menus/mainmenu/FirstReturnReports.h"
#include "menus/mainmenu/MainMenuAlerts.h"
#include "menus/mainmenu/MainMenuOffers.h"
#include "menus/news/NewsfeedMainMenuButton.h"
#include "menus/news/NewsfeedSystem.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/levels/XpSystem.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/score/ScoreTracker.h"
#include "services/adverts/AdTypes.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuMainMenu);

namespace {

void PrepareFirstRealRun() {
    constexpr FTUEPhase run = FTUEPhase::FirstPostTutorialRun;
    if (!TutorialProgress::IsTutorialEnabled() && !FTUEManager::IsPhaseComplete(run) &&
        !FTUEManager::IsPhaseActive(run))
        FTUEManager::ActivatePhase(run);
}

}

void MenuMainMenu::OnCreate() {
    MenuRoot::OnCreate();
    ProcessManager::GetSystem<NewsfeedSystem>()->RegisterMainMenuButton(m_newsfeedButton);
}

void MenuMainMenu::OnStart() {
    MenuRoot::OnStart();
    LoadEvent::RegisterInterest(this, &MenuMainMenu::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &MenuMainMenu::Event_OnGameDataSaveRequest);
}

void MenuMainMenu::OnFocus(bool gained) {
    if (gained) m_alerts->RefreshAllAlerts(/*updateImmediately=*/true);
}

void MenuMainMenu::BeforeShow(const std::any&) {
    ReadPlayer();
    EventDispatch::GenerateEvent("RefreshCarousel");
}

void MenuMainMenu::AfterShow(const std::any&) {
    m_alerts->BeginVisit();
    AppsFlyerAnalyticsCollector::SetAdPosition(AppsFlyerAnalyticsCollector::AdPosition::MainMenu);
    EventDispatch::GenerateEvent("MainMenuActive");
    if (!IsShowing()) return; // a listener of "MainMenuActive" has opened another page

    TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(FTUEManager::AllowNormalGameplay());
    PrepareFirstRealRun();
    m_alerts->RefreshAllAlerts(/*updateImmediately=*/true);
    UpdateFirstTimeUser();
    m_firstReturns->Report();
    m_offers->Refresh();
    StartWhileShown(m_offers->OpenCrossPromotion());
}

void MenuMainMenu::AfterHide() { m_alerts->EndVisit(); }

bool MenuMainMenu::IsBackButtonAllowed() { return !ZoneTransitionOverlay::IsActive(); }

void MenuMainMenu::Action_CharacterMenu() {
    m_seenCharacterMenu = true;
    m_callToActionController->ResetRunAmount(CallToActionType::Character);
    MenuStack::MoveToPage(MenuEnums::menu_character_screen);
}

void MenuMainMenu::ReadPlayer() {
    m_FirstRun = TutorialProgress::IsTutorialEnabled();
    m_highScoreText = LanguageUtils::FormatNumber(ScoreTracker::HighScore());
    m_scoreMultiplier = XpSystem::GetCurrentLevel();
    m_alerts->ReadPlayer();
}

void MenuMainMenu::UpdateFirstTimeUser() {
    const bool knowsTheGame = FTUEManager::IsTrackTutorialComplete() && FTUEManager::AllowNormalGameplay();
    for (const Ref<Object> object : m_disableDuringTutorial) object->SetActive(knowsTheGame);
    if (knowsTheGame) GameAnalyticsCollector::AdOpportunityEvent(AdFormatType::Interstitial, "", "");
    else GameAnalyticsCollector::FtueEvent("PLAY", "050", "First interactions", 0, /*useRaceID=*/true);
}

void MenuMainMenu::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_seenCharacterMenu = properties.GetInt(SeenCharacterProperty) == 1;
    if (std::exchange(m_gameDataLoaded, true) && IsShowing()) StartWhileShown(FollowReplacedSave());
}

// Updates the page after a save was loaded. Waits for the end of the frame, because other systems may still have to
// read the new save.
Routine MenuMainMenu::FollowReplacedSave() {
    co_await EndOfFrame();
    ReadPlayer();
    m_alerts->RefreshAllAlerts(/*updateImmediately=*/false);
    UpdateFirstTimeUser();
    m_offers->UpdateNewsletter();
}

void MenuMainMenu::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(SeenCharacterProperty, m_seenCharacterMenu ? 1 : 0);
}
