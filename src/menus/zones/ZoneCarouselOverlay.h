#pragma once

#include "common/messages/TrackZone.h"
#include "core/systems/HasInstance.h"
#include "progress/zones/PresentZone.h"
#include "shell/gestures/SimpleGestureMonitor.h"
#include "shell/stacks/OverlayRoot.h"

class BuilderPin;
class ToolTip;

// Lets the player move between the zones, with two arrows or a swipe. The transition curtain hides each change of zone.
class ZoneCarouselOverlay : public OverlayRoot, public HasInstance<ZoneCarouselOverlay> {
public:
    static constexpr std::string_view OverlayID = "ZoneCarouselOverlay";
    static constexpr double MaxSwipeDuration = 0.4; // seconds from recognising a swipe to lifting the finger

    // Selects a zone and generates its track. Doesn't change the page or the transition curtain.
    static void SetSelectedZone(TrackZone zone);
    static bool TransitionBlockingScreen() { return s_instance && s_instance->ScreenTransitionBlockingNavigation(); }

    void UpdateChevrons();
    // Returns to the main menu from the page of a locked zone, or from the page that reveals a zone.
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

    bool ScreenTransitionBlockingNavigation() const;
    bool ZoneNavigationBlocked() const;
    void BlockForScreenTransition(bool block);
    Routine WatchSwipes();
    void ReadSwipe();
    void MoveBy(int direction);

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
    // Lets the game generate the next track. No track is generated while PresentZone::BuilderMenuOpen() is true.
    void Event_DisableGameState() { PresentZone::SetBuilderMenuOpen(false); }
    void Event_BuilderMenuHidden();
    void Event_OnBuilderSceneLoadStart() { m_waitingForBuilderScene = true; }
    void Event_OnBuilderSceneLoadFinish();
    void Event_OnBuilderPinSelected(Ref<BuilderPin>);
    void Event_OnBuilderPinsShow();

    Ref<Object> m_previousButton, m_nextButton, m_screenBlocker;
    float m_changeZoneThreshold = 0.4f; // minimum time in seconds for which the transition curtain stays closed
    Ref<ToolTip> m_builderEventZoneTooltip;

    SimpleGestureMonitor m_simpleGestureMonitor;
    Move m_swipeAction = nullptr; // called when the finger is lifted
    double m_swipeTime = 0;

    int m_changedInFrame = -1;
    bool m_transitionBlockingScreen = false, m_waitingForBuilderScene = false, m_builderPinSelected = false;

    DESCRIBE(ZoneCarouselOverlay, OverlayRoot, m_previousButton, m_nextButton, m_screenBlocker, m_changeZoneThreshold,
             m_builderEventZoneTooltip, Action_PreviousZone, Action_NextZone, ShowEventBuilderTooltip)
};
