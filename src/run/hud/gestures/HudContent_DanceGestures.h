#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "shell/gestures/CartesianDir.h"

namespace engine {
class ClipPlayer;
class Image;
class Text;
}
class HUDGestureController;

// Shows the swipe that the player must make, and the time left for it. Used during spring jumps and attacks on a boss.
class HudContent_DanceGestures : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void ShowPrompt(CartesianDir direction);
    void HidePrompt();
    void Cheer(Strings text, std::string_view clip);

    void Event_OnBossReticuleShow(const BossAttack::BossAttackInfo& attack) { ShowPrompt(attack.gestureDir); }
    void Event_OnSingleSpringGestureSuccess(CartesianDir);
    void Event_SpringGestureFailure() { Cheer(m_missText, "miss"); }
    void Event_SpringGestureSuccess();
    void Event_OnHUDToggle() { m_gesturesOn = !m_gesturesOn; }

    // Set in the content files
    Ref<Object> m_prompt; // parent of m_gestureController and m_timeLeft
    Ref<HUDGestureController> m_gestureController;
    Ref<Image> m_timeLeft;
    Ref<Text> m_cheerText;
    Ref<ClipPlayer> m_cheerAnimation; // needs the animation clips "cheer" and "miss"
    std::vector<Strings> m_cheers;    // texts for the first, second, ... correct swipe
    Strings m_missText = Strings::NONE;

    std::size_t m_rightSwipes = 0;
    bool m_gesturesOn = true; // switched by a debug option, but has no effect yet

    DESCRIBE(HudContent_DanceGestures, Component, m_prompt, m_gestureController, m_timeLeft, m_cheerText,
             m_cheerAnimation, m_cheers, m_missText)
};
