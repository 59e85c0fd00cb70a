#pragma once
#include "run/cameras/CameraType.h"

// Keeps the runner and the enemy in view during an attack, from behind and above.
class CameraTypeJumpAttack : public CameraType {
public:
    bool EnableSmoothing() const override { return false; }
    float TransitionInTime() const { return m_transitionInTime; }
    float TransitionOutTime() const { return m_transitionOutTime; }

private:
    void OnLateUpdate() override;

    float m_transitionInTime = 0.33f, m_transitionOutTime = 0.33f;
    float m_distanceFromZolt = 8;
    float m_heightComponent = 1, m_groundComponent = 2; // direction from the runner to the camera: up, and backwards

    DESCRIBE(CameraTypeJumpAttack, CameraType, m_transitionInTime, m_transitionOutTime, m_distanceFromZolt,
             m_heightComponent, m_groundComponent)
};
