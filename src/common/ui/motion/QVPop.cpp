#include "common/ui/motion/QVPop.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/effects/QVUIEffectManager.h"
#include <algorithm>

REGISTER_TYPE(QVPop);
DOWNLOADABLE(QVPop, Pop, UnPop);

void QVPop::OnStart() {
    OnEnableInternal();
    m_initialised = true;
}

void QVPop::OnEnable() {
    if (m_initialised) OnEnableInternal();
}

// Called when the object is activated. Plays the pop-in animation, unless an animation is already running.
void QVPop::OnEnableInternal() {
    if (m_popOnEnable && !IsAnimating()) Pop();
}

void QVPop::Pop() {
    GetObject().SetActive(true);
    Run(true);
}

void QVPop::UnPop() { Run(false); }

void QVPop::Run(bool forwards) {
    if (!GetObject().Active()) return;
    StopRoutine(m_animation);
    m_animation = StartRoutine(RunAnimation(forwards));
}

// Returns the curve of the animation, or null if there is none. Without a curve, the element appears at once.
const Curve* QVPop::GetCurve() const {
    if (m_overrideCurve) return &*m_overrideCurve;
    return QVUIEffectManager::NotNull() ? &QVUIEffectManager::Instance()->GetOnEnableBounceCurve() : nullptr;
}

Routine QVPop::RunAnimation(bool forwards) {
    const float length = GetCurve() ? QVUIEffectManager::GetCurveEndTime(*GetCurve()) : 0;
    const float end = forwards ? std::max(length, MinimumPopTime()) : length;
    float time = 0;
    do {
        time += m_useUnscaledTime ? IndependantTimeDelta::Delta() : Clock::FrameTime();
        const Curve* curve = GetCurve();
        TargetTransform().SetLocalScale(Vector3(curve ? curve->Evaluate(forwards ? time : end - time) : forwards));
        if (forwards) OnPopping(time);
        co_await NextFrame();
    } while (time < end);

    m_animation = {};
    const Ref<Object> object = GetObject();
    (forwards ? m_onPopFinished : m_onUnpopFinished)();
    if (!forwards && object && DisablesAfterUnpop() && !IsAnimating()) object->SetActive(false);
}
