#pragma once
#include "common/ui/motion/QVPop.h"
#include "core/Engine.h"

// A QVPop that plays its pop-in animation when its object is activated, and deactivates the object after UnPop.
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
    float m_timeBeforeAutoDisable = 0; // seconds until UnPop is called automatically; 0: never
    bool m_triggerOnlyOnce = false;    // if true, OnEnable plays the animation again only after UnPop has been called
    // Optional. Activated during the pop-in animation, after m_timeBeforeEnabling seconds.
    Ref<Object> m_nextObjectToEnable;
    float m_timeBeforeEnabling = 0;

    bool m_animationFired = false;
    Ref<Running> m_autoDisable;

    DESCRIBE(QVOnEnablePop, QVPop, m_timeBeforeAutoDisable, m_triggerOnlyOnce, m_nextObjectToEnable,
             m_timeBeforeEnabling)
};
