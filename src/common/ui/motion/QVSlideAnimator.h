#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "core/Engine.h"
#include "engine/ui/Align.h"

#include <optional>

namespace engine {
class Rectangle;
class SoundClip;
}

// Slides a panel on and off by its anchors, so by the size of its parent. The trailing edge stops at its place, while
// a curve that overshoots stretches the panel beyond the other.
class QVSlideAnimator : public Component {
public:
    ENUMERATION(SlideDirection, LeftToRight, RightToLeft, TopToBottom, BottomToTop)
    using CurveType = QVUIEffectManager::CurveType;

    // A slide that is under way turns round where it is; with `stopExisting` the new one begins at the far end.
    // Nothing slides while the object is inactive.
    void SlideOn(bool stopExisting = false);
    void SlideOff(bool stopExisting = false) { Slide(SlideType::Off, stopExisting); }
    void SlideOnWithOverrideTime(float seconds, bool stopExisting = false);
    void SlideOffWithOverrideTime(float seconds, bool stopExisting = false);

    bool IsSliding() const { return m_slideType != SlideType::None; }
    bool IsSlidingOn() const { return m_slideType == SlideType::On; }
    bool IsSlidingOff() const { return m_slideType == SlideType::Off; }
    float AnimationLength() const { return m_timeForAnimation + m_onFinishedDelay; }
    Listeners<>& OnFinished() { return m_onFinished; }

    // The travel of a panel that fills its parent and waits just outside it.
    void SetAnchorTargetsFromConstants();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    enum class SlideType { None, On, Off };

    void Slide(SlideType type, bool stopExisting);
    Routine RunSlide();
    void WaitOff();
    Routine FollowSafeZone();
    float Travelled() const;
    void Place(float travelled);
    float WayOffScreen(const Rectangle& panel) const;
    Axis GetAxis() const;
    bool ComesFromBelowZero() const;

    // Authored
    bool m_useUnscaledTime = true;
    Ref<Rectangle> m_targetTransform; // else its own
    bool m_slideInOnAwake = true, m_startAtFromPositionOnEnable = true;
    bool m_slidingFromOffscreen = false; // it waits beyond the screen's edge, not just its parent's
    SlideDirection m_slideOnDirection = SlideDirection::LeftToRight;
    CurveType m_curveType = CurveType::Bounce;
    float m_clampedAnchorFrom = -1, m_clampedAnchorTo = 0, m_stretchAnchorFrom = 0, m_stretchAnchorTo = 1;
    float m_timeForAnimation = 0.15f, m_onFinishedDelay = 0;
    CallbackList<> m_onFinished;
    Ref<SoundClip> m_sfx;

    SlideType m_slideType = SlideType::None;
    float m_progress = 0; // 0 is off, 1 is on
    std::optional<float> m_overrideTimeForAnimation;
    Ref<Running> m_animation, m_waitingOff;

    DESCRIBE(QVSlideAnimator, Component, m_useUnscaledTime, m_targetTransform, m_slideInOnAwake,
             m_startAtFromPositionOnEnable, m_slidingFromOffscreen, m_slideOnDirection, m_curveType,
             m_clampedAnchorFrom, m_clampedAnchorTo, m_stretchAnchorFrom, m_stretchAnchorTo, m_timeForAnimation,
             m_onFinishedDelay, m_onFinished, m_sfx, SlideOn, SlideOff, IsSliding)
};
