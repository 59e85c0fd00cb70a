#include "menus/liveevents/InterstitialManager.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "menus/liveevents/effects/EventEffectInterstitial.h"
#include "progress/liveevents/EventManager.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

InterstitialManager::InterstitialManager() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&InterstitialManager::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&InterstitialManager::Shutdown>(this));
}

void InterstitialManager::Initialise() {
    MenuStack::OnPageShown().Add(Bind<&InterstitialManager::ShowAllInterstitials>(this));
    EventDispatch::RegisterInterest("EventAction", this, &InterstitialManager::Event_EventAction);
}

void InterstitialManager::Shutdown() { EventDispatch::UnregisterInterest("EventAction", this); }

void InterstitialManager::RequestLocalInterstitial(std::string_view dialogID, const std::any& parameters,
                                                   MenuEnums location, int priority) {
    InterstitialLocal& request = *m_requestedLocalInterstitials.emplace_back(std::make_unique<InterstitialLocal>());
    request.dialogID = dialogID;
    request.parameters = parameters;
    request.menuLocation = location;
    request.priority = priority;
}

void InterstitialManager::ShowAllInterstitials(MenuEnums page) {
    StopRoutine(m_refreshEndOfFrameCoroutine);
    StopRoutine(m_showAllInterstitialsCoroutine);
    std::vector<Interstitial> queue = PopulateActiveInterstitials(page);
    if (!queue.empty()) m_showAllInterstitialsCoroutine = StartRoutine(*this, ShowInTurn(std::move(queue), page));
}

std::vector<InterstitialManager::Interstitial> InterstitialManager::PopulateActiveInterstitials(MenuEnums page) const {
    std::vector<Interstitial> queue;
    for (const auto& request : m_requestedLocalInterstitials)
        if (request->menuLocation == page) queue.push_back({request->priority, request.get(), {}});
    for (EventEffectInterstitial* effect : EventManager::GetEffectsOfType<EventEffectInterstitial>())
        if (effect->MenuLocation() == page) queue.push_back({effect->Priority(), {}, effect});
    std::ranges::stable_sort(queue, std::greater(), &Interstitial::priority);
    return queue;
}

Routine InterstitialManager::ShowInTurn(std::vector<Interstitial> queue, MenuEnums page) {
    {
        // Block touches during the short wait before the first dialog, so that the player doesn't leave the page.
        const ScreenBlockController::Block block;
        // Wait two frames, because the page may first open its own dialog or lead on to another page.
        co_await NextFrame();
        co_await NextFrame();
    }
    for (const Interstitial& interstitial : queue) {
        co_await Until([] { return !DialogStack::IsDialogShown(); });
        if (MenuStack::IsTransitioning() || MenuStack::GetCurrentPageEnum() != page) co_return;
        Show(interstitial);
    }
}

void InterstitialManager::Show(const Interstitial& interstitial) {
    if (const Ref<InterstitialLocal> request = interstitial.local) {
        DialogStack::ShowDialog(request->dialogID, request->parameters);
        std::erase_if(m_requestedLocalInterstitials, [&](const auto& kept) { return kept.get() == request.Get(); });
    }
    // Check that the dialog is still due, because the live events may have changed since it was queued.
    const auto due = EventManager::GetEffectsOfType<EventEffectInterstitial>();
    if (std::ranges::count(due, interstitial.effect.Get())) interstitial.effect->Show();
}

Routine InterstitialManager::RefreshAtEndOfFrame() {
    co_await EndOfFrame();
    ShowAllInterstitials(MenuStack::GetCurrentPageEnum());
}

void InterstitialManager::Event_EventAction(const Event& event, Event::EventActions action) {
    if (action != Event::EventActions::ChangedStatus || m_refreshEndOfFrameCoroutine) return;
    const auto due = EventManager::GetEffectsOfType<EventEffectInterstitial>({.eventUniqueId = event.UniqueId()});
    if (due.empty() || MenuStack::IsTransitioning()) return;
    if (std::ranges::count(due, MenuStack::GetCurrentPageEnum(), &EventEffectInterstitial::MenuLocation))
        m_refreshEndOfFrameCoroutine = StartRoutine(*this, RefreshAtEndOfFrame());
}
