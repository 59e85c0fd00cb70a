#pragma once

#include "core/Engine.h"

namespace engine {
class CanvasGroup;
}

// Fades a canvas group in or out. The game's time scale changes the speed. While a fade is in progress, Fade and
// FadeOut do nothing.
class CanvasGroupFader : public Component {
public:
    bool IsFading() const { return m_isFading; }
    Ref<CanvasGroup> Target() const { return m_target; }
    float Length() const { return m_fadeLength; }
    float TotalLength() const { return m_fadeLength + m_delay; }

    void Fade() { Begin(false); }
    void FadeOut() { Begin(true); }
    void Trigger_Fade() { Fade(); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Begin(bool backwards);
    Routine FadeAnimation();

    Ref<CanvasGroup> m_target;
    float m_delay = 0, m_fadeLength = 0;
    // If true, a fade starts whenever the object is activated. This fade has the same direction as the previous fade.
    // The first fade is a fade-in.
    bool m_triggerOnEnable = true;
    CallbackList<> m_onFadeStart, m_onFadeComplete;

    bool m_isFading = false, m_fadingBackwards = false;

    DESCRIBE(CanvasGroupFader, Component, m_target, m_delay, m_fadeLength, m_triggerOnEnable, m_onFadeStart,
             m_onFadeComplete, IsFading, Fade, FadeOut, Trigger_Fade)
};
