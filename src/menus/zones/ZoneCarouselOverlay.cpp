#include "menus/zones/ZoneCarouselOverlay.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "menus/builder/BuilderPin.h"
#include "menus/characters/CharacterSelection.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/zones/EventEffectTakeoverZone.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/liveevents/EventManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/SelectedZone.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(ZoneCarouselOverlay);

namespace {

// Returns the selected zone's place in the carousel.
int SelectedPlace() { return ZoneIndexMapper::Instance()->GetUnmappedZoneIndex(SelectedZone::ID()); }
TrackZone ZoneAt(int place) { return ZoneIndexMapper::Instance()->GetMappedZoneIndex(place); }

// Returns false for the first zone, and if the previous zone belongs to a live event.
bool CanMoveToPreviousZone() {
    if (SelectedPlace() == 0) return false;
    const ProgressionData* previous =
        ProgressionManager::GetAvailableProgressionDataByZone(ZoneAt(SelectedPlace() - 1));
    return !previous || !previous->IsEventZone();
}

bool IsCurrentOrComing(MenuEnums page) {
    const MenuEnums next = MenuStack::Instance().NextPage();
    return page == (next == MenuEnums::none ? MenuStack::GetCurrentPageEnum() : next);
}

bool LevelUpDialogIsGone() { return DialogStack::GetDialogShown() != "Level Up Dialog"; }
bool LoadingScreenIsGone() { return !LoadingScreenFlow::IsLoadingScreenActive(); }

// Returns the zone for the main menu: the zone of a live event, or else the home zone.
TrackZone StartingZone() {
    const bool takenOver = EventManager::GetEffectOfType<EventEffectTakeoverZone>({.errorIfMoreThanOne = false});
    return takenOver ? ProgressionManager::GetAvailableZoneByIndex(0) : SelectedZone::home;
}

bool ZonesMayChange() { return !TutorialProgress::IsTrackTutorialEnabled() && FTUEManager::AllowNormalGameplay(); }

bool SwipesCount() {
    return FTUEManager::AllowNormalGameplay() && !FTUEManager::AnyPhaseActive() && !DialogStack::IsDialogShown() &&
           !MenuStack::IsForcedPagedInsteadOfDefault() && !CharacterSelection::PlayPendingTrackGeneration() &&
           !AppModes::PreparingGame();
}

}

void ZoneCarouselOverlay::OnCreate() {
    using Self = ZoneCarouselOverlay;
    OverlayRoot::OnCreate();
    s_instance = this;
    EventDispatch::RegisterInterest("MainMenuActive", this, &Self::Event_MainMenuActive);
    EventDispatch::RegisterInterest("AvailableZonesUpdated", this, &Self::Event_AvailableZonesUpdated);
    EventDispatch::RegisterInterest("TakeoverZoneReveal", this, &Self::Event_TakeoverZoneReveal);
    EventDispatch::RegisterInterest("OnBuilderSceneLoadStart", this, &Self::Event_OnBuilderSceneLoadStart);
    EventDispatch::RegisterInterest("OnBuilderSceneLoadFinish", this, &Self::Event_OnBuilderSceneLoadFinish);
    EventDispatch::RegisterInterest("OnBuilderPinSelected", this, &Self::Event_OnBuilderPinSelected);
    EventDispatch::RegisterInterest("OnBuilderPinsShow", this, &Self::Event_OnBuilderPinsShow);
    EventDispatch::RegisterInterest("BuilderMenuOpened", this, &Self::Event_BuilderMenuOpened);
    EventDispatch::RegisterInterest("DisableGameState", this, &Self::Event_DisableGameState);
    EventDispatch::RegisterInterest("BuilderMenuLeave", this, &Self::UpdateChevrons);
    EventDispatch::RegisterInterest("BuilderMenuHidden", this, &Self::Event_BuilderMenuHidden,
                                    EventDispatch::Priority::Highest);
}

