/*
 * Moves a panel by changing its anchors along one axis. The slide methods set a direction and
 * start RunSlide, which moves m_progress towards 0 or 1, maps it through the easing curve and
 * hands the result to Place. A hidden panel that must stay off the screen is placed again in each
 * frame by FollowSafeZone, which has to stop before a slide begins.
 */
#include "common/ui/motion/QVSlideAnimator.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include <algorithm>

REGISTER_TYPE(QVSlideAnimator);
DOWNLOADABLE(QVSlideAnimator, SlideOn, SlideOff);

Axis QVSlideAnimator::GetAxis() const {
    using enum SlideDirection;
    return m_slideOnDirection == LeftToRight || m_slideOnDirection == RightToLeft ? Axis::Horizontal : Axis::Vertical;
}

bool QVSlideAnimator::ComesFromBelowZero() const {
    return m_slideOnDirection == SlideDirection::LeftToRight || m_slideOnDirection == SlideDirection::BottomToTop;
}

void QVSlideAnimator::SetAnchorTargetsFromConstants() {
    const bool rises = ComesFromBelowZero();
    // From the left or bottom, the anchors go from -1 and 0 to 0 and 1. From the right or top,
    // they go from 1 and 2 to 0 and 1.
    m_clampedAnchorFrom = rises ? -1 : 2;
    m_clampedAnchorTo = m_stretchAnchorFrom = rises ? 0 : 1;
    m_stretchAnchorTo = rises ? 1 : 0;
}

void QVSlideAnimator::OnEnable() {
    if (m_startAtFromPositionOnEnable) WaitOff();
    if (m_slideInOnAwake) SlideOn();
}

void QVSlideAnimator::OnDisable() {
    StopRoutine(m_animation);
    StopRoutine(m_waitingOff);
    // Without this, the next slide after enabling would count as the continuation of an
    // interrupted one.
    m_slideType = SlideType::None;
}

void QVSlideAnimator::SlideOn(bool stopExisting) {
    m_overrideTimeForAnimation.reset();
    Slide(SlideType::On, stopExisting);
}

void QVSlideAnimator::SlideOnWithOverrideTime(float seconds, bool stopExisting) {
    m_overrideTimeForAnimation = seconds;
    Slide(SlideType::On, stopExisting);
}

void QVSlideAnimator::SlideOffWithOverrideTime(float seconds, bool stopExisting) {
    m_overrideTimeForAnimation = seconds;
    Slide(SlideType::Off, stopExisting);
}

void QVSlideAnimator::Slide(SlideType type, bool stopExisting) {
    if (!GetObject().Active()) return;
    const bool fresh = stopExisting || !IsSliding();
    if (!fresh && type == m_slideType) return;

    // A slide that turns back keeps m_progress and so starts from where the panel is now.
    if (fresh) m_progress = type == SlideType::On ? 0 : 1;
    if (fresh && type == SlideType::On) UISoundEffectManager::Play(m_sfx);
    m_slideType = type;
    // Otherwise FollowSafeZone would pull the panel back to its hidden place in each frame.
    StopRoutine(m_waitingOff);
    StopRoutine(m_animation);
    m_animation = StartRoutine(RunSlide());
}

Routine QVSlideAnimator::RunSlide() {
    const float goal = IsSlidingOn() ? 1 : 0;
    do {
        const float seconds = m_useUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime();
        const float duration = m_overrideTimeForAnimation.value_or(m_timeForAnimation);
        // With 0.15 seconds and frames of 0.03, the progress grows by 0.2 per frame and arrives
        // after five frames. A duration of 0 jumps straight to the goal.
        m_progress = duration > 0 ? MoveTowards(m_progress, goal, seconds / duration) : goal;
        Place(Travelled());
        co_await NextFrame();
    } while (m_progress != goal);
    // IsSliding stays true during this delay.
    if (m_onFinishedDelay > 0) co_await RealSeconds(m_onFinishedDelay);

    // Needs m_slideType, so it comes before the reset. The state is cleared before m_onFinished,
    // so that a listener can start a new slide.
    if (IsSlidingOff()) WaitOff();
    m_animation = {};
    m_overrideTimeForAnimation.reset();
    m_slideType = SlideType::None;
    m_onFinished();
}

void QVSlideAnimator::WaitOff() {
    Place(0);
    if (m_slidingFromOffscreen) m_waitingOff = StartRoutine(FollowSafeZone());
}

// Keeps a hidden panel outside the screen. Places it again in every frame, because the size of its parent changes with
// the advert banner.
Routine QVSlideAnimator::FollowSafeZone() {
    for (;;) {
        co_await NextFrame();
        Place(0);
    }
}

float QVSlideAnimator::Travelled() const {
    if (QVUIEffectManager::IsNull()) return m_progress;
    const Curve& curve = QVUIEffectManager::Instance()->SlideCurve(m_curveType);
    // Progress is a share of the curve's length: 0.4 on a curve that ends at 0.5 reads it at 0.2.
    // Without the effect manager the motion is linear.
    return curve.Evaluate(m_progress * QVUIEffectManager::GetCurveEndTime(curve));
}

void QVSlideAnimator::Place(float travelled) {
    Rectangle& panel = m_targetTransform ? *m_targetTransform : Rectangle::Of(*this);
    const float margin = m_slidingFromOffscreen ? WayOffScreen(panel) : 0;
    const float clamped = Lerp(m_clampedAnchorFrom + margin, m_clampedAnchorTo, travelled);
    // Only this edge may overshoot. If the curve gives 1.1 for a panel from the left, the anchors
    // are 0 and 1.1, so the panel is stretched and no gap opens at its trailing edge.
    const float stretched = LerpUnclamped(m_stretchAnchorFrom + margin, m_stretchAnchorTo, travelled);

    Vector2 min = panel.AnchorMin(), max = panel.AnchorMax();
    Along(min, GetAxis()) = ComesFromBelowZero() ? clamped : stretched;
    Along(max, GetAxis()) = ComesFromBelowZero() ? stretched : clamped;
    panel.SetAnchors(min, max);
}

// Returns the distance from the panel's parent to the edge of the screen from which the panel slides in, as a fraction
// of the parent's size. Negative on the left and at the bottom.
float QVSlideAnimator::WayOffScreen(const Rectangle& panel) const {
    const Ref<Canvas> canvas = Canvas::RootAbove(panel.GetObject());
    const Ref<Rectangle> parent = panel.ParentRectangle();
    if (!canvas || !parent) return 0;

    const Rect screen = canvas->GetRectangle().WorldBounds(), place = parent->WorldBounds();
    const float length = Along(place.Size(), GetAxis());
    if (length <= 0) return 0;
    // If the parent is 400 wide and begins 100 inside the left edge, this gives -0.25, and the
    // hidden anchors become -1.25 and -0.25. A parent that reaches past the edge gets 0.
    if (ComesFromBelowZero()) return std::min(Along(screen.Min() - place.Min(), GetAxis()), 0.0f) / length;
    return std::max(Along(screen.Max() - place.Max(), GetAxis()), 0.0f) / length;
}
