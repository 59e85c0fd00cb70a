#pragma once
#include "run/cameras/CameraType.h"

// A camera position above and behind the dead runner. The main camera moves to this position without turning.
class CameraTypeDeath : public CameraType {
public:
    void OnActive() override;

private:
    void OnLateUpdate() override;

    Vector3 m_initialDeathCamPos;

    DESCRIBE(CameraTypeDeath, CameraType)
};
