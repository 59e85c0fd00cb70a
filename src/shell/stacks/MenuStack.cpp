#include "shell/stacks/MenuStack.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "core/systems/ProcessManager.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "shell/stacks/OverlaySystem.h"

static const LogCategory<MenuStack> logCategory;

MenuStack::MenuStack(Callback<bool()> dailyRewardsComeFirst, Callback<void()> onNoWayBack)
    : m_dailyRewardsComeFirst(dailyRewardsComeFirst), m_onNoWayBack(onNoWayBack) {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&MenuStack::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&MenuStack::Shutdown>(this));
}

MenuStack& MenuStack::Instance() { return *ProcessManager::GetSystem<MenuStack>(); }

void MenuStack::Initialise() {
    BackButtonHandler::Instance().AddBackButtonRequirement(this);
    World::OnPause().Add(Bind<&MenuStack::OnApplicationPause>(this));
    EventDispatch::RegisterInterest("DisableGameState", this, &MenuStack::Event_DisableGameState);
    EventDispatch::RegisterInterest("StartGameState", this, &MenuStack::Event_StartGameState);
    EventDispatch::RegisterInterest("MainMenuActive", this, &MenuStack::Event_MainMenuActive);
}

void MenuStack::Shutdown() {
    CloseMenuSystem();
    BackButtonHandler::Instance().RemoveBackButtonRequirement(this);
    EventDispatch::UnregisterAllInterest(this);
}

MenuEnums MenuStack::GetCurrentPageEnum() {
    const Ref<MenuStack> stack = ProcessManager::GetSystemSafe<MenuStack>();
    return stack ? stack->m_currentPage : MenuEnums::none;
}

std::string MenuStack::GetMenuShown() {
    const MenuEnums page = GetCurrentPageEnum();
    return page == MenuEnums::none ? "" : ToText(page);
}

Ref<MenuRoot> MenuStack::GetMenuPage(MenuEnums page) const {
    return page == MenuEnums::none || NameOf(page).empty() ? nullptr : MenuSceneRegistrar::GetMenuRootFromEnum(page);
}

Routine MenuStack::WaitForTransitionEnd() {
    co_await Until([] { return !Instance().m_pendingPage; });
}

void MenuStack::MoveToPage(MenuEnums page, bool replaceCurrent) {
    if (page != GetCurrentPageEnum()) Instance().MoveToPage(page, false, replaceCurrent);
}

void MenuStack::MoveToPage(MenuEnums page, bool transitionPathInReverse, bool replaceCurrentPage) {
    if (m_pendingPage) return;
    const Ref<MenuRoot> wanted = GetMenuPage(page);
    if (!wanted && page != MenuEnums::none) QVOutput::LogError("No scene has the page {}", ToText(page));
    if (!wanted && m_menuStack.size() < 2) return m_onNoWayBack();

    m_pendingPage = wanted ? wanted : m_menuStack[m_menuStack.size() - 2];
    m_nextPage = m_pendingPage->EnumIdentifier();
    m_replaceCurrentPage = replaceCurrentPage;
    m_transitionDirection =
        transitionPathInReverse || !wanted ? TransitionDirection::Backwards : TransitionDirection::Forward;
    if (!m_menuStack.empty()) LeaveTopPage(m_pendingPage->OverlaysEnabled());
    m_move = QVCoroutine::Start(ShowPendingPage());
}

void MenuStack::LeaveTopPage(const std::vector<std::string>& overlaysToKeep) {
    const Ref<MenuRoot> top = m_menuStack.back();
    if (top->IsShowing()) top->Hide();
    for (const std::string& overlay : top->OverlaysEnabled())
        if (std::ranges::find(overlaysToKeep, overlay) == overlaysToKeep.end())
            OverlaySystem::Instance().HideOverlay(overlay);
}

Routine MenuStack::ShowPendingPage() {
    // Clear the pending page even if an exception is thrown. Otherwise every later MoveToPage would be ignored.
    const Finally release([this] {
        m_pendingPage = nullptr;
        m_nextPage = MenuEnums::none;
    });
    co_await NextFrame();
    ShowPage(*m_pendingPage);
}

