#pragma once

#include "core/Engine.h"
#include "engine/text/PooledText.h"
#include <map>
#include <string>
#include <vector>

namespace engine {
class ClipPlayer;
}
class ActiveProperties;

ENUMERATION(CallToActionType, MissionsButton, Character, BuildButton, CardUnlocked, COUNT)

// A short animation with which a button asks to be pressed.
struct CallToAction {
    CallToActionType m_type = CallToActionType::MissionsButton;
    CallbackList<> m_preAnimAction;
    Ref<ClipPlayer> m_animation;
    float m_preDelay = 0, m_postDelay = 0;

    DESCRIBE(CallToAction, void, m_type, m_preAnimAction, m_animation, m_preDelay, m_postDelay)
};

// Animates buttons of the main menu that the player has ignored for more than RunsToPassOver runs. Lives on the page's
// content, which is only active while the page is shown.
class CallToActionController : public Component {
public:
    using Types = std::vector<CallToActionType>;
    static constexpr int RunsToPassOver = 2;

    // `wanted` lists the buttons that the player should press now.
    void RequestCallToActions(const Types& wanted);
    // Resets the number of runs in which the player has ignored the button of this type.
    void ResetRunAmount(CallToActionType type);
    void StopAnimsCoroutine() { StopRoutine(m_playAnimsCoroutine); } // the current animation plays to its end
    bool IsPlaying() const { return bool(m_playAnimsCoroutine); }

    static void PlayCallToAction(CallToAction& call);
    static PooledText GetPropertyID(CallToActionType type);
    static bool DoListsMatch(const Types& a, const Types& b) { return std::ranges::is_permutation(a, b); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { StopAnimsCoroutine(); }

private:
    Routine PlayCalls();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    float m_initialDelay = 0.25f;
    std::vector<CallToAction> m_calls; // in the order in which their animations play

    Types m_activeCalls, m_dueCalls;
    // For each active call to action, the player's total number of runs when the call became active.
    std::map<CallToActionType, int> m_requestRunAmounts;
    Ref<Running> m_playAnimsCoroutine;

    DESCRIBE(CallToActionController, Component, m_initialDelay, m_calls)
};
