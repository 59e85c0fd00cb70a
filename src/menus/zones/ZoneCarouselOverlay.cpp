#include "menus/zones/ZoneCarouselOverlay.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "menus/characters/CharacterSelection.h"

#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "core/collections/EnumUtilities.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Numbers.h"
#include "menus/builder/BuilderPin.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/triggers/MenuTriggers.h"
#include "menus/zones/EventEffectTakeoverZone.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/liveevents/EventManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/ZoneIndexMapper.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(ZoneCarouselOverlay);

namespace {

constexpr TrackZone homeZone = ZoneIndexMapper::defaultZone;

bool IsCurrentOrComing(MenuEnums page) {
    const MenuEnums next = MenuStack::Instance().NextPage();
    return page == (next == MenuEnums::none ? MenuStack::GetCurrentPageEnum() : next);
}

// It may send the player on to the reveal of a zone, and the curtain is then that page's to open.
bool LevelUpDialogIsGone() { return DialogStack::GetDialogShown() != "Level Up Dialog"; }
bool LoadingScreenIsGone() { return !LoadingScreenFlow::IsLoadingScreenActive(); }

bool ZonesMayChange() { return !TutorialProgress::IsTrackTutorialEnabled() && FTUEManager::AllowNormalGameplay(); }

bool SwipesCount() {
    return FTUEManager::AllowNormalGameplay() && !FTUEManager::AnyPhaseActive() && !DialogStack::IsDialogShown() &&
           !MenuStack::IsForcedPagedInsteadOfDefault() && !CharacterSelection::PlayPendingTrackGeneration() &&
           !AppModes::PreparingGame();
}

// Older saves hold the zone's place in the carousel.
TrackZone ReadZone(const std::string& text) {
    if (const std::optional<int> index = ParseNumber<int>(text))
        return ZoneIndexMapper::Instance()->GetMappedZoneIndex(*index);
    return EnumUtilities::SafeParse(text, homeZone);
}

}

