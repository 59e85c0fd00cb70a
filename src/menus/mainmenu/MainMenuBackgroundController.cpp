#include "menus/mainmenu/MainMenuBackgroundController.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "progress/liveevents/EventManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include <utility>

REGISTER_TYPE(MainMenuBackgroundController);

void MainMenuBackgroundController::OnCreate() {
    using Self = MainMenuBackgroundController;
    KanvuRoot::OnCreate();
    for (const std::string_view name :
         {"OnNewGameStarted", "OnTransitionStarted", "BuilderMenuShown", "RevealMenuIntroEnd"})
        EventDispatch::RegisterInterest(name, this, &Self::HideBackground);
    for (const std::string_view name : {"OnGameOverMainMenuTransitionStart", "RunCancelled", "BuilderMenuHidden"})
        EventDispatch::RegisterInterest(name, this, &Self::ShowBackground);
    EventDispatch::RegisterInterest("OnLoadingScreenTransitionedOut", this,
                                    &Self::Event_OnLoadingScreenTransitionedOut);
    EventDispatch::RegisterInterest("OnTransitionFinished", this, &Self::Event_OnTransitionFinished);
    EventDispatch::RegisterInterest("MainMenuActive", this, &Self::Event_MainMenuActive);
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &Self::Event_MenuLeavingPage);
    EventDispatch::RegisterInterest("EventAction", this, &Self::Event_EventAction);
    EventDispatch::RegisterInterest("EventEffectAction", this, &Self::Event_EventEffectAction);

    Refresh(false);
    HideBackground();
}

// If a live event has changed the background during a run, replaces it before it becomes visible.
void MainMenuBackgroundController::ShowBackground() {
    if (m_swapPostponed && !m_currentVisibleState && !AppModes::PreparingGame()) {
        m_swapPostponed = false;
        Rebuild();
    }
    SetVisible(true);
}

void MainMenuBackgroundController::SetVisible(bool visible) {
    m_currentVisibleState = visible;
    m_outOfBoundsBackground->SetActive(visible);
    if (!m_instantiatedPrefab) return;
    m_instantiatedPrefab->SetActive(visible);
    EventDispatch::GenerateEvent("MainMenuBackgroundVisibilityChanged", visible);
}

void MainMenuBackgroundController::Refresh(bool force) {
    const Ref<Effect> effect = EventManager::GetEffectOfType<Effect>(), shown = m_mainMenuBackgroundEffect;
    if (!force && effect && shown && effect->EventUniqueId() == shown->EventUniqueId()) return;
    if (!effect && !m_showsEffect && m_instantiatedPrefab) return;

    m_swapPostponed = AppModes::PreparingGame();
    if (m_swapPostponed) return;
    const bool isWatched = m_instantiatedPrefab && !LoadingScreenFlow::IsLoadingScreenActive() &&
                           MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main;
    if (isWatched) StartRoutine(Swap());
    else Rebuild();
}

Routine MainMenuBackgroundController::Swap() {
    ZoneTransitionOverlay::TransitionIn();
    const Finally open(&ZoneTransitionOverlay::TransitionOut);
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    Rebuild();
    co_await NextFrame();
    // Keep the transition curtain closed while a run is being prepared or a dialog is shown.
    co_await Until([] { return !AppModes::PreparingGame() && !DialogStack::IsDialogShown(); });
}

// Creates the background of the active live event, or else the default one.
void MainMenuBackgroundController::Rebuild() {
    const Ref<Effect> effect = EventManager::GetEffectOfType<Effect>();
    if (m_instantiatedPrefab) m_instantiatedPrefab->Destroy();
    if (m_mainMenuBackgroundEffect) m_mainMenuBackgroundEffect->SetBackgroundInUse(false);

    m_mainMenuBackgroundEffect = effect;
    m_showsEffect = bool(effect);
    m_eventBundle = effect ? effect->BundleHold() : nullptr;
    if (effect) effect->SetBackgroundInUse(true);
    const Ref<Object> events = effect ? effect->MainMenuPrefab() : nullptr;
    m_instantiatedPrefab = (events ? events : m_defaultBackground)->Copy(m_prefabParentTransform);
    m_activeCharacterView = m_instantiatedPrefab->FindBelow<ActiveCharacterView>(Include::Inactive);
    if (m_activeCharacterView) {
        m_activeCharacterView->SetCharacterOffsets(m_characterOffsets);
        // The character's button opens the heroes' page. If it worked on the way home from a run, the main menu would
        // cover that page, and the player could not leave it.
        m_activeCharacterView->SetButtonActive(MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main &&
                                               FTUEManager::AllowNormalGameplay());
    }
    m_instantiatedPrefab->SetActive(m_currentVisibleState);
}

// Shows the background as soon as the loading screen starts to fade. Otherwise, the player would see the empty road.
void MainMenuBackgroundController::Event_OnLoadingScreenTransitionedOut() {
    if (AppModes::GetNextMode() == AppMode::Menu) ShowBackground();
}

// Shows the background of the main menu, unless a run has already started behind the loading screen.
void MainMenuBackgroundController::Event_OnTransitionFinished() {
    if (!AppModes::InGame()) ShowBackground();
}

void MainMenuBackgroundController::Event_MainMenuActive() {
    if (!m_currentVisibleState) ShowBackground();
    if (std::exchange(m_swapPostponed, false)) Refresh(true);
    if (m_activeCharacterView) m_activeCharacterView->SetButtonActive(FTUEManager::AllowNormalGameplay());
}

void MainMenuBackgroundController::Event_MenuLeavingPage(MenuEnums page) {
    if (page == MenuEnums::menu_main && m_activeCharacterView) m_activeCharacterView->SetButtonActive(false);
}

void MainMenuBackgroundController::Event_EventEffectAction(Ref<EventEffect> effect, EventEffect::EffectActions action) {
    if (action == EventEffect::EffectActions::Updated && m_mainMenuBackgroundEffect &&
        effect.As<Effect>() == m_mainMenuBackgroundEffect)
        Refresh(true);
}
