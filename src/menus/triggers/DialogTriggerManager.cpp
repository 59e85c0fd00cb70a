#include "menus/triggers/DialogTriggerManager.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Strings.h"
#include "menus/triggers/DialogTriggerController.h"
#include "shell/stacks/DialogStack.h"
#include <algorithm>
#include <functional>

REGISTER_TYPE(DialogTriggerManager);

namespace {

constexpr double longestWaitForIdle = 5, longestWaitForRequest = 10;
constexpr int framesForOptions = 4;

using Controller = Ref<DialogTriggerController>;

}

void DialogTriggerManager::SortByPriority(std::vector<Candidate>& candidates) {
    std::ranges::stable_sort(candidates, std::greater(), &Candidate::priority);
}

bool DialogTriggerManager::ShowFirst(std::span<const Candidate> candidates, int limit) {
    int shown = 0;
    for (const Candidate& candidate : candidates) {
        if (!candidate.controller || shown >= limit) continue;
        candidate.controller->ReceivePermissionToShow();
        ++shown;
    }
    return shown > 0;
}

void DialogTriggerManager::OnCreate() {
    MonoSingleton::OnCreate();
    constexpr auto first = EventDispatch::Priority::Highest;
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &DialogTriggerManager::Event_MenuLeavingPage, first);
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &DialogTriggerManager::Event_MenuEnteringPage, first);
}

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
    ForgetPage();
    m_state = ManagerState::Idle;
}

void DialogTriggerManager::Event_MenuEnteringPage(MenuEnums page) {
    StopRoutines();
    ForgetPage();
    StartRoutine(HandlePageChange(page));
}

Routine DialogTriggerManager::HandlePageChange(MenuEnums page) {
    const double patienceEnd = Clock::UnscaledTime() + longestWaitForIdle;
    co_await Until([&] { return m_state != ManagerState::DialogRequestEvent || Clock::UnscaledTime() >= patienceEnd; });
    m_state = ManagerState::HandlingPageChange;
    m_currentPageHandledEnum = page;
    co_await NextFrame();
    GatherCandidates();
    co_await NextFrame();

    // Open this page's dialogs before this time or not at all.
    const double lastMoment = Clock::UnscaledTime() + longestWaitForRequest;
    co_await Until([this] { return m_state != ManagerState::DialogRequestEvent; });
    if (Clock::UnscaledTime() < lastMoment) TriggerDialogWithHighestPriority();
    else ForgetPage();
}

void DialogTriggerManager::GatherCandidates() {
    for (const Controller controller : m_dialogsList) {
        if (!controller || !controller->LocationMatchEnum(m_currentPageHandledEnum)) continue;
        ++m_numberDialogsExpected;
        if (controller->ReadyToDisplay(m_currentPageHandledEnum, false))
            m_currentEventPriorityList.push_back({controller, controller->Priority()});
    }
}

void DialogTriggerManager::TriggerDialogWithHighestPriority() {
    SortByPriority(m_currentEventPriorityList);
    ShowFirst(m_currentEventPriorityList, MaxDialogsForMenuPage(m_currentPageHandledEnum));
    m_state = ManagerState::Idle;
    ForgetPage();
}

void DialogTriggerManager::ForgetPage() {
    m_currentPageHandledEnum = MenuEnums::none;
    m_currentEventPriorityList.clear();
    m_numberDialogsExpected = 0;
}

void DialogTriggerManager::DialogRegisterOption(std::string_view dialogId, MenuEnums page, int priority,
                                                bool wantsToShow) {
    if (page != m_currentPageHandledEnum) return;
    if (wantsToShow) m_currentEventPriorityList.push_back({GetDialogTriggerControllerFromId(dialogId), priority});
    --m_numberDialogsExpected;
}

Routine DialogTriggerManager::WaitForDialogsToRegisterTheirOptions() {
    for (int frame = 0; frame < framesForOptions && m_numberDialogsExpected > 0; ++frame) co_await NextFrame();
    co_await NextFrame();
    TriggerDialogWithHighestPriority();
}

bool DialogTriggerManager::RequestDialog(int maxDialogs, std::string_view dialogIds, bool overridePriority,
                                         bool ignoreTriggerConstraints) {
    std::vector<Candidate> candidates;
    for (const std::string& id : Split(dialogIds, ',')) {
        const Controller controller = GetDialogTriggerControllerFromId(Trimmed(id));
        if (controller && controller->CanShow(ignoreTriggerConstraints))
            candidates.push_back({controller, controller->Priority()});
    }
    if (overridePriority) SortByPriority(candidates);
    if (!ShowFirst(candidates, maxDialogs)) return false;

    m_state = ManagerState::DialogRequestEvent;
    StartRoutine(WaitForDialogToClose());
    return true;
}

Routine DialogTriggerManager::WaitForDialogToClose() {
    co_await NextFrame();
    co_await Until([] { return !DialogStack::IsDialogShown(); });
    m_state = ManagerState::Idle;
}

void DialogTriggerManager::FireHighPriorityDialog(std::string_view dialogId) {
    if (m_state == ManagerState::NoInterruptions) return;
    Interrupt();
    if (const Controller controller = GetDialogTriggerControllerFromId(dialogId)) controller->HighPriorityShow();
}
