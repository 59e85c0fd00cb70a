#pragma once
#include "common/ui/motion/QVPop.h"
#include "core/Engine.h"

// A pop for an element that is active only while it shows. It can pass the turn on to another object, and leave by
// itself after a while.
class QVOnEnablePop : public QVPop {
public:
    void Pop() override;
    void UnPop() override;

protected:
    void OnDisable() override;
    void OnEnableInternal() override;
    float MinimumPopTime() const override { return m_timeBeforeEnabling; }
    void OnPopping(float time) override;
    bool DisablesAfterUnpop() const override { return true; }

private:
    float m_timeBeforeAutoDisable = 0; // never, unless it is above 0
    bool m_triggerOnlyOnce = false;    // until it is un-popped
    Ref<Object> m_nextObjectToEnable;
    float m_timeBeforeEnabling = 0;

    bool m_animationFired = false;
    Ref<Running> m_autoDisable;

    DESCRIBE(QVOnEnablePop, QVPop, m_timeBeforeAutoDisable, m_triggerOnlyOnce, m_nextObjectToEnable,
             m_timeBeforeEnabling)
};
