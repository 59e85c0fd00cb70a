#include "menus/mainmenu/CallToActionController.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "engine/animation/ClipPlayer.h"
#include "progress/stats/PlayerStats.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(CallToActionController);

namespace {

using enum CallToActionType;
constexpr CallToActionType allTypes[] = {MissionsButton, Character, BuildButton, CardUnlocked};

int TotalRuns() { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total); }
bool NoDialogIsShown() { return !DialogStack::IsDialogShown(); }

}

void CallToActionController::OnCreate() {
    Event_OnGameDataLoaded(PropertyStore::GetActiveProperties());
    LoadEvent::RegisterInterest(this, &CallToActionController::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this,
                                    &CallToActionController::Event_OnGameDataSaveRequest);
}

// Resets the buttons: if the page was left during an animation, the clip has stopped in the middle.
void CallToActionController::OnEnable() {
    for (const CallToAction& call : m_calls) {
        call.m_animation->PlayDefault();
        call.m_animation->Sample();
        call.m_animation->StopAll();
    }
}

void CallToActionController::RequestCallToActions(const Types& wanted) {
    if (IsPlaying() && DoListsMatch(m_activeCalls, wanted)) return;

    m_activeCalls = wanted;
    std::erase_if(m_requestRunAmounts, [&](const auto& call) { return !std::ranges::count(wanted, call.first); });
    m_dueCalls.clear();
    for (const CallToActionType type : wanted) {
        const int since = m_requestRunAmounts.try_emplace(type, TotalRuns()).first->second;
        if (std::int64_t(TotalRuns()) - since > RunsToPassOver) m_dueCalls.push_back(type);
    }
    StopAnimsCoroutine();
    if (!m_dueCalls.empty()) m_playAnimsCoroutine = StartRoutine(PlayCalls());
}

void CallToActionController::ResetRunAmount(CallToActionType type) {
    if (const auto call = m_requestRunAmounts.find(type); call != m_requestRunAmounts.end()) call->second = TotalRuns();
}

Routine CallToActionController::PlayCalls() {
    co_await Until(&NoDialogIsShown);
    if (m_initialDelay > 0) co_await Seconds(m_initialDelay);
    for (bool repeats = true; repeats; co_await NextFrame()) {
        repeats = false;
        for (CallToAction& call : m_calls) {
            co_await Until(&NoDialogIsShown);
            // By design, only the value for the last button decides whether all animations play again.
            repeats = std::ranges::count(m_dueCalls, call.m_type) > 0;
            if (!repeats) continue;

            if (call.m_preDelay > 0) co_await Seconds(call.m_preDelay);
            PlayCallToAction(call);
            co_await Until([&] { return !call.m_animation->IsPlayingAny(); });
            if (call.m_postDelay > 0) co_await Seconds(call.m_postDelay);
        }
    }
}

void CallToActionController::PlayCallToAction(CallToAction& call) {
    if (call.m_animation->IsPlayingAny()) return;
    call.m_preAnimAction();
    call.m_animation->PlayDefault();
}

PooledText CallToActionController::GetPropertyID(CallToActionType type) {
    return FormatPooled("CallToActionActivateRunCount_{}", NameOf(type));
}

void CallToActionController::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_activeCalls.clear();
    m_requestRunAmounts.clear();
    for (const CallToActionType type : allTypes) {
        if (!properties.DoesPropertyExist(GetPropertyID(type))) continue;
        m_activeCalls.push_back(type);
        m_requestRunAmounts[type] = properties.GetInt(GetPropertyID(type));
    }
}

void CallToActionController::Event_OnGameDataSaveRequest() {
    for (const CallToActionType type : allTypes) PropertyStore::Remove(GetPropertyID(type));
    for (const auto& [type, runs] : m_requestRunAmounts) PropertyStore::Store(GetPropertyID(type), runs);
}
