#pragma once
#include "common/AppModes.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ISystem.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/MenuEnums.h"

class MenuRoot;

// Shows the menu pages, and remembers the previous pages, so that the back key can return to them. Created when the
// application starts.
class MenuStack : public PlainSystem, public IBackButtonRequirement, public IConditionalLogger {
public:
    ENUMERATION(TransitionDirection, Forward, Backwards)

    // `dailyRewardsComeFirst` returns true if the page of the daily rewards must come before the main menu.
    // `onNoWayBack` is called when the player goes back and there is no previous page.
    MenuStack(Callback<bool()> dailyRewardsComeFirst, Callback<void()> onNoWayBack);
    static MenuStack& Instance();

    // Opens a page. If `page` is `none` or doesn't exist, returns to the previous page. Does nothing while another page
    // is still opening.
    static void MoveToPage(MenuEnums page, bool replaceCurrent = false);
    static MenuEnums GetCurrentPageEnum();
    static std::string GetMenuShown(); // the current page, such as "menu_main"; empty if there is none
    static bool IsTransitioning() { return Instance().NextPage() != MenuEnums::none; }
    // Waits until no page change is under way. Use this before a MoveToPage that must not be ignored.
    static Routine WaitForTransitionEnd();
    static int GetMenuStackCount() { return int(Instance().m_menuStack.size()); }
    // Puts the page on top of the stack without showing it. If the page is already in the stack, removes all pages
    // above it.
    static void MenuStackSafetyPush(MenuEnums page);

    // Sets the page that opens at the next return to the menus, in place of the default page.
    static void SetRequestPageEnum(MenuEnums page) { Instance().m_requestedStartPageEnum = page; }
    static bool IsForcedPagedInsteadOfDefault() { return Instance().m_isForcedPage; }
    static void SetIsForcedPagedInsteadOfDefault(bool forced) { Instance().m_isForcedPage = forced; }
    static void SetForcedPageTrue() { SetIsForcedPagedInsteadOfDefault(true); }
    // Listeners are called when a page and its overlays have appeared.
    static Listeners<MenuEnums>& OnPageShown() { return Instance().m_onPageShown; }

    // Switches the back key off until KVXPromoClosed. Called when an advert for the publisher's other games covers the
    // screen.
    static void KVXPromoShown() { Instance().m_kvxPromoShowing = true; }
    static void KVXPromoClosed();

    void MoveToPage(MenuEnums page, bool transitionPathInReverse, bool replaceCurrentPage);
    // Closes all open pages. If MoveToPage has just been called, its page still opens one frame later.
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

    MenuEnums m_nextPage = MenuEnums::none; // page that MoveToPage is opening
    Ref<MenuRoot> m_pendingPage;
    Ref<Running> m_move;
    bool m_replaceCurrentPage = false;
    TransitionDirection m_transitionDirection = TransitionDirection::Forward;

    bool m_kvxPromoShowing = false;
    int m_kvxPromoClosedOnFrame = -1;
};