void ZoneCarouselOverlay::AfterShow(const std::any&) {
    UpdateChevrons();
    TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(false);
    StartWhileShown(WatchSwipes());
}

void ZoneCarouselOverlay::AfterHide() { TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(true); }

// True while the transition curtain keeps the player from moving to another zone. On the page of a locked zone, the
// player can move on even if the curtain is closed.
bool ZoneCarouselOverlay::ScreenTransitionBlockingNavigation() const {
    return ZoneTransitionOverlay::IsTransitioning() ||
           ((ZoneTransitionOverlay::IsActive() || m_transitionBlockingScreen) &&
            ZoneState::IsUnlocked(SelectedZone::ID()));
}

bool ZoneCarouselOverlay::ZoneNavigationBlocked() const {
    return m_builderPinSelected || m_waitingForBuilderScene || m_changedInFrame == Clock::Frame() ||
           ScreenTransitionBlockingNavigation() || IsCurrentOrComing(MenuEnums::menu_reveal_zone);
}

void ZoneCarouselOverlay::BlockForScreenTransition(bool block) {
    m_transitionBlockingScreen = block;
    m_screenBlocker->SetActive(block);
    UpdateChevrons();
}

void ZoneCarouselOverlay::UpdateChevrons() {
    const bool shown = IsShowing() && FTUEManager::IsPhaseComplete(FTUEPhase::PressBackInBuilder) && ZonesMayChange() &&
                       !m_builderPinSelected && !ScreenTransitionBlockingNavigation() &&
                       !IsCurrentOrComing(MenuEnums::menu_reveal_zone);
    m_previousButton->SetActive(shown && CanMoveToPreviousZone());
    m_nextButton->SetActive(shown && SelectedPlace() < ProgressionManager::GetAvailableZonesCount() - 1);
}

void ZoneCarouselOverlay::ShowEventBuilderTooltip() { m_builderEventZoneTooltip->Activate(); }

Routine ZoneCarouselOverlay::WatchSwipes() {
    m_simpleGestureMonitor.Reset();
    m_swipeAction = nullptr;
    for (;;) {
        co_await NextFrame();
        if (SwipesCount()) ReadSwipe();
    }
}

void ZoneCarouselOverlay::ReadSwipe() {
    m_simpleGestureMonitor.Update();
    if (m_swipeAction && !m_simpleGestureMonitor.Touched()) {
        const Move move = std::exchange(m_swipeAction, nullptr);
        if (Clock::Time() - m_swipeTime <= MaxSwipeDuration) (this->*move)();
    }
    const bool right = m_simpleGestureMonitor.SwipeRightDetected(), left = m_simpleGestureMonitor.SwipeLeftDetected();
    if ((!right && !left) || ZoneNavigationBlocked()) return;
    m_swipeAction = right ? &ZoneCarouselOverlay::Action_PreviousZone : &ZoneCarouselOverlay::Action_NextZone;
    m_swipeTime = Clock::Time();
}

void ZoneCarouselOverlay::Action_PreviousZone() {
    if (CanMoveToPreviousZone()) MoveBy(-1);
}

void ZoneCarouselOverlay::Action_NextZone() { MoveBy(1); }

void ZoneCarouselOverlay::MoveBy(int direction) {
    if (!ZonesMayChange() || ZoneNavigationBlocked()) return;
    const int places = ProgressionManager::GetAvailableZonesCount();
    for (int place = SelectedPlace() + direction; place >= 0 && place < places; place += direction) {
        if (!ZoneState::Of(ZoneAt(place)).trackAvailable) continue;
        BlockForScreenTransition(true);
        SelectedZone::Instance()->MoveTo(ZoneAt(place));
        ChangeZone();
        return UpdateChevrons();
    }
}

void ZoneCarouselOverlay::SetSelectedZone(TrackZone zone) {
    QVOutput::LogError(!AppModes::InMenu(), "Zone should not be changed unless in the Menu game state.");
    SelectedZone::Instance()->Select(zone);
    UpdateZone();
}

