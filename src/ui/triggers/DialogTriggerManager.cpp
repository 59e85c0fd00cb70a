/*
 * Chooses which registered dialog controllers may show, either on arrival at a page or by direct
 * request. Both ways gather candidates and pass them to ShowFirst, which gives permission up to a
 * limit. They share m_state: a request holds it at DialogRequestEvent until its dialogs close, and
 * HandlePageChange waits for that. Leaving a page stops the routines and sets the state to Idle.
 */
#include "ui/triggers/DialogTriggerManager.h"

#include <algorithm>
#include <functional>

#include "app/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Strings.h"
#include "ui/stacks/DialogStack.h"
#include "ui/triggers/DialogTriggerController.h"

REGISTER_TYPE(DialogTriggerManager);

namespace {

constexpr double longestWaitForIdle = 5, longestWaitForRequest = 10;

using Controller = Ref<DialogTriggerController>;

void SortByPriority(std::vector<Controller>& controllers) {
    // The page routine lets frames pass after gathering, so references may have become empty. They
    // must go before the sort, which dereferences each one. Equal priorities keep their order.
    std::erase(controllers, Controller());
    std::ranges::stable_sort(controllers, std::greater(), [](Controller it) { return it->Priority(); });
}

// Answers whether there was any.
bool ShowFirst(const std::vector<Controller>& controllers, int limit) {
    // The comparison is made in int, so a negative limit shows nothing instead of becoming a huge
    // unsigned number.
    const int count = std::min<int>(limit, controllers.size());
    for (int i = 0; i < count; ++i) controllers[i]->ReceivePermissionToShow();
    return count > 0;
}

}

void DialogTriggerManager::OnCreate() {
    MonoSingleton::OnCreate();
    constexpr auto first = EventDispatch::Priority::Highest;
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &DialogTriggerManager::Event_MenuLeavingPage, first);
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &DialogTriggerManager::Event_MenuEnteringPage, first);
}

// A page without a row gets the default; a row with 0 keeps its page free of arrival dialogs.
int DialogTriggerManager::MaxDialogsForMenuPage(MenuEnums page) const {
    const auto found = std::ranges::find(m_dialogsPerPage, page, &DialogsPerMenuPage::pageEnum);
    return found == m_dialogsPerPage.end() ? m_defaultDialogsPerPage : found->maxDialogs;
}

Controller DialogTriggerManager::GetDialogTriggerControllerFromId(std::string_view id) const {
    const auto found = std::ranges::find_if(m_dialogsList, [&](Controller it) { return it && it->DialogId() == id; });
    return found == m_dialogsList.end() ? nullptr : *found;
}

void DialogTriggerManager::DialogRegisterForPages(DialogTriggerController& controller) {
    if (GetDialogTriggerControllerFromId(controller.DialogId()))
        return QVOutput::LogError("Two dialog triggers have the id \"{}\"", controller.DialogId());
    m_dialogsList.push_back(controller);
}

void DialogTriggerManager::Interrupt() {
    StopRoutines();
    m_state = ManagerState::Idle;
}

void DialogTriggerManager::Event_MenuEnteringPage(MenuEnums page) {
    StopRoutines();
    StartRoutine(HandlePageChange(page));
}

Routine DialogTriggerManager::HandlePageChange(MenuEnums page) {
    const double patienceEnd = Clock::UnscaledTime() + longestWaitForIdle;
    // The time limit lets the page go on even if nothing resets the state.
    co_await Until([&] { return m_state != ManagerState::DialogRequestEvent || Clock::UnscaledTime() >= patienceEnd; });
    m_state = ManagerState::HandlingPageChange;
    co_await NextFrame();

    Controllers candidates;
    for (const Controller controller : m_dialogsList)
        if (controller && controller->ReadyToDisplay(page, false)) candidates.push_back(controller);
    co_await NextFrame();

    // A direct request goes first, and the page's own dialogs are out of place if it takes long.
    const double lastMoment = Clock::UnscaledTime() + longestWaitForRequest;
    co_await Until([this] { return m_state != ManagerState::DialogRequestEvent; });
    m_state = ManagerState::Idle;
    // If a request made meanwhile closes after 4 seconds, the page's dialogs still follow; after
    // 12 seconds they are dropped.
    if (Clock::UnscaledTime() >= lastMoment) co_return;
    SortByPriority(candidates);
    ShowFirst(candidates, MaxDialogsForMenuPage(page));
}

bool DialogTriggerManager::RequestDialog(int maxDialogs, std::string_view dialogIds, bool overridePriority,
                                         bool ignoreTriggerConstraints) {
    Controllers candidates;
    for (const std::string& id : Split(dialogIds, ',')) {
        const Controller controller = GetDialogTriggerControllerFromId(Trimmed(id));
        if (controller && controller->CanShow(ignoreTriggerConstraints)) candidates.push_back(controller);
    }
    // For "a, b" and a limit of 1, a goes first if both can show. With overridePriority, the one
    // of higher priority does.
    if (overridePriority) SortByPriority(candidates);
    if (!ShowFirst(candidates, maxDialogs)) return false;

    m_state = ManagerState::DialogRequestEvent;
    StartRoutine(WaitForDialogToClose());
    return true;
}

Routine DialogTriggerManager::WaitForDialogToClose() {
    // The dialog may not be on the stack yet, and without this frame the state could return to
    // Idle at once.
    co_await NextFrame();
    co_await Until([] { return !DialogStack::IsDialogShown(); });
    m_state = ManagerState::Idle;
}

void DialogTriggerManager::FireHighPriorityDialog(std::string_view dialogId) {
    Interrupt();
    if (const Controller controller = GetDialogTriggerControllerFromId(dialogId)) controller->ReceivePermissionToShow();
}
