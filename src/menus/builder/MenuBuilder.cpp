#include "menus/builder/MenuBuilder.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/ui/Rectangle.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/BuilderPinManager_UI.h"
#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/store/StoreEntry.h"
#include "progress/zones/HappinessSystem.h"
#include "progress/zones/PresentZone.h"
#include "progress/zones/SelectedZone.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(MenuBuilder);

namespace {

// True if a new player must build something before leaving the builder page. False if there is nothing to build,
// because the building site failed to load, or if the player has spent the gems of the welcome on something else.
bool FirstBuildIsDue() {
    if (FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild) || BuilderPinManager::IsNull()) return false;
    const PooledList<Ref<BuilderPin>> pins = BuilderPinManager::Instance()->ActivePins();
    if (pins.empty()) return false;
    if (!FTUEManager::IsPhaseComplete(FTUEPhase::BuilderDialogShow)) return true; // the welcome gives gems first
    // Don't hold a player who has left this page before: the arrows to other zones are then shown, and the tutorial
    // could point at a building that is still locked.
    return !FTUEManager::IsPhaseComplete(FTUEPhase::PressBackInBuilder) && pins.front()->Terms().IsAffordable();
}

void LetAnimalsShowTheirTricks() {
    if (const Ref<BuilderPinManager> pins = BuilderPinManager::Instance())
        pins->EnableAdditionalAnimationsForActiveAnimalFriends();
}

}

// The main menu of a festival can lead straight to this page. The track of the next run is then still there, so remove
// it.
void MenuBuilder::BeforeShow(const std::any&) {
    if (PresentZone::BuilderMenuOpen()) return;
    EventDispatch::GenerateEvent("BuilderMenuOpened");
    ZoneCarouselOverlay::SetSelectedZone(SelectedZone::ID());
}

void MenuBuilder::AfterShow(const std::any&) {
    m_processingPurchase = m_buildInProgress = m_pinSelected = false;
    m_inFTUE = FirstBuildIsDue();
    UpdateBackButton();
    if (m_requireBackPointer) PointAtBackButton();

    StartWhileShown(m_inFTUE ? IntroduceFirstBuild() : ShowPins());
    EventDispatch::GenerateEvent("BuilderMenuShown");
    Listen();
    if (m_inFTUE) {
        FTUEManager::DisableHighlight();
        GameAnalyticsCollector::FtueEvent("Menu builder", "230", "First build");
    }
    FTUEManager::DeactivatePhase(FTUEPhase::PlayedAfterFirstBuild);
    LetAnimalsShowTheirTricks();
}

void MenuBuilder::AfterHide() {
    if (m_requireBackPointer) FTUEManager::DisableHighlight();
    EventDispatch::GenerateEvent("BuilderMenuHidden");
    EventDispatch::UnregisterAllInterest(this);
    ShowHappinessBar(false);
    if (const Ref<BuilderPinManager> pins = BuilderPinManager::Instance())
        pins->DisableAdditionalAnimationsForActiveAnimalFriends();
    SetBackButtonActive(false);
    m_inFTUE = false;
}

void MenuBuilder::Listen() {
    using Self = MenuBuilder;
    EventDispatch::RegisterInterest("OnStorePurchaseStarted", this, &Self::Event_OnStorePurchaseStarted);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("FTUEPhaseActivated", this, &Self::Event_FTUEPhaseActivated);
    EventDispatch::RegisterInterest("FTUEPhaseCompleted", this, &Self::Event_FTUEPhaseCompleted);
    EventDispatch::RegisterInterest("FtueFirstBuildSequenceCompleted", this,
                                    &Self::Event_FtueFirstBuildSequenceCompleted);
    EventDispatch::RegisterInterest("OnBuilderPinsShow", this, &Self::Event_OnBuilderPinsShow);
    EventDispatch::RegisterInterest("OnBuilderPinSelected", this, &Self::Event_OnBuilderPinSelected);
    EventDispatch::RegisterInterest("OnBuilderPinExpanded", this, &Self::Event_OnBuilderPinExpanded);
    EventDispatch::RegisterInterest("OnBuilderPinDeselected", this, &Self::Event_OnBuilderPinDeselected);
    EventDispatch::RegisterInterest("BuilderPinCompleted", this, &Self::Event_BuilderPinCompleted);
    EventDispatch::RegisterInterest("ZoneChangeCompleted", this, &Self::Event_ZoneChangeCompleted);
    EventDispatch::RegisterInterest("CarouselZoneChanged", this, &Self::Event_CarouselZoneChanged);
}

// Welcomes a new player, shows the pins, and then points at the first one.
Routine MenuBuilder::IntroduceFirstBuild() {
    // Make sure that the player owns the animals that the first building requires. In most zones, they are not of the
    // kind that the tutorial has given.
    const ActivePinData terms = BuilderPinManager::Instance()->ActivePins().front()->Terms();
    if (const int missing = terms.MissingAnimals(); missing > 0)
        AnimalFriendManager::Instance()->Storage().AlterAnimalCount(terms.AnimalType, missing);

    if (!FTUEManager::IsPhaseComplete(FTUEPhase::BuilderDialogShow)) co_await Welcome();
    // In some zones, the first building costs more than the gems of the welcome. Then let the player leave.
    if (!terms.IsAffordable()) {
        m_inFTUE = false;
        UpdateBackButton();
        co_return co_await ShowPins();
    }
    {
        const ScreenBlockController::Block block;
        if (!FTUEManager::IsPhaseActive(FTUEPhase::FirstBuild)) FTUEManager::ActivatePhase(FTUEPhase::FirstBuild);
        co_await ShowPins();
        co_await Seconds(m_delayBeforePinHighlight);
    }
    EventDispatch::GenerateEvent("BuilderWelcomeDialogDismissed");
}

