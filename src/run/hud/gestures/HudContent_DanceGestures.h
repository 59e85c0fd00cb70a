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

// Shows which swipe a dance or the attack on a boss asks for and how much time is left for it, and cheers the swipes of
// a dance. Active while its overlay is open.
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

    // Authored
    Ref<Object> m_prompt; // with the next two below it
    Ref<HUDGestureController> m_gestureController;
    Ref<Image> m_timeLeft;
    Ref<Text> m_cheerText;
    Ref<ClipPlayer> m_cheerAnimation; // clips "cheer" and "miss"
    std::vector<Strings> m_cheers;    // rising
    Strings m_missText = Strings::NONE;

    std::size_t m_rightSwipes = 0;
    bool m_gesturesOn = true; // follows the developers' switch; the prompt shows all the same

    DESCRIBE(HudContent_DanceGestures, Component, m_prompt, m_gestureController, m_timeLeft, m_cheerText,
             m_cheerAnimation, m_cheers, m_missText)
};
