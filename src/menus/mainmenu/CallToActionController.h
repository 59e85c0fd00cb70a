#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/text/PooledText.h"

namespace engine {
class ClipPlayer;
}
class ActiveProperties;

ENUMERATION(CallToActionType, MissionsButton, Character, BuildButton, CardUnlocked, COUNT)

// A little motion with which a button asks to be pressed.
struct CallToAction {
    CallToActionType m_type = CallToActionType::MissionsButton;
    CallbackList<> m_preAnimAction;
    Ref<ClipPlayer> m_animation; // plays its default clip
    float m_preDelay = 0, m_postDelay = 0;

    DESCRIBE(CallToAction, void, m_type, m_preAnimAction, m_animation, m_preDelay, m_postDelay)
};

// Lets the main menu's buttons call for attention, one after the other, once the player has passed them over for more
// than two runs. That count is saved. It stands on the page's root, so that it hears of loads while the page is hidden.
class CallToActionController : public Component {
public:
    using Types = std::vector<CallToActionType>;
    static constexpr int RunsToPassOver = 2;

    // All calls that have a reason now.
    void RequestCallToActions(const Types& wanted);
    // If the call is waiting, it waits afresh.
    void ResetRunAmount(CallToActionType type);
    void StopAnimsCoroutine(); // and puts all buttons at rest
    bool IsPlaying() const { return bool(m_playAnimsCoroutine); }

    static void PlayCallToAction(CallToAction& call);
    static PooledText GetPropertyID(CallToActionType type);
    static bool DoListsMatch(const Types& a, const Types& b) { return std::ranges::is_permutation(a, b); }

protected:
    void OnCreate() override;
    void OnDisable() override { StopAnimsCoroutine(); }

private:
    Routine PlayCalls();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // Authored
    float m_initialDelay = 0.25f;
    std::vector<CallToAction> m_calls; // in the order of playing; they repeat while the last one is due

    Types m_activeCalls, m_dueCalls;
    std::map<CallToActionType, int> m_requestRunAmounts; // the number of runs when each active call was first wanted
    Ref<Running> m_playAnimsCoroutine;

    DESCRIBE(CallToActionController, Component, m_initialDelay, m_calls)
};