void ZoneCarouselOverlay::UpdateZone() {
    const TrackGenerator& track = *TrackGenerator::Instance();
    const int zone = int(SelectedZone::ID());
    const bool isLaid = track.CurrentlyLoadingZoneIndex() == zone || track.CurrentFullyLoadedZoneIndex() == zone;
    if (isLaid && TrackDatabaseAccessor::Instance()->OriginalTrackIndex() == zone &&
        track.IsBuilderOnly() == PresentZone::BuilderMenuOpen())
        return;

    if (PropertyStore::GetState() == PropertyStore::State::Idle) PropertyStore::SaveDelayed();
    TrackDatabaseAccessor::Instance()->SetStartZone(zone);
    EventDispatch::GenerateEvent("ResetTrackState");
}

void ZoneCarouselOverlay::ChangeZone(TrackZone forcedZone) {
    m_changedInFrame = Clock::Frame();
    UpdateChevrons();
    if (!ZonesMayChange()) return;

    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    if (forcedZone != TrackZone::Invalid) SetSelectedZone(forcedZone);
    StopRoutines();
    if (!ZoneState::IsUnlocked(SelectedZone::ID())) StartRoutine(GoToLockedMenu());
    else if (SelectedZone::IsRevealed(SelectedZone::ID())) StartRoutine(GoToUnlockedZone());
    else StartRoutine(GoToRevealMenu());
}

// Opens the page of a locked zone. The screen blocker stays active, but the arrows and the home button are in front of
// it, so the player can press them.
Routine ZoneCarouselOverlay::GoToLockedMenu() {
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    co_await MenuStack::WaitForTransitionEnd();
    MenuStack::MoveToPage(MenuEnums::menu_locked_zone, /*replaceCurrent=*/true);
    EventDispatch::GenerateEvent("UpdateLockedZone", SelectedZone::ID());
    UpdateChevrons();
}

Routine ZoneCarouselOverlay::GoToRevealMenu() {
    co_await Until(&LoadingScreenIsGone);
    BlockForScreenTransition(true);
    TrackGenerator::Instance()->SetCanGenerateTrackPieces(true);
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    co_await MenuStack::WaitForTransitionEnd();

    EventDispatch::GenerateEvent("OnSetRevealZone", SelectedZone::ID());
    MenuStack::MoveToPage(MenuEnums::menu_reveal_zone, /*replaceCurrent=*/true);
    co_await Until([this] { return !m_waitingForBuilderScene; });
    BlockForScreenTransition(false);
}

Routine ZoneCarouselOverlay::GoToUnlockedZone() {
    co_await Until(&LoadingScreenIsGone);
    BlockForScreenTransition(true);
    // Stop generating track pieces, so that the transition curtain moves smoothly.
    TrackGenerator::Instance()->SetCanGenerateTrackPieces(false);
    const Finally allowTrack([] {
        if (const Ref<TrackGenerator> track = TrackGenerator::Instance()) track->SetCanGenerateTrackPieces(true);
    });
    if (IsCurrentOrComing(MenuEnums::menu_locked_zone)) {
        co_await MenuStack::WaitForTransitionEnd();
        MenuStack::MoveToPage(MenuEnums::menu_builder, /*replaceCurrent=*/true);
    }
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();

    UpdateZone();
    co_await ExitTransitionOverlay();
    EventDispatch::GenerateEvent("ZoneChangeCompleted");
    BlockForScreenTransition(false);
}

Routine ZoneCarouselOverlay::ExitTransitionOverlay() {
    if (!ZoneTransitionOverlay::IsActive()) co_return;
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    co_await Seconds(m_changeZoneThreshold);
    co_await Until([this] { return !m_waitingForBuilderScene && LevelUpDialogIsGone(); });
    if (IsCurrentOrComing(MenuEnums::menu_reveal_zone) || AppModes::PreparingGame()) co_return;

    ZoneTransitionOverlay::TransitionOut();
    co_await Until([] { return !ZoneTransitionOverlay::IsOpening(); });
    UpdateChevrons();
}

