#pragma once
#include "core/Engine.h"
#include "run/track/objects/SpringType.h"

namespace engine {
class CanvasGroup;
class ClipPlayer;
class Rectangle;
}
class AnimatedCounter;

// Shows the number of rings that the runner holds. Hops with each new ring, and pulses while the next hit would kill
// the runner.
class TemporaryInventoryController : public Component {
public:
    int GetHeldRings() const;
    void OverrideAmount(int amount); // shown instead of the real number; negative numbers are ignored
    void DisableAmountOverride() { m_overriddenAmount.reset(); }
    void PauseCounter() const;
    void UnpauseCounter(float duration) const;

    void Show(bool animate) { FadeTo(1, animate); }
    void Hide(bool animate) { FadeTo(0, animate); }
    void ResetPosition() const;
    Ref<Object> RingIconRectTransform() const { return m_ringIconRectTransform; }

    bool IsVulnerable() const;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void ResetForNewRun();
    void FadeTo(float alpha, bool animate);
    Routine Fade(float alpha);

    void Event_OnSpringStart(SpringType);
    void Event_OnSpringDescent(float /*time*/);
    void Event_OnSpringEnd();

    Ref<ClipPlayer> m_animation; // needs the animation clips "pulse", "restore" and "hop"
    Ref<CanvasGroup> m_canvasGroup;
    Ref<Rectangle> m_positionController;
    Ref<Object> m_ringIconRectTransform;
    float m_fadeToPulseLengthSeconds = 0.25f, m_fadeToRestoreLengthSeconds = 0.25f;
    float m_springEndDelaySeconds = 0.5f, m_fadeInOutDuration = 0.5f;

    Ref<AnimatedCounter> m_animatedCounter;
    Vector2 m_originalPosition;
    std::optional<int> m_overriddenAmount;
    int m_lastHeld = 0;
    bool m_pulsing = false, m_inSpringSection = false;
    Ref<Running> m_fadeCoroutine, m_springEndCoroutine;

    DESCRIBE(TemporaryInventoryController, Component, m_animation, m_canvasGroup, m_positionController,
             m_ringIconRectTransform, m_fadeToPulseLengthSeconds, m_fadeToRestoreLengthSeconds, m_springEndDelaySeconds,
             m_fadeInOutDuration)
};
