#pragma once
#include "common/AppModes.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ISystem.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/MenuEnums.h"

class MenuRoot;

// Decides which page is current, and keeps those that the player walked through so that the back key returns along
// them. The old page is hidden at once, the new one shown a frame later; "MenuLeavingPage" and "MenuEnteringPage" carry
// the ids. A system of the application.
class MenuStack : public PlainSystem, public IBackButtonRequirement, public IConditionalLogger {
public:
    ENUMERATION(TransitionDirection, Forward, Backwards)

    // Whether the page of the daily rewards comes before the main menu; and what happens where no page is left to go
    // back to. Only the menus know.
    MenuStack(Callback<bool()> dailyRewardsComeFirst, Callback<void()> onNoWayBack);
    static MenuStack& Instance();

    // `none`, like any page that does not exist, means back. Dropped while another move is under way.
    static void MoveToPage(MenuEnums page, bool replaceCurrent = false);
    static MenuEnums GetCurrentPageEnum();
    static std::string GetMenuShown(); // the id's name; empty without a page
    static bool IsTransitioning() { return Instance().NextPage() != MenuEnums::none; }
    // Wait for it before a move that must not be dropped.
    static Routine WaitForTransitionEnd();
    static int GetMenuStackCount() { return int(Instance().m_menuStack.size()); }
    // Puts the page on top without showing it; if it is in the stack already, what lies above it goes.
    static void MenuStackSafetyPush(MenuEnums page);

    // The page on which the next return to the menus starts, in place of the usual one.
    static void SetRequestPageEnum(MenuEnums page) { Instance().m_requestedStartPageEnum = page; }
    static bool IsForcedPagedInsteadOfDefault() { return Instance().m_isForcedPage; }
    static void SetIsForcedPagedInsteadOfDefault(bool forced) { Instance().m_isForcedPage = forced; }
    static void SetForcedPageTrue() { SetIsForcedPagedInsteadOfDefault(true); }
    // A page has come, with its overlays.
    static Listeners<MenuEnums>& OnPageShown() { return Instance().m_onPageShown; }

    // The full-screen cross-promotion takes the back key for itself.
    static void KVXPromoShown() { Instance().m_kvxPromoShowing = true; }
    static void KVXPromoClosed();

    void MoveToPage(MenuEnums page, bool transitionPathInReverse, bool replaceCurrentPage);
    // A move that has been accepted still shows its page.
    void CloseMenuSystem();
    Ref<MenuRoot> GetMenuPage(MenuEnums page) const;
    MenuEnums GetDefaultPageEnums(AppMode mode) const;
    MenuEnums NextPage() const { return m_nextPage; }
    void SetNextPage(MenuEnums page) { m_nextPage = page; }
    void OnApplicationPause(bool paused) { m_appPaused = paused; }
    bool CanProcessBackButton() override;

private:
    void Initialise();
    void Shutdown();

    void LeaveTopPage(const std::vector<std::string>& overlaysToKeep);
    Routine ShowPendingPage();
    void ShowPage(MenuRoot& page);
    bool UnwindTo(const MenuRoot& page);
    void SafetyPush(Ref<MenuRoot> page);
    void MoveToRequestedOr(MenuEnums page);
    Routine MoveOnceResumed(MenuEnums page);

    void Event_DisableGameState();
    void Event_StartGameState(AppMode mode);
    void Event_MainMenuActive() { m_isForcedPage = false; }

    const Callback<bool()> m_dailyRewardsComeFirst;
    const Callback<void()> m_onNoWayBack;
    Listeners<MenuEnums> m_onPageShown;

    std::vector<Ref<MenuRoot>> m_menuStack; // the current page last
    MenuEnums m_currentPage = MenuEnums::none, m_requestedStartPageEnum = MenuEnums::none;
    bool m_isForcedPage = false, m_appPaused = false;

    // The move that has been accepted
    MenuEnums m_nextPage = MenuEnums::none;
    Ref<MenuRoot> m_pendingPage;
    Ref<Running> m_move;
    bool m_replaceCurrentPage = false;
    TransitionDirection m_transitionDirection = TransitionDirection::Forward;

    bool m_kvxPromoShowing = false;
    int m_kvxPromoClosedOnFrame = -1;
};