Routine MenuBuilder::Welcome() {
    FTUEManager::ActivatePhase(FTUEPhase::BuilderDialogShow);
    const ScreenBlockController::Block block; // the player can't touch anything until the welcome dialog is shown
    co_await Seconds(m_delayBeforeDialog);
    DialogStack::ShowDialog("Welcome Builder Dialog");
    co_await Until([] { return !DialogStack::IsDialogShown() && DialogStack::QueueSize() == 0; });
    FTUEManager::MarkPhaseComplete(FTUEPhase::BuilderDialogShow, /*performSave=*/true);
}

Routine MenuBuilder::ShowPins() {
    co_await Seconds(m_delayBeforeShow);
    co_await Until([] { return !ZoneTransitionOverlay::IsActive(); });
    co_await Seconds(m_delayBeforeHappinessBar);
    if (m_leaving) co_return; // the player has already pressed back
    m_builderUI_PinManager->Show();
    if (!m_pinSelected) ShowHappinessBar(true);
    ZoneCarouselOverlay::Instance()->UpdateChevrons();
}

void MenuBuilder::ShowHappinessBar(bool wanted) {
    m_happinessBar->SetActive(wanted && !HappinessSystem::Instance()->CurrentZoneCompleted());
}

void MenuBuilder::SetBackButtonActive(bool active) { m_backButton->GetObject().SetActive(active); }

void MenuBuilder::UpdateBackButton() {
    SetBackButtonActive(!m_processingPurchase && !m_buildInProgress &&
                        MenuStack::GetCurrentPageEnum() == MenuEnums::menu_builder &&
                        (!m_inFTUE || FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild)));
}

// Shows the tutorial's pointer above the back button, because there is no space below the button.
void MenuBuilder::PointAtBackButton() {
    FTUEManager::EnableHighlight(m_ftuePointerBackTarget->GetObject(), /*visualDelay=*/0, /*enableSpotlight=*/false,
                                 /*enablePointer=*/true, /*enableBlocker=*/false, /*rotation=*/180);
}

bool MenuBuilder::OnBackButton() {
    if (m_processingPurchase) return BackButtonHandler::BackButtonProcessed;
    if (m_inFTUE) Dialog_QuitConfirmation::Display();
    else Action_BackPressed();
    return BackButtonHandler::BackButtonProcessed;
}

void MenuBuilder::Action_BackPressed() {
    if (m_buildInProgress || ZoneCarouselOverlay::TransitionBlockingScreen()) return;
    if (constexpr FTUEPhase phase = FTUEPhase::PressBackInBuilder; !FTUEManager::IsPhaseComplete(phase)) {
        if (!FTUEManager::IsPhaseActive(phase)) FTUEManager::ActivatePhase(phase);
        FTUEManager::MarkPhaseComplete(phase, /*performSave=*/true);
        FTUEManager::DisableHighlight();
    }
    if (!m_pinSelected) m_leaving = StartWhileShown(Leave());
    else if (m_pinExpanded) m_builderUI_PinManager->ContractSelectedPin();
}

Routine MenuBuilder::Leave() {
    m_builderUI_PinManager->ClearPins();
    ShowHappinessBar(false);
    ZoneTransitionOverlay::TransitionIn();
    EventDispatch::GenerateEvent("BuilderMenuLeave");
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    MenuStack::MoveToPage(MenuEnums::menu_main, /*replaceCurrent=*/true);
}

void MenuBuilder::Event_OnStorePurchaseStarted(const StoreEntry*) {
    m_processingPurchase = true;
    UpdateBackButton();
}

void MenuBuilder::Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) {
    m_processingPurchase = false;
    UpdateBackButton();
}

void MenuBuilder::Event_FTUEPhaseActivated(FTUEPhase phase) {
    if (phase != FTUEPhase::PressBackInBuilder) return;
    m_requireBackPointer = true;
    PointAtBackButton();
}

void MenuBuilder::Event_FTUEPhaseCompleted(FTUEPhase phase) {
    if (phase != FTUEPhase::PressBackInBuilder) return;
    m_requireBackPointer = false;
    FTUEManager::DisableHighlight();
}

void MenuBuilder::Event_FtueFirstBuildSequenceCompleted() {
    m_inFTUE = false;
    ZoneCarouselOverlay::Instance()->UpdateChevrons();
    UpdateBackButton();
}

void MenuBuilder::Event_OnBuilderPinsShow() {
    ShowHappinessBar(true);
    m_buildInProgress = false;
    UpdateBackButton();
}

void MenuBuilder::Event_OnBuilderPinSelected(Ref<BuilderPin>) {
    m_pinSelected = true;
    ShowHappinessBar(false);
}

void MenuBuilder::Event_BuilderPinCompleted(Ref<BuilderPin>) {
    m_pinSelected = m_pinExpanded = false;
    m_buildInProgress = true;
    UpdateBackButton();
    ShowHappinessBar(true);
}

void MenuBuilder::Event_ZoneChangeCompleted() {
    LetAnimalsShowTheirTricks();
    ShowHappinessBar(true);
    m_buildInProgress = false;
    UpdateBackButton();
}