void ZoneCarouselOverlay::OnCreate() {
    using Self = ZoneCarouselOverlay;
    OverlayRoot::OnCreate();
    s_instance = this;
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("MainMenuActive", this, &Self::Event_MainMenuActive);
    EventDispatch::RegisterInterest("AvailableZonesUpdated", this, &Self::Event_AvailableZonesUpdated);
    EventDispatch::RegisterInterest("TakeoverZoneReveal", this, &Self::Event_TakeoverZoneReveal);
    EventDispatch::RegisterInterest("OnZoneRevealed", this, &Self::SetZoneAsRevealed);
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

void ZoneCarouselOverlay::OnStart() {
    OverlayRoot::OnStart();
    m_numActiveZones = ProgressionManager::GetAvailableZonesCount();
}

void ZoneCarouselOverlay::AfterShow(const std::any&) {
    UpdateChevrons();
    TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(false);
    StartWhileShown(WatchSwipes());
}

void ZoneCarouselOverlay::AfterHide() { TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(true); }

// Zones

void ZoneCarouselOverlay::Initialise() {
    ZoneCarouselOverlay& self = *s_instance;
    if (FTUEManager::AllowNormalGameplay() && !IsLocked(self.m_savedCurrentZone))
        self.UpdateCurrentZone(self.m_savedCurrentZone);
    else self.UpdateCurrentZoneIndex(0);

    for (int index = 0; index < self.m_numActiveZones && !IsAvailable(self.m_currentZoneIndex); ++index)
        self.UpdateCurrentZone(ZoneAt(index));
    if (std::exchange(self.m_hasBeenLoaded, true)) self.UpdateZone();
    else TrackDatabaseAccessor::Instance()->SetStartZone(int(self.m_currentZone));
    self.UpdateChevrons();
}

TrackZone ZoneCarouselOverlay::GetSelectedZone() { return s_instance ? s_instance->m_currentZone : homeZone; }

void ZoneCarouselOverlay::SetSelectedZone(TrackZone zone) {
    QVOutput::LogError(!AppModes::InMenu(), "Zone should not be changed unless in the Menu game state.");
    s_instance->UpdateCurrentZoneIndex(ZoneIndexMapper::Instance()->GetUnmappedZoneIndex(zone));
    s_instance->UpdateZone();
}

TrackZone ZoneCarouselOverlay::ZoneAt(int index) { return ZoneIndexMapper::Instance()->GetMappedZoneIndex(index); }

bool ZoneCarouselOverlay::IsLocked(TrackZone zone) {
    const auto zones = TrackDatabaseAccessor::Instance()->Database().Zones();
    return std::size_t(zone) >= zones.size() || !zones[int(zone)].IsUnlocked();
}

bool ZoneCarouselOverlay::IsAvailable(int index) {
    const TrackDatabase::ZoneInfo* zone = TrackDatabaseAccessor::Instance()->Database().GetZoneInfo(ZoneAt(index));
    return zone && ZoneState::Of(zone->id).trackAvailable;
}

void ZoneCarouselOverlay::UpdateCurrentZoneIndex(int index) {
    m_currentZoneIndex = Clamp(index, 0, std::max(m_numActiveZones - 1, 0));
    m_currentZone = ZoneAt(m_currentZoneIndex);
    EventDispatch::GenerateEvent("CarouselZoneChanged");
}

void ZoneCarouselOverlay::UpdateCurrentZone(TrackZone zone) {
    if (!ProgressionManager::IsZoneAvailable(zone)) return UpdateCurrentZoneIndex(0);
    m_currentZone = zone;
    m_currentZoneIndex = ZoneIndexMapper::Instance()->GetUnmappedZoneIndex(zone);
}

void ZoneCarouselOverlay::UpdateZone() {
    const TrackGenerator& track = *TrackGenerator::Instance();
    const int zone = int(m_currentZone);
    const bool isLaid = track.CurrentlyLoadingZoneIndex() == zone || track.CurrentFullyLoadedZoneIndex() == zone;
    if (isLaid && TrackDatabaseAccessor::Instance()->OriginalTrackIndex() == zone &&
        track.IsBuilderOnly() == PresentZone::BuilderMenuOpen())
        return;

    if (PropertyStore::GetState() == PropertyStore::State::Idle) PropertyStore::SaveDelayed();
    TrackDatabaseAccessor::Instance()->SetStartZone(zone);
    EventDispatch::GenerateEvent("ResetTrackState");
}

void ZoneCarouselOverlay::SetZoneAsRevealed(TrackZone zone) {
    m_revealedZonesState.SetIndex(int(zone), true);
    PropertyStore::SaveDelayed();
}

// The player's moves

bool ZoneCarouselOverlay::CanMoveToPreviousZone() const {
    if (m_currentZoneIndex <= 0) return false;
    const ProgressionData* previous =
        ProgressionManager::GetAvailableProgressionDataByZone(ZoneAt(m_currentZoneIndex - 1));
    return !previous || !previous->IsEventZone();
}

// The page of a locked zone stands on the closed curtain, and the player moves on from there.
bool ZoneCarouselOverlay::ScreenTransitionBlockingNavigation() const {
    return ZoneTransitionOverlay::IsTransitioning() ||
           ((ZoneTransitionOverlay::IsActive() || m_transitionBlockingScreen) && !IsLocked(m_currentZone));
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
    m_nextButton->SetActive(shown && m_currentZoneIndex < m_numActiveZones - 1);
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
    for (int index = m_currentZoneIndex + direction; index >= 0 && index < m_numActiveZones; index += direction) {
        if (!IsAvailable(index)) continue;
        BlockForScreenTransition(true);
        UpdateCurrentZoneIndex(index);
        ChangeZone();
        if (!IsLocked(m_currentZone)) m_currentBuilderZone = m_currentZone;
        return UpdateChevrons();
    }
}

// Where they lead

void ZoneCarouselOverlay::ChangeZone(TrackZone forcedZone) {
    m_changedInFrame = Clock::Frame();
    UpdateChevrons();
    if (!ZonesMayChange()) return;

    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    if (forcedZone != TrackZone::Invalid) SetSelectedZone(forcedZone);
    StopRoutines();
    if (IsLocked(m_currentZone)) StartRoutine(GoToLockedMenu());
    else if (IsRevealed(m_currentZone)) StartRoutine(GoToUnlockedZone());
    else StartRoutine(GoToRevealMenu());
}

// The screen's block stays on: only the arrows and the way home lie above it.
Routine ZoneCarouselOverlay::GoToLockedMenu() {
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    MenuStack::MoveToPage(MenuEnums::menu_locked_zone, /*replaceCurrent=*/true);
    EventDispatch::GenerateEvent("UpdateLockedZone", TrackZone(m_currentZone));
    UpdateChevrons();
}

Routine ZoneCarouselOverlay::GoToRevealMenu() {
    co_await Until(&LoadingScreenIsGone);
    BlockForScreenTransition(true);
    TrackGenerator::Instance()->SetCanGenerateTrackPieces(true);
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();

    EventDispatch::GenerateEvent("OnSetRevealZone", TrackZone(m_currentZone));
    MenuStack::MoveToPage(MenuEnums::menu_reveal_zone, /*replaceCurrent=*/true);
    co_await Until([this] { return !m_waitingForBuilderScene; });
    BlockForScreenTransition(false);
}

Routine ZoneCarouselOverlay::GoToUnlockedZone() {
    co_await Until(&LoadingScreenIsGone);
    BlockForScreenTransition(true);
    // The track waits, so that the curtain moves smoothly.
    TrackGenerator::Instance()->SetCanGenerateTrackPieces(false);
    const Finally allowTrack([] {
        if (const Ref<TrackGenerator> track = TrackGenerator::Instance()) track->SetCanGenerateTrackPieces(true);
    });
    if (IsCurrentOrComing(MenuEnums::menu_locked_zone))
        MenuStack::MoveToPage(MenuEnums::menu_builder, /*replaceCurrent=*/true);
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
    if (IsCurrentOrComing(MenuEnums::menu_reveal_zone)) co_return;

    const bool takenOver = EventManager::GetEffectOfType<EventEffectTakeoverZone>({.errorIfMoreThanOne = false});
    const TrackZone start = takenOver ? ProgressionManager::GetAvailableZoneByIndex(0) : homeZone;
    if (start != m_currentZone && ZonesMayChange()) co_return ChangeZone(start);
    if (start != m_currentZone) SetSelectedZone(start);
    else UpdateZone(); // a move may have cut its track short
    co_await ExitTransitionOverlay();
}

Routine ZoneCarouselOverlay::WaitForLoadingScreenFlow(TrackZone takeoverZone) {
    co_await Until(&LoadingScreenIsGone);
    PerformTakeoverZoneReveal(takeoverZone);
}

void ZoneCarouselOverlay::PerformTakeoverZoneReveal(TrackZone zone) {
    SetZoneAsRevealed(zone);
    UpdateCurrentZone(zone);
    ChangeZone();
}

// Events

void ZoneCarouselOverlay::Event_MainMenuActive() {
    // The player may have come home from a zone that he cannot build in.
    if (!IsOpen(m_currentBuilderZone) || !ProgressionManager::IsZoneAvailable(m_currentBuilderZone))
        m_currentBuilderZone = homeZone;
    m_builderPinSelected = false;
    // By whichever way he has come, he needs a track again.
    if (PresentZone::BuilderMenuOpen()) ReturnToStartingZone();
    UpdateChevrons();
}

void ZoneCarouselOverlay::Event_AvailableZonesUpdated() {
    m_numActiveZones = ProgressionManager::GetAvailableZonesCount();
    if (!m_hasBeenLoaded) return;
    const TrackZone before = m_currentZone;
    UpdateCurrentZone(before);
    if (m_currentZone == before) UpdateChevrons();
    else ChangeZone();
}

void ZoneCarouselOverlay::Event_TakeoverZoneReveal(TrackZone zone) {
    if (zone == TrackZone::Invalid) return;
    if (ZonesMayChange()) StopRoutines(); // else no change follows that would open the curtain in their place
    StartRoutine(WaitForLoadingScreenFlow(zone));
}

void ZoneCarouselOverlay::Event_BuilderMenuHidden() {
    // From the store the player comes back to the zone that he was building.
    if (Quitting::IsQuitting() || !IsOpen(m_currentZone) || IsCurrentOrComing(MenuEnums::menu_store_rings)) return;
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

void ZoneCarouselOverlay::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_savedCurrentZone = ReadZone(properties.GetString(PropertyStoreStartZoneIndex));
    m_currentBuilderZone = ReadZone(properties.GetString(PropertyStoreLastSelectedBuilderZone));
    m_revealedZonesState = properties.GetIntWithDefault(PropertyStoreRevealedZones, 1);
    m_revealedZonesState.SetIndex(int(homeZone), true); // the way home leads there
}

void ZoneCarouselOverlay::Event_OnGameDataSaveRequest() {
    if (m_hasBeenLoaded && IsOpen(m_currentZone)) {
        PropertyStore::Store(PropertyStoreStartZoneIndex, NameOf(m_currentZone));
        PropertyStore::Store(PropertyStoreLastSelectedBuilderZone, NameOf(m_currentBuilderZone));
    }
    PropertyStore::Store(PropertyStoreRevealedZones, m_revealedZonesState.ToInt());
}
