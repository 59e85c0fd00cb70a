#pragma once
#include "core/Engine.h"

#include <optional>

// Scales an element in along a curve, and out again along the same curve backwards.
class QVPop : public Component {
public:
    // Activates the object first.
    virtual void Pop();
    // Nothing while the object is inactive.
    virtual void UnPop();
    bool IsAnimating() const { return bool(m_animation); }

    Object& TargetTransform() const { return m_targetedTransform ? *m_targetedTransform : GetObject(); }
    void SetTargetTransform(Ref<Object> target) { m_targetedTransform = target; }
    Listeners<>& OnPopFinished() { return m_onPopFinished; }
    Listeners<>& OnUnpopFinished() { return m_onUnpopFinished; }

protected:
    // The first activation waits for the start, when the effect manager is sure to be there.
    void OnStart() override;
    void OnEnable() override;
    virtual void OnEnableInternal();

    // For a subclass with more to do while it pops in.
    virtual float MinimumPopTime() const { return 0; }
    virtual void OnPopping(float /*time*/) {}
    virtual bool DisablesAfterUnpop() const { return m_disableAfterUnpop; }

    Ref<Running> m_animation;

private:
    void Run(bool forwards);
    Routine RunAnimation(bool forwards);
    const Curve* GetCurve() const;

    // Authored
    Ref<Object> m_targetedTransform;
    CallbackList<> m_onPopFinished, m_onUnpopFinished;
    bool m_popOnEnable = false, m_disableAfterUnpop = false, m_useUnscaledTime = false;
    std::optional<Curve> m_overrideCurve; // in place of the shared one

    bool m_initialised = false;

    DESCRIBE(QVPop, Component, m_targetedTransform, m_onPopFinished, m_onUnpopFinished, m_popOnEnable,
             m_disableAfterUnpop, m_useUnscaledTime, m_overrideCurve, Pop, UnPop, IsAnimating)
};
