/*
 * Ties the pop animation to activation: Pop on an inactive object only activates it, and
 * OnEnableInternal then calls Pop again to play.
 */
#include "common/ui/motion/QVOnEnablePop.h"
#include <utility>

REGISTER_TYPE(QVOnEnablePop);
DOWNLOADABLE(QVOnEnablePop);

void QVOnEnablePop::Pop() {
    if (!GetObject().SwitchedOn()) GetObject().SetActive(true); // OnEnable then starts the animation
    else if (!IsAnimating()) QVPop::Pop();
}

void QVOnEnablePop::UnPop() {
    QVPop::UnPop();
    m_animationFired = false;
}

void QVOnEnablePop::OnDisable() {
    StopRoutine(m_animation);
    StopRoutine(m_autoDisable);
}

void QVOnEnablePop::OnEnableInternal() {
    if (!std::exchange(m_animationFired, true) || !m_triggerOnlyOnce) Pop();
    if (m_timeBeforeAutoDisable > 0)
        m_autoDisable = StartRoutine(CallAfter(Seconds(m_timeBeforeAutoDisable), [this] { UnPop(); }));
}

void QVOnEnablePop::OnPopping(float time) {
    // Runs in each frame of the pop-in, which MinimumPopTime keeps going until this time is
    // reached.
    if (m_nextObjectToEnable && time >= m_timeBeforeEnabling) m_nextObjectToEnable->SetActive(true);
}