void ZoneCarouselOverlay::GoHome() {
    if (ZoneTransitionOverlay::IsTransitioning() || MenuStack::IsTransitioning()) return;
    PresentZone::SetBuilderMenuOpen(false);
    MenuStack::MoveToPage(MenuEnums::menu_main, /*replaceCurrent=*/true);
    ReturnToStartingZone();
}

void ZoneCarouselOverlay::ReturnToStartingZone() {
    PresentZone::SetBuilderMenuOpen(false);
    StopRoutines();
    BlockForScreenTransition(false);
    StartRoutine(MoveStartingZone());
}

Routine ZoneCarouselOverlay::MoveStartingZone() {
    co_await Until(&LevelUpDialogIsGone);
    // Don't change the zone if the level-up dialog has opened the page that reveals a new one.
    if (IsCurrentOrComing(MenuEnums::menu_reveal_zone)) co_return;

    const TrackZone start = StartingZone();
    // The page that reveals a zone usually marks the zone as revealed. The zone of a live event opens without that
    // page, so mark the zone here.
    if (!SelectedZone::IsRevealed(start)) SelectedZone::Instance()->SetZoneAsRevealed(start);
    if (start != SelectedZone::ID() && ZonesMayChange()) co_return ChangeZone(start);
    if (start != SelectedZone::ID()) SetSelectedZone(start);
    else UpdateZone(); // generates a new track if a change of zone was interrupted
    co_await ExitTransitionOverlay();
}

Routine ZoneCarouselOverlay::WaitForLoadingScreenFlow(TrackZone takeoverZone) {
    co_await Until(&LoadingScreenIsGone);
    PerformTakeoverZoneReveal(takeoverZone);
}

void ZoneCarouselOverlay::PerformTakeoverZoneReveal(TrackZone zone) {
    SelectedZone::Instance()->SetZoneAsRevealed(zone);
    SelectedZone::Instance()->SelectQuietly(zone);
    ChangeZone();
}

void ZoneCarouselOverlay::Event_MainMenuActive() {
    m_builderPinSelected = false;
    const TrackZone start = StartingZone();
    // If the player comes from the builder, there is no track yet. ReturnToStartingZone() generates a track.
    if (PresentZone::BuilderMenuOpen()) ReturnToStartingZone();
    else if (start != SelectedZone::home && start != SelectedZone::ID()) Event_TakeoverZoneReveal(start);
    UpdateChevrons();
}

void ZoneCarouselOverlay::Event_AvailableZonesUpdated() {
    const TrackZone before = SelectedZone::ID();
    SelectedZone::Instance()->SelectQuietly(before);
    if (SelectedZone::ID() == before) UpdateChevrons();
    else ChangeZone();
}

void ZoneCarouselOverlay::Event_TakeoverZoneReveal(TrackZone zone) {
    // Don't change the zone during the tutorial: Event_MainMenuActive() does it afterwards.
    if (zone == TrackZone::Invalid || !ZonesMayChange()) return;
    StopRoutines();
    StartRoutine(WaitForLoadingScreenFlow(zone));
}

void ZoneCarouselOverlay::Event_BuilderMenuHidden() {
    if (Quitting::IsQuitting() || !SelectedZone::IsOpen(SelectedZone::ID()) ||
        // Keep this zone selected if the player has only gone to the store, and will come back to the builder page.
        IsCurrentOrComing(MenuEnums::menu_store_rings))
        return;
    ReturnToStartingZone();
}

void ZoneCarouselOverlay::Event_OnBuilderSceneLoadFinish() {
    m_waitingForBuilderScene = false;
    UpdateChevrons();
}

void ZoneCarouselOverlay::Event_OnBuilderPinSelected(Ref<BuilderPin>) {
    m_builderPinSelected = true;
    UpdateChevrons();
}

void ZoneCarouselOverlay::Event_OnBuilderPinsShow() {
    m_builderPinSelected = false;
    UpdateChevrons();
}
