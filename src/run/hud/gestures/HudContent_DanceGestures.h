#pragma once
#include "core/Engine.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "shell/gestures/CartesianDir.h"

class HUDGestureController;

// Shows the swipe that the player must make. Used during spring jumps and attacks on a boss.
class HudContent_DanceGestures : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowPrompt(CartesianDir direction);
    Routine AskUntilSwiped(CartesianDir direction);
    void Event_OnBossReticuleShow(const BossAttack::BossAttackInfo& attack) {
        StartRoutine(AskUntilSwiped(attack.gestureDir));
    }
    void Event_OnHUDToggle() { m_gesturesOn = !m_gesturesOn; }

    Ref<HUDGestureController> m_gestureController;

    bool m_gesturesOn = true; // switched by a debug option, but has no effect yet

    DESCRIBE(HudContent_DanceGestures, Component, m_gestureController)
};
