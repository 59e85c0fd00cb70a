/*
 * Computes one inset from the watched rectangle and applies it to the left and right of a list of
 * rectangles. Enabling applies it at once, while a resize waits a frame and may animate the
 * change. m_inset holds the inset last applied, so a transition starts from what is on screen.
 */
#include "common/ui/layout/MenuContentWidthClamp.h"
#include "common/ui/effects/QVUIEffectManager.h"
#include "engine/animation/Easing.h"
#include <algorithm>

REGISTER_TYPE(MenuContentWidthClamp);

void MenuContentWidthClamp::OnEnable() { SetInset(WantedInset()); }

void MenuContentWidthClamp::OnResized() {
    // Further resizes can be ignored while a routine waits, since it reads the size only when it
    // runs.
    if (m_waitForNextFrame) return;
    m_waitForNextFrame = StartRoutine(CallAfter(NextFrame(), [this] { SetClampedOffsets(true); }));
}

void MenuContentWidthClamp::SetClampedOffsets(bool bounce) {
    const Ref<QVUIEffectManager> effects = QVUIEffectManager::Instance();
    const float inset = WantedInset();
    // Don't animate while game time stands still, for example under the pause page: the animation would never end.
    const bool animates = bounce && effects && effects->AnimateOrientationTransition() && !m_transition &&
                          inset != m_inset && Clock::Scale() > 0;
    // A change during a transition finds m_transition set, so animates is false: the transition
    // stops and the new inset applies at once.
    StopRoutine(m_transition);
    if (animates) m_transition = StartRoutine(AnimateTransition(inset, effects->OrientationTransitionDuration()));
    else SetInset(inset);

    // The callbacks run before the manager's flag is updated, so during them LandscapeOrientation
    // still gives the old value.
    m_onOrientationChange();
    if (effects) effects->SetLandscapeOrientation(OrientationIsLandscape());
}

float MenuContentWidthClamp::WantedInset() const {
    if (QVUIEffectManager::IsNull() || !OrientationIsLandscape()) return 0;
    return std::max(Round((Watched().Width() - QVUIEffectManager::Instance()->MaximumWidthInLandscape()) / 2), 0.0f);
}

void MenuContentWidthClamp::SetInset(float inset) {
    m_inset = inset;
    const bool isLandscape = OrientationIsLandscape();
    float applied = 0; // in landscape format, rectangles before the first one that is too wide keep their width
    for (const Ref<Rectangle>& clamped : m_transformsToClamp) {
        if (!clamped) continue;
        const Vector2 lowerLeft = clamped->LowerLeftOffset(), upperRight = clamped->UpperRightOffset();
        // Adds the current offsets back, so that an earlier inset doesn't count: a width of 800
        // with offsets 100 and -100 gives 1000.
        const float widthWithoutInset = clamped->Width() + lowerLeft.x - upperRight.x;
        // Outside landscape format the wanted inset is 0, so any other value is a step of a
        // transition and applies to every rectangle.
        if (inset != 0 &&
            (!isLandscape || widthWithoutInset > QVUIEffectManager::Instance()->MaximumWidthInLandscape()))
            applied = inset;
        clamped->SetOffsets({applied, lowerLeft.y}, {-applied, upperRight.y});
    }
}

Routine MenuContentWidthClamp::AnimateTransition(float target, float duration) {
    const float start = m_inset;
    for (float time = 0; time < duration; time += Clock::FrameTime()) {
        SetInset(Lerp(start, target, Eased(Easing::OutElastic, time / duration)));
        co_await NextFrame();
    }
    // The loop stops without reaching the end of the curve, so the exact target is set here.
    SetInset(target);
}
