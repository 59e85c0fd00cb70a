#pragma once
#include "core/Engine.h"

namespace engine {
class Rectangle;
}

// Moves an element in a small circle around its position for a while. The game's time scale changes the speed.
class QVShake : public Component {
public:
    void BeginShake();
    void EndShake();
    void SetTarget(Ref<Rectangle> target) { m_target = target; }

protected:
    void OnEnable() override;
    void OnDisable() override { EndShake(); }

private:
    Routine Shake(Ref<Object> target);

    CallbackList<> OnShakeBegin, OnShakeEnd;
    Ref<Rectangle> m_target; // if null, this object's own rectangle is used
    bool m_shakeOnEnable = false;
    float m_duration = 1, m_shakeSpeed = 1, m_shakeIntensity = 1;

    Ref<Running> m_shaking;

    DESCRIBE(QVShake, Component, OnShakeBegin, OnShakeEnd, m_target, m_shakeOnEnable, m_duration, m_shakeSpeed,
             m_shakeIntensity, BeginShake, EndShake)
};
