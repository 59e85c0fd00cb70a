/*
 * Derives the vertical field of view from the desired horizontal one and the camera's aspect.
 */
#include "spare/run/cameras/LockedHorizontalFOV.h"
#include "run/cameras/CameraUtils.h"

REGISTER_TYPE(LockedHorizontalFOV);

void LockedHorizontalFOV::RecalculateFOV() {
    using namespace CameraUtils;
    // Without an assigned camera, uses its own object's.
    Camera& camera = m_camera ? *m_camera : GetObject().Get<Camera>();
    camera.SetFieldOfView(HorizontalToVerticalFOVDeg(m_desiredHorizontalFov, GetUIAspect(camera)));
}
