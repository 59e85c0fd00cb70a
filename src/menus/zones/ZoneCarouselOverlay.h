#pragma once

#include "common/messages/Enumerations.h"
#include "core/systems/HasInstance.h"
#include "progress/zones/PresentZone.h"
#include "shell/gestures/SimpleGestureMonitor.h"
#include "shell/stacks/OverlayRoot.h"

class BuilderPin;
class ToolTip;

// Pages through the zones, by its two arrows or a swipe. A move leads, behind the curtain, to the zone, to its reveal,
// or to the page that says what unlocks it. Lives in the interface scene.
class ZoneCarouselOverlay : public OverlayRoot, public HasInstance<ZoneCarouselOverlay> {
public:
    static constexpr std::string_view OverlayID = "ZoneCarouselOverlay";
    static constexpr double MaxSwipeDuration = 0.4; // from its recognition to the lifting of the finger

    // Selects a zone and lays its track, but leaves pages and curtain alone.
    static void SetSelectedZone(TrackZone zone);
    static bool TransitionBlockingScreen() { return s_instance && s_instance->ScreenTransitionBlockingNavigation(); }

    void UpdateChevrons();
    // From a page that stands on the closed curtain to the main menu.
    void GoHome();
    void Action_PreviousZone();
    void Action_NextZone();
    void ShowEventBuilderTooltip();

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    using Move = void (ZoneCarouselOverlay::*)();

    // The player's moves
    bool ScreenTransitionBlockingNavigation() const;
    bool ZoneNavigationBlocked() const;
    void BlockForScreenTransition(bool block);
    Routine WatchSwipes();
    void ReadSwipe();
    void MoveBy(int direction);

    // Where they lead
    static void UpdateZone();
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

    // Authored
    Ref<Object> m_previousButton, m_nextButton, m_screenBlocker;
    float m_changeZoneThreshold = 0.4f; // the curtain stays closed for at least this long
    Ref<ToolTip> m_builderEventZoneTooltip;

    SimpleGestureMonitor m_simpleGestureMonitor;
    Move m_swipeAction = nullptr; // happens when the finger lifts
    double m_swipeTime = 0;

    int m_changedInFrame = -1;
    bool m_transitionBlockingScreen = false, m_waitingForBuilderScene = false, m_builderPinSelected = false;

    DESCRIBE(ZoneCarouselOverlay, OverlayRoot, m_previousButton, m_nextButton, m_screenBlocker, m_changeZoneThreshold,
             m_builderEventZoneTooltip, Action_PreviousZone, Action_NextZone, ShowEventBuilderTooltip)
};
