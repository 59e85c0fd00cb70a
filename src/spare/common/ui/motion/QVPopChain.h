#pragma once
#include "common/ui/motion/QVPop.h"
#include "core/Engine.h"
#include <vector>

// Shows or hides a row of elements one after another, each with a pop animation.
class QVPopChain : public QVPop {
public:
    void PopShowChain();
    void UnPopChain();   // hides the chain's UI elements one after another, the last one first
    void PopHideChain(); // hides all UI elements of the chain immediately, without animation

protected:
    void OnEnable() override;

private:
    void AfterTurns(std::size_t turns, Callback<void()> action);

    std::vector<Ref<QVPop>> m_popTarget;
    float m_chainDuration = 0.15f;
    bool m_startChainOnEnable = false, m_allowDisableOnHide = true;

    DESCRIBE(QVPopChain, QVPop, m_popTarget, m_chainDuration, m_startChainOnEnable, m_allowDisableOnHide, PopShowChain,
             UnPopChain, PopHideChain)
};
