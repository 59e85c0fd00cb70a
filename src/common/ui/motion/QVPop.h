#pragma once
#include "core/Engine.h"
#include <optional>

// Scales an element along a curve when it appears, and along the same curve backwards when it disappears.
class QVPop : public Component {
public:
    // Activates the object and lets it appear.
    virtual void Pop();
    // Lets the object disappear. Does nothing while the object is inactive.
    virtual void UnPop();
    bool IsAnimating() const { return bool(m_animation); }

    Object& TargetTransform() const { return m_targetedTransform ? *m_targetedTransform : GetObject(); }
    void SetTargetTransform(Ref<Object> target) { m_targetedTransform = target; }
    Listeners<>& OnPopFinished() { return m_onPopFinished; }
    Listeners<>& OnUnpopFinished() { return m_onUnpopFinished; }

protected:
    // Handles the first activation of the object. OnEnable ignores the first activation, because the QVUIEffectManager
    // may not exist yet.
    void OnStart() override;
    void OnEnable() override;
    virtual void OnEnableInternal();

    // In seconds. For subclasses whose pop-in animation needs more time.
    virtual float MinimumPopTime() const { return 0; }
    // Called in each frame of the pop-in animation, with the seconds since its start.
    virtual void OnPopping(float /*time*/) {}
    virtual bool DisablesAfterUnpop() const { return m_disableAfterUnpop; }

    Ref<Running> m_animation;

private:
    void Run(bool forwards);
    Routine RunAnimation(bool forwards);
    const Curve* GetCurve() const;

    Ref<Object> m_targetedTransform;
    CallbackList<> m_onPopFinished, m_onUnpopFinished;
    bool m_popOnEnable = false, m_disableAfterUnpop = false, m_useUnscaledTime = false;
    std::optional<Curve> m_overrideCurve; // replaces the curve of the QVUIEffectManager

    bool m_initialised = false;

    DESCRIBE(QVPop, Component, m_targetedTransform, m_onPopFinished, m_onUnpopFinished, m_popOnEnable,
             m_disableAfterUnpop, m_useUnscaledTime, m_overrideCurve, Pop, UnPop, IsAnimating)
};
