#pragma once

#include "common/messages/Enumerations.h"
#include "core/collections/BitFlags32.h"
#include "progress/zones/PresentZone.h"
#include "shell/gestures/SimpleGestureMonitor.h"
#include "shell/stacks/OverlayRoot.h"

class ActiveProperties;
class BuilderPin;
class ToolTip;

// Pages through the zones, by its two arrows or a swipe, and knows which one is selected: the one that the builder
// shows and in which the next run starts. A move leads, behind the curtain, to the zone, to its reveal, or to the page
// that says what unlocks it. An index is a place in the order of the ZoneIndexMapper. Lives in the interface scene.
class ZoneCarouselOverlay : public OverlayRoot {
public:
    static constexpr std::string_view OverlayID = "ZoneCarouselOverlay";
    static constexpr std::string_view PropertyStoreStartZoneIndex = "StartZoneIndex",
                                      PropertyStoreRevealedZones = "RevealedZonesState",
                                      PropertyStoreLastSelectedBuilderZone = "LastSelectedBuilder";
    static constexpr double MaxSwipeDuration = 0.4; // from its recognition to the lifting of the finger

    static Ref<ZoneCarouselOverlay> Instance() { return s_instance; }

    // Chooses the start zone, once the save and the zones are known.
    static void Initialise();
    static TrackZone GetSelectedZone();
    // Lays its track, but leaves pages and curtain alone.
    static void SetSelectedZone(TrackZone zone);
    static bool TransitionBlockingScreen() { return s_instance && s_instance->ScreenTransitionBlockingNavigation(); }

    TrackZone CurrentBuilderZone() const { return m_currentBuilderZone; } // the last that the player moved to
    TrackZone SavedCurrentZone() const { return m_savedCurrentZone; }
    void SetSavedCurrentZone(TrackZone zone) { m_savedCurrentZone = zone; }
    bool IsRevealed(TrackZone zone) const { return m_revealedZonesState.IsIndexSet(int(zone)); }

    void UpdateChevrons();
    // From a page that stands on the closed curtain to the main menu.
    void GoHome();
    void Action_PreviousZone();
    void Action_NextZone();
    void ShowEventBuilderTooltip();

protected:
    void OnCreate() override;
    void OnStart() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    using Move = void (ZoneCarouselOverlay::*)();

    // Zones
    static TrackZone ZoneAt(int index);
    static bool IsLocked(TrackZone zone);
    static bool IsAvailable(int index);
    bool IsOpen(TrackZone zone) const { return IsRevealed(zone) && !IsLocked(zone); }
    void UpdateCurrentZoneIndex(int index);
    void UpdateCurrentZone(TrackZone zone);
    void UpdateZone();
    void SetZoneAsRevealed(TrackZone zone);

    // The player's moves
    bool CanMoveToPreviousZone() const;
    bool ScreenTransitionBlockingNavigation() const;
    bool ZoneNavigationBlocked() const;
    void BlockForScreenTransition(bool block);
    Routine WatchSwipes();
    void ReadSwipe();
    void MoveBy(int direction);

    // Where they lead
    void ChangeZone(TrackZone forcedZone = TrackZone::Invalid);
    Routine GoToLockedMenu();
    Routine GoToRevealMenu();
    Routine GoToUnlockedZone();
    Routine ExitTransitionOverlay();
    void ReturnToStartingZone();
    Routine MoveStartingZone();
    Routine WaitForLoadingScreenFlow(TrackZone takeoverZone);
    void PerformTakeoverZoneReveal(TrackZone zone);

    void Event_MainMenuActive();
    void Event_AvailableZonesUpdated();
    void Event_TakeoverZoneReveal(TrackZone zone);
    void Event_BuilderMenuOpened() { PresentZone::SetBuilderMenuOpen(true); }
    void Event_DisableGameState() { PresentZone::SetBuilderMenuOpen(false); } // the loading screen waits for a track
    void Event_BuilderMenuHidden();
    void Event_OnBuilderSceneLoadStart() { m_waitingForBuilderScene = true; }
    void Event_OnBuilderSceneLoadFinish();
    void Event_OnBuilderPinSelected(Ref<BuilderPin>);
    void Event_OnBuilderPinsShow();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    static inline Ref<ZoneCarouselOverlay> s_instance;

    // Authored
    Ref<Object> m_previousButton, m_nextButton, m_screenBlocker;
    float m_changeZoneThreshold = 0.4f; // the curtain stays closed for at least this long
    Ref<ToolTip> m_builderEventZoneTooltip;

    int m_currentZoneIndex = 0, m_numActiveZones = 0;
    TrackZone m_currentZone{}, m_currentBuilderZone{}, m_savedCurrentZone{};
    BitFlags32 m_revealedZonesState{1}; // by zone

    SimpleGestureMonitor m_simpleGestureMonitor;
    Move m_swipeAction = nullptr; // happens when the finger lifts
    double m_swipeTime = 0;

    int m_changedInFrame = -1;
    bool m_hasBeenLoaded = false, m_transitionBlockingScreen = false;
    bool m_waitingForBuilderScene = false, m_builderPinSelected = false;

    DESCRIBE(ZoneCarouselOverlay, OverlayRoot, m_previousButton, m_nextButton, m_screenBlocker, m_changeZoneThreshold,
             m_builderEventZoneTooltip, Action_PreviousZone, Action_NextZone, ShowEventBuilderTooltip)
};
