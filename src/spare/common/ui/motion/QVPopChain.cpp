/*
 * Spreads the animations over m_chainDuration by starting one delayed call for each element, in
 * list order for showing and in reverse for hiding.
 */
#include "spare/common/ui/motion/QVPopChain.h"

REGISTER_TYPE(QVPopChain);

void QVPopChain::OnEnable() {
    if (m_startChainOnEnable) PopShowChain();
}

void QVPopChain::PopShowChain() {
    for (std::size_t i = 0; i < m_popTarget.size(); ++i) AfterTurns(i, Bind<&QVPop::Pop>(m_popTarget[i].Get()));
}

void QVPopChain::UnPopChain() {
    for (std::size_t i = 0; i < m_popTarget.size(); ++i)
        AfterTurns(m_popTarget.size() - 1 - i, Bind<&QVPop::UnPop>(m_popTarget[i].Get()));
}

void QVPopChain::PopHideChain() {
    if (!m_allowDisableOnHide) return;
    for (const Ref<QVPop>& target : m_popTarget) target->GetObject().SetActive(false);
}

void QVPopChain::AfterTurns(std::size_t turns, Callback<void()> action) {
    // With 0.15 seconds and three elements, a turn is 0.05 seconds, so the last one starts after
    // 0.1. The callers' loops don't get here with an empty list, which would make the divisor 0.
    if (GetObject().Active()) StartRoutine(CallAfter(Seconds(m_chainDuration / m_popTarget.size() * turns), action));
}
