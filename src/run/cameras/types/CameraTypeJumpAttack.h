#pragma once
#include "run/cameras/CameraType.h"

// Stands back and above, to keep the runner and his enemy in view during an attack.
class CameraTypeJumpAttack : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    float TransitionInTime() const { return m_transitionInTime; }
    float TransitionOutTime() const { return m_transitionOutTime; }

private:
    void OnLateUpdate() override;

    float m_transitionInTime = 0.33f, m_transitionOutTime = 0.33f;
    float m_distanceFromZolt = 8;
    float m_heightComponent = 1, m_groundComponent = 2; // of the direction from him: up, and back

    DESCRIBE(CameraTypeJumpAttack, CameraType, m_transitionInTime, m_transitionOutTime, m_distanceFromZolt,
             m_heightComponent, m_groundComponent)
};
