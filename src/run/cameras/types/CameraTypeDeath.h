#pragma once
#include "run/cameras/CameraType.h"

// Hangs above and behind the place where the runner has died. The main camera slides there without turning.
class CameraTypeDeath : public CameraType {
public:
    void OnActive() override;

private:
    void OnLateUpdate() override;

    Vector3 m_initialDeathCamPos, m_previousDeathCamPos;

    DESCRIBE(CameraTypeDeath, CameraType)
};
