#include "presentation/cameras/LockedHorizontalFOV.h"
#include "presentation/cameras/CameraUtils.h"

REGISTER_TYPE(LockedHorizontalFOV);

void LockedHorizontalFOV::RecalculateFOV() {
    using namespace CameraUtils;
    Camera& camera = m_camera ? *m_camera : GetObject().Get<Camera>();
    camera.SetFieldOfView(HorizontalToVerticalFOVDeg(m_desiredHorizontalFov, GetUIAspect(camera)));
}
