#pragma once
#include "core/Engine.h"

namespace engine {
class CanvasGroup;
}

// Fades a canvas group in and out for ever, in game time. Starts invisible.
class CanvasGroupFaderLoop : public Component {
public:
    void BeginFade(bool forceStart);
    void EndFade() { StopRoutine(m_fadingCoroutine); } // the group keeps its current alpha
    // Has no effect: only acts during a fade, when BeginFade() does nothing.
    void Action_Fade() {
        if (m_fadingCoroutine) BeginFade(/*forceStart=*/false);
    }

protected:
    void OnEnable() override;
    void OnDisable() override { EndFade(); }

private:
    Routine Fade();

    Ref<CanvasGroup> m_target;
    float m_loopLength = 1; // seconds for half a loop: one fade in or one fade out
    bool m_triggerOnEnable = false;

    Ref<Running> m_fadingCoroutine;

    DESCRIBE(CanvasGroupFaderLoop, Component, m_target, m_loopLength, m_triggerOnEnable, BeginFade, EndFade,
             Action_Fade)
};