void MenuStack::ShowPage(MenuRoot& page) {
    const MenuEnums id = page.EnumIdentifier();
    ConditionalLog("Shows {}", NameOf(id));
    if (!m_menuStack.empty()) EventDispatch::GenerateEvent("MenuLeavingPage", m_menuStack.back()->EnumIdentifier());
    if (m_transitionDirection == TransitionDirection::Backwards) {
        UnwindTo(page);
    } else {
        if (m_replaceCurrentPage && !m_menuStack.empty()) m_menuStack.pop_back();
        SafetyPush(page);
    }
    EventDispatch::GenerateEvent("MenuEnteringPage", id);
    m_currentPage = id;
    m_nextPage = MenuEnums::none;
    QVOutput::Breadcrumb(NameOf(id));

    page.Show();
    if (!m_isForcedPage || id != MenuEnums::menu_daily_rewards)
        for (const std::string& overlay : page.OverlaysEnabled()) OverlaySystem::Instance().ShowOverlay(overlay);
    m_onPageShown(id);
}

// Removes all pages above `page`. Returns false and changes nothing if the page is not in the stack.
bool MenuStack::UnwindTo(const MenuRoot& page) {
    const auto found = std::ranges::find(m_menuStack, &page, &Ref<MenuRoot>::Get);
    if (found == m_menuStack.end()) return false;
    m_menuStack.erase(found + 1, m_menuStack.end());
    return true;
}

void MenuStack::SafetyPush(Ref<MenuRoot> page) {
    if (page && !UnwindTo(*page)) m_menuStack.push_back(page);
}

void MenuStack::MenuStackSafetyPush(MenuEnums page) { Instance().SafetyPush(Instance().GetMenuPage(page)); }

void MenuStack::CloseMenuSystem() {
    if (m_menuStack.empty()) return;
    const MenuEnums top = m_menuStack.back()->EnumIdentifier();
    LeaveTopPage({});
    EventDispatch::GenerateEvent("MenuLeavingPage", top);
    m_menuStack.clear();
    m_currentPage = MenuEnums::none;
}

MenuEnums MenuStack::GetDefaultPageEnums(AppMode mode) const {
    if (m_requestedStartPageEnum != MenuEnums::none) return m_requestedStartPageEnum;
    return mode == AppMode::PauseMenu ? MenuEnums::menu_pause : MenuEnums::menu_main;
}

// Closes all pages, and stops a page that is about to open. Otherwise, the countdown page could still open in the main
// menu, and start a run there.
void MenuStack::Event_DisableGameState() {
    StopRoutine(m_move);
    CloseMenuSystem();
}

void MenuStack::Event_StartGameState(AppMode mode) {
    StopRoutine(m_move);
    if (mode != AppMode::PauseMenu) CloseMenuSystem();
    if (mode == AppMode::Game) return;

    const MenuEnums startPage = GetDefaultPageEnums(mode);
    const Ref<MenuRoot> root = GetMenuPage(startPage);
    SafetyPush(root);
    if (m_dailyRewardsComeFirst() && mode != AppMode::PauseMenu) {
        m_isForcedPage = true;
        // Keep the start page in the stack (replaceCurrentPage is false), so that the player can go back to it.
        MoveToPage(MenuEnums::menu_daily_rewards, false, false);
    } else {
        if (root) m_menuStack.pop_back();
        MoveToRequestedOr(startPage);
    }
    m_requestedStartPageEnum = MenuEnums::none;
}

void MenuStack::MoveToRequestedOr(MenuEnums page) {
    if (m_requestedStartPageEnum == MenuEnums::none) return MoveToPage(page, false, false);
    if (m_requestedStartPageEnum != MenuEnums::menu_count_down)
        return MoveToPage(m_requestedStartPageEnum, false, true);
    m_appPaused = true;
    QVCoroutine::Start(MoveOnceResumed(m_requestedStartPageEnum));
}

Routine MenuStack::MoveOnceResumed(MenuEnums page) {
    co_await Until([this] { return !m_appPaused; });
    MoveToPage(page, false, false);
}

void MenuStack::KVXPromoClosed() {
    Instance().m_kvxPromoShowing = false;
    Instance().m_kvxPromoClosedOnFrame = Clock::Frame();
}

bool MenuStack::CanProcessBackButton() { return !m_kvxPromoShowing && Clock::Frame() != m_kvxPromoClosedOnFrame; }
